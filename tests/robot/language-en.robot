# The game in English, on a short and a long phone: every screen shows whole texts and buttons for fingers.
start 720x1280 en
until MainPanel/Bottom/ShopBtn 6
screens build/screens
# The other phone; it needs no pictures.
start 1080x2400 en
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
