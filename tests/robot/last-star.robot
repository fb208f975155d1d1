# Who does only what he is shown comes from the third harbour's third star to the last one, too.
start 720x1280 en 3
day 2
until MainPanel/Bottom/ShopBtn 10
save PlayerInfo/chapters/2/StarLv
expect 2
frames 100
obey 3 5
