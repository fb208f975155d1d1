# At the end of each of the first six chapters, the factory runs while somebody looks after the belts: no worker is stuck, and there are no
# errors.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 6
repeat 6
patient {}
until MainPanel/Bottom/ShopBtn 10
work 90
clean
end
