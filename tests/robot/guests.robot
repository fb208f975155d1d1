# A harbour is left while its restaurant is full: nobody misses the guests who go first.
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
