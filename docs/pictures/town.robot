# Market and restaurant: empty lots, building sites, houses, a second bench, and everything fully built.
start 1600x900 en 3
until MainPanel/Bottom/ShopBtn 8
chapter 2
tap? GetNewGemPanel/Center/Btn
taught
run 1
look -58 -40 30
shot town-1-lots.png
stars 3
run 3
look -58 -40 30
shot town-2-sites.png
clock +4600
run 3
purse full
work 60
look -58 -40 30
shot town-3-houses.png
look -80 -42 26
tap @Town/Restaurant/Restaurant_3/Benches/Bench2
until MarketRoomBuildPanel 2
run 1
tap MarketRoomBuildPanel/Root/Bg/BuildBtn
work 60
home
run 5
look -58 -40 30
shot town-4-second-bench.png
start 1600x900 en 3
until MainPanel/Bottom/ShopBtn 8
chapter 2
grow 40
taught
work 240
home
look -58 -40 30
shot town-5-grown.png
