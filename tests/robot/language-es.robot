# The game in Spanish: every screen shows whole texts and buttons for fingers. Long phones are tried in the first four languages.
start 720x1280 es
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens build/screens
