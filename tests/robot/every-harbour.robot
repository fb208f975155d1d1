# All harbours of an advanced player run as long as somebody looks after the belts: no worker is stuck, nothing fails.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 6
patient 1
until MainPanel/Bottom/ShopBtn 10
work 90
clean
patient 2
until MainPanel/Bottom/ShopBtn 10
work 90
clean
patient 3
until MainPanel/Bottom/ShopBtn 10
work 90
clean
patient 4
until MainPanel/Bottom/ShopBtn 10
work 90
clean
patient 5
until MainPanel/Bottom/ShopBtn 10
work 90
clean
patient 6
until MainPanel/Bottom/ShopBtn 10
work 90
clean
