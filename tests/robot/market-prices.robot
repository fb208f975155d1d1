# A player spends 265 million coins on better prices in the market, and each crate earns more. Without them, the heap of money would never
# hold 200 million: it has space for the money of ten customers, who buy at most three crates each.
start 720x1280 en 3
run 8
chapter 2
grow 1
purse empty
give 1_265000000
look -40 -38 30
tap @Town/Market/Hall/Lines/Line1/Spot
until MarketSellPanel 2
run 1
text MarketSellPanel/MainBg/Top/Infos/Price/Right/Desc
expect 5.4M
hold MarketSellPanel/MainBg/Bottom/Content/MarketItem1/Layout/Btn 10
run 1
text MarketSellPanel/MainBg/Bottom/Content/MarketItem1/Layout/Center/Infos/Lv
expect Lv 27
text MarketSellPanel/MainBg/Top/Infos/Price/Right/Desc
expect 28.3M
key back
work 120
look -40 -38 30
tap @Town/Market/Hall/Cashier/CashSpot
until MarketCashPanel 2
text MarketCashPanel/Bg/Bg2/PriceItem
above 200
clean
