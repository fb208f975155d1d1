# A video is watched to its end, closed early, and can't be shown: each reward comes once or not at all, and the game runs on.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 6
run 3
tap @Room1/Machines/Machine1
until MachineBuildPanel/Root/BuildBtn 1
run 0.5
tap MachineBuildPanel/Root/BuildBtn
run 8
# To its end: twice what was earned while he was away.
pause
clock +7500
resume
until OfflinePanel/Bottom/Continue 2
run 0.5
text OfflinePanel/Bottom/Top/Bg/Bottom/MoneyNode/MoneyBg/MoneyNum
save PlayerInfo/Money
tap OfflinePanel/Bottom/Top/Bg/Bottom/ButtonSet/AdPassBtn
until VideoPanel/Root/CloseBtn 1
run 11
save PlayerInfo/Money
tap? GetNewGemPanel/Center/Btn
run 1
tap MainPanel/Bottom/ShopBtn
run 1
key back
run 1
save PlayerInfo/Money
