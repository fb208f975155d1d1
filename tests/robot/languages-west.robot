# Six of the eighteen other languages, on a short and a long phone: every screen is laid out, nothing is drawn.
start 720x1280 da
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 da
until MainPanel/Bottom/ShopBtn 6
screens
start 720x1280 es
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 es
until MainPanel/Bottom/ShopBtn 6
screens
start 720x1280 fr
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 fr
until MainPanel/Bottom/ShopBtn 6
screens
start 720x1280 it
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 it
until MainPanel/Bottom/ShopBtn 6
screens
start 720x1280 nl
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 nl
until MainPanel/Bottom/ShopBtn 6
screens
start 720x1280 pt
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 pt
until MainPanel/Bottom/ShopBtn 6
screens
