# The same harbour is left and entered again while its restaurant is full. Guests may be destroyed before other objects, and that must cause
# no errors.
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
