# The market is built, and its parts react to taps: warehouse, first line, houses and till.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 8
chapter 2
tap? GetNewGemPanel/Center/Btn
run 1
look -40 -38 30
tap @Town/Market/Spot
run 3
text ManagerRoastPanel/RoastMain/Desc
expect more stars
tap ManagerRoastPanel/RoastMain/CloseBtn
run 1
stars 2
run 3
look -40 -38 30
tap @Town/Market/Spot
until MarketBuildPanel/Bg/Center/Ways/ADBtn 2
key back
run 1
clock +2700
run 3
look -40 -38 30
tap @Town/Market/Hall/StoreSpot
until MarketWareHousePanel 2
key back
run 2
tap @Town/Market/Hall/Lines/Line1/Spot
until MarketSellPanel 2
key back
run 2
look -60 -38 30
tap @Town/Village/Village1/House1
until MarketRoomPanel 2
text MarketRoomPanel/MainBg/Bottom/Content/MarketRoomItem/Layout/Center/Add
expect 1–3
key back
run 2
look -60 -52 30
tap @Town/Village/Village1/House2
until MarketRoomBuildPanel 2
run 1
tap MarketRoomBuildPanel/Root/Bg/BuildBtn
run 2
tree @Town/Village/Village1/House2
expect Plain
work 60
look -40 -38 30
tap @Town/Market/Hall/Cashier/CashSpot
until MarketCashPanel 2
run 0.5
purse empty
tap MarketCashPanel/Bg/Bg2/ClaimBtn
run 2
text TopPanel/Top/Currency/Money/MoneyNum
above 0
