# Most of the harbour's tutorials, with a player who ignores each hand for a minute and then taps elsewhere: no step is left out.
start 720x1280 en 3 new
absent 61
until TutorialPanel 10
hand
save PlayerInfo/chapters/0/rooms/0/Machines/0/lv
expect 10
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
# Other VIPs leave after three minutes. The tutorial's VIP waits for the player.
absent 190
tutorial Vip
hand
# The player didn't drag a jewel either, so the tutorial has merged two.
save PlayerInfo/mergeGemsInfo/gemTypes
expect 2
absent 61
key back
run 2
tutorial Order
hand
key back
run 2
tutorial Shop
hand
key back
run 1
key back
run 1
tutorial OpenMap
hand
key back
run 1
tutorial Wharf
hand
chapter 2
tap? GetNewGemPanel/Center/Btn
forget OpenMarket
stars 1
until TutorialPanel 5
hand
forget Market
clock +2750
until TutorialPanel 10
hand
forget OpenRestaurant
forget Restaurant
stars 3
until TutorialPanel 5
hand
clock +4600
until TutorialPanel 20
hand
clean
