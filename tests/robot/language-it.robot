# The game in Italian: every screen shows whole texts and buttons for fingers. Long phones are tried in the first four languages.
start 720x1280 it
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens build/screens
