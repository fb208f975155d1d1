# Six of the eighteen other languages, on a short and a long phone: every screen is laid out, nothing is drawn.
start 720x1280 cs
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 cs
until MainPanel/Bottom/ShopBtn 6
screens
start 720x1280 hu
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 hu
until MainPanel/Bottom/ShopBtn 6
screens
start 720x1280 pl
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 pl
until MainPanel/Bottom/ShopBtn 6
screens
start 720x1280 ru
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 ru
until MainPanel/Bottom/ShopBtn 6
screens
start 720x1280 sk
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 sk
until MainPanel/Bottom/ShopBtn 6
screens
start 720x1280 tr
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 tr
until MainPanel/Bottom/ShopBtn 6
screens
