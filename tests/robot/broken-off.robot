# Killed in the middle of a lesson, a player finds a harbour in which he can go on: the lesson begins again, or he knows enough.
start 720x1280 en 1 new
until TutorialPanel 10
half 9
kill
until TutorialPanel 10
hand
start 720x1280 en 2 new
until TutorialPanel 10
half 27
kill
until TutorialPanel 10
hand
start 720x1280 en 3 new
until TutorialPanel 10
half 41
kill
until TutorialPanel 10
hand
start 720x1280 en 4
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
lesson Vip
half 6
kill
until MainPanel/Bottom/ShopBtn 10
run 2
lesson Vip
hand
start 720x1280 en 5
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
lesson Vip
half 16
kill
until MainPanel/Bottom/ShopBtn 10
run 2
lesson Vip
hand
start 720x1280 en 6
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
lesson Order
half 5
kill
until MainPanel/Bottom/ShopBtn 10
run 2
lesson Order
hand
start 720x1280 en 7
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
lesson Order
half 9
kill
until MainPanel/Bottom/ShopBtn 10
run 2
lesson Order
hand
start 720x1280 en 8
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
lesson Shop
half 4
kill
until MainPanel/Bottom/ShopBtn 10
run 2
lesson Shop
hand
start 720x1280 en 9
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
lesson Shop
half 10
kill
until MainPanel/Bottom/ShopBtn 10
run 2
lesson Shop
hand
start 720x1280 en 10
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
lesson Shop
half 15
kill
until MainPanel/Bottom/ShopBtn 10
run 2
lesson Shop
hand
