# The game in English, on a short phone and in a wide window: on every screen, all texts fit and all buttons are large enough.
start 720x1280 en
until MainPanel/Bottom/ShopBtn 6
screens build/screens
# The game's first window on a Full HD desktop. No pictures are saved.
start 1627x915 en
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
