# The game in German, on a short and a long phone: every screen shows whole texts and buttons for fingers.
start 1080x2400 de
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens build/screens
# The other phone; it needs no pictures.
start 720x1280 de
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
