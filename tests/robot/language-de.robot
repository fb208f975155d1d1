# The game in German, on a short and a long phone: on every screen, all texts fit and all buttons are large enough.
start 1080x2400 de
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens build/screens
# The short phone. No pictures are saved.
start 720x1280 de
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
