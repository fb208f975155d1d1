# New players who also tap at random still finish the first tutorial, with ten different seeds.
repeat 10
start 720x1280 en {} new
clumsy {}
until TutorialPanel 10
hand
save TutorialInfo/hasFinishNewerTutorial
expect true
end
# Clumsy players also finish the tutorials that follow.
repeat 10
start 720x1280 en {}
until MainPanel/Bottom/ShopBtn 8
run 1
grow 10
run 2
tap? GetNewGemPanel/Center/Btn
work 60
clumsy {}
tutorial Vip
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
tutorial Order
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
tutorial Shop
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
tutorial OpenMap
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
end
