# Eighteen more languages, on a short and a long phone: every screen is laid out, nothing is drawn.
start 720x1280 cs
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 cs
until MainPanel/Bottom/ShopBtn 6
screens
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
start 720x1280 hu
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 hu
until MainPanel/Bottom/ShopBtn 6
screens
start 720x1280 id
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 id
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
start 720x1280 ko
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 ko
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
start 720x1280 pl
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 pl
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
start 720x1280 th
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 th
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
start 720x1280 vi
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 vi
until MainPanel/Bottom/ShopBtn 6
screens
start 720x1280 zh
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 zh
until MainPanel/Bottom/ShopBtn 6
screens
start 720x1280 zh-HK
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 zh-HK
until MainPanel/Bottom/ShopBtn 6
screens
