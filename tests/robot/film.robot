# What the window shows is seen frame by frame: a harbour at rest doesn't flash, and a look elsewhere for three frames does.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 6
look 0 0 60
film
run 0.5
cut
expect flashes: none
film
run 0.2
look 20 -24 30
run 0.05
look 0 0 60
run 0.2
cut
expect flashes: 1
large 10 14 2
