# Tutorials after the first one, as the hand shows them: the VIP and the jewel board, an order, the shop, the map, the market and the
# restaurant.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
tutorial Vip
half 22
# During the tutorial, a tap on the offer of a video doesn't close the jewel board.
tap MergeGemsPanel/Root/Center/MainGameBorderBg/Prompt
hand
key back
run 2
tutorial Order
hand
save PlayerInfo/star
above 0
key back
run 2
tutorial Shop
hand
save PlayerInfo/star
above 4
key back
run 1
key back
run 1
tutorial OpenMap
hand
key back
run 1
# The market and the restaurant each have two tutorials that start automatically: one when the player can build it, and one when it is
# finished.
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
save TutorialInfo/hasFinishResantTutorial
expect true
