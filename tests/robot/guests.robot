# The player leaves a harbour while its restaurant is full. Guests that are destroyed first cause no errors in what remains.
start 720x1280 en 3
run 5
chapter 7
grow 250
work 60
repeat 6
work 23.3
chapter 7
end
clean
