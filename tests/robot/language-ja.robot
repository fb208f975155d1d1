# The game in Japanese, on a short and a long phone: every screen shows whole texts and buttons for fingers.
start 720x1280 ja
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse empty
screens build/screens
# The other phone; it needs no pictures.
start 1080x2400 ja
until MainPanel/Bottom/ShopBtn 6
screens
