# The harbour on a phone, on a long phone and in a wide window: as it opens, from near and from far.
repeat 720x1280 1080x2400 1600x900
start {} en 3
until MainPanel/Bottom/ShopBtn 8
grow 24
taught
work 30
shot {}-start.png
pinch 2.5
run 2
shot {}-near.png
look 0 0 45
run 2
shot {}-far.png
end
