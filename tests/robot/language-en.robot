# The game in English, on a short and a long phone: on every screen, all texts fit and all buttons are large enough.
start 720x1280 en
until MainPanel/Bottom/ShopBtn 6
screens build/screens
# The long phone. No pictures are saved.
start 1080x2400 en
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
