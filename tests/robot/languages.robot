# The game in every language it speaks, on short and long phones, with a full and with an empty purse: every screen shows whole texts
# and buttons for fingers.
start 720x1280 en
until MainPanel/Bottom/ShopBtn 6
screens build/screens
start 1080x2400 de
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens build/screens
start 720x1280 ja
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse empty
screens build/screens
start 1080x2400 ar
until MainPanel/Bottom/ShopBtn 6
screens build/screens
# The other phone for each of them; these need no pictures.
start 1080x2400 en
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 720x1280 de
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 ja
until MainPanel/Bottom/ShopBtn 6
screens
start 720x1280 ar
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
