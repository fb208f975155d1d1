# The game in every language it speaks: a new player reaches the harbour, and every screen shows whole texts.
start 720x1280 en
until MainPanel/Bottom/ShopBtn 6
screens build/screens
start 720x1280 de
until MainPanel/Bottom/ShopBtn 6
screens build/screens
start 720x1280 ja
until MainPanel/Bottom/ShopBtn 6
screens build/screens
start 720x1280 ar
until MainPanel/Bottom/ShopBtn 6
screens build/screens
