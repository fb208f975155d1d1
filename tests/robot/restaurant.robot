# The restaurant is built beside the market, its guests pay, and the player buys the next bench.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 8
chapter 2
tap? GetNewGemPanel/Center/Btn
run 1
look -80 -42 26
tap @Town/Restaurant/Spot
run 3
tap ManagerRoastPanel/RoastMain/CloseBtn
run 1
stars 3
run 3
look -80 -42 26
tap @Town/Restaurant/Spot
until MarketBuildPanel/Bg/Center/Ways/ADBtn 2
key back
run 1
clock +4600
run 3
look -80 -42 26
tap @Town/Restaurant/Restaurant_3/Benches/Bench1
until MachinePanel 2
key back
run 2
work 300
save PlayerInfo/CPoints
above 0
purse full
run 1
look -80 -42 26
tap @Town/Restaurant/Restaurant_3/Benches/Bench2
until MarketRoomBuildPanel 2
run 1
text MarketRoomBuildPanel/Root/Bg/Desc
expect Dishes
tap MarketRoomBuildPanel/Root/Bg/BuildBtn
run 2
tree @Town/Restaurant/Restaurant_3/Benches/Bench2
expect Cook
# The income in the top bar includes what the restaurant pays for spare fish.
patient 3
until MainPanel/Bottom/ShopBtn 10
work 180
earns 6
above 90
