# Players who do only what they are shown get from two stars in the third chapter to all five.
start 720x1280 en 3
day 2
until MainPanel/Bottom/ShopBtn 10
save PlayerInfo/chapters/2/StarLv
expect 2
frames 100
obey 3 5
