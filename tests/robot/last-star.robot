# Players who do only what they are shown also get from the third chapter's third star to its last one.
start 720x1280 en 3
day 2
until MainPanel/Bottom/ShopBtn 10
save PlayerInfo/chapters/2/StarLv
expect 2
frames 100
obey 3 5
