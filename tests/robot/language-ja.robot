# The game in Japanese, on a short and a long phone: on every screen, all texts fit and all buttons are large enough.
start 720x1280 ja
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse empty
screens build/screens
# The long phone. No pictures are saved.
start 1080x2400 ja
until MainPanel/Bottom/ShopBtn 6
screens
