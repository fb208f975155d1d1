# A new player whose fingers land anywhere gets through his first lesson all the same, from ten beginnings.
start 720x1280 en 1 new
clumsy 1
until TutorialPanel 10
hand
save TutorialInfo/hasFinishNewerTutorial
expect true
start 720x1280 en 2 new
clumsy 2
until TutorialPanel 10
hand
save TutorialInfo/hasFinishNewerTutorial
expect true
start 720x1280 en 3 new
clumsy 3
until TutorialPanel 10
hand
save TutorialInfo/hasFinishNewerTutorial
expect true
start 720x1280 en 4 new
clumsy 4
until TutorialPanel 10
hand
save TutorialInfo/hasFinishNewerTutorial
expect true
start 720x1280 en 5 new
clumsy 5
until TutorialPanel 10
hand
save TutorialInfo/hasFinishNewerTutorial
expect true
start 720x1280 en 6 new
clumsy 6
until TutorialPanel 10
hand
save TutorialInfo/hasFinishNewerTutorial
expect true
start 720x1280 en 7 new
clumsy 7
until TutorialPanel 10
hand
save TutorialInfo/hasFinishNewerTutorial
expect true
start 720x1280 en 8 new
clumsy 8
until TutorialPanel 10
hand
save TutorialInfo/hasFinishNewerTutorial
expect true
start 720x1280 en 9 new
clumsy 9
until TutorialPanel 10
hand
save TutorialInfo/hasFinishNewerTutorial
expect true
start 720x1280 en 10 new
clumsy 10
until TutorialPanel 10
hand
save TutorialInfo/hasFinishNewerTutorial
expect true
# And through those that follow.
start 720x1280 en 1
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
clumsy 1
lesson Vip
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Order
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Shop
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson OpenMap
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
start 720x1280 en 2
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
clumsy 2
lesson Vip
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Order
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Shop
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson OpenMap
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
clumsy 3
lesson Vip
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Order
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Shop
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson OpenMap
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
start 720x1280 en 4
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
clumsy 4
lesson Vip
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Order
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Shop
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson OpenMap
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
start 720x1280 en 5
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
clumsy 5
lesson Vip
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Order
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Shop
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson OpenMap
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
start 720x1280 en 6
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
clumsy 6
lesson Vip
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Order
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Shop
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson OpenMap
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
start 720x1280 en 7
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
clumsy 7
lesson Vip
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Order
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Shop
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson OpenMap
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
start 720x1280 en 8
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
clumsy 8
lesson Vip
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Order
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Shop
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson OpenMap
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
start 720x1280 en 9
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
clumsy 9
lesson Vip
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Order
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Shop
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson OpenMap
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
start 720x1280 en 10
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
clumsy 10
lesson Vip
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Order
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson Shop
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
lesson OpenMap
hand
taught
key back
run 1
key back
run 1
key back
run 1
key back
run 1
