# Every chapter, fully built, from near and far. The starter harbour is smaller and at another position.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 8
grow 70
taught
work 30
shot chapter-1-near.png
look 0 0 60
run 2
shot chapter-1-far.png
repeat 2 3 4 5 6 7
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 8
chapter {}
grow 70
taught
work 30
look 28 -36 24
shot chapter-{}-near.png
look 25 -41 40
shot chapter-{}-far.png
end
