# The first six chapters of an advanced player run while somebody looks after the belts: no worker is stuck, and there are no errors.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 6
repeat 6
patient {}
until MainPanel/Bottom/ShopBtn 10
work 90
clean
end
