# Somebody presses random things in the Christmas village, and can continue playing.
start 720x1280 en 2
run 8
day 3 Christmas
until MainPanel/Bottom/ShopBtn 20
taught
enter Christmas
run 2
purse full
give 5007_40
fiddle 2 600
clean
# Somebody presses random things on a wide screen, in a language that is read from right to left.
start 1600x900 ar 5
run 8
day 5 Christmas
until MainPanel/Bottom/ShopBtn 20
taught
enter Christmas
run 2
purse full
give 5007_40
fiddle 5 600
clean
