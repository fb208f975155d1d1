# Hasty fingers, other window sizes, no network and random power cuts: the player loses no gems or cards, and the game continues without
# unexpected errors.
start 720x1280 en 1
until MainPanel/Bottom/ShopBtn 8
run 1
grow 12
run 5
fiddle 1 400 roughly
start 1536x2048 ar 2
until MainPanel/Bottom/ShopBtn 8
run 1
chapter 3
grow 200
purse full
run 5
fiddle 2 400 roughly
start 1080x2400 ja 3 new
day 5
taught
run 5
fiddle 3 400 roughly
