# After a power cut in the middle of a tutorial, the player can continue: the tutorial starts again, or counts as finished.
repeat 9 27 41
start 720x1280 en {} new
until TutorialPanel 10
half {}
kill
until TutorialPanel 10
hand
end
# The VIP's tutorial starts again, too, and leads to the jewel board, where the player merges two jewels.
run 10
tap LoginActivityPanel/Center/CloseBtn
work 60
until TutorialPanel 1
half 8
kill
home
save PlayerRecordInfo/gemMaxLevel
expect 2
repeat 6 16
start 720x1280 en {}
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
tutorial Vip
half {}
kill
until MainPanel/Bottom/ShopBtn 10
run 2
tutorial Vip
hand
end
repeat 5 9
start 720x1280 en {}
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
tutorial Order
half {}
kill
until MainPanel/Bottom/ShopBtn 10
run 2
tutorial Order
hand
end
repeat 4 10 15
start 720x1280 en {}
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
tutorial Shop
half {}
kill
until MainPanel/Bottom/ShopBtn 10
run 2
tutorial Shop
hand
end
