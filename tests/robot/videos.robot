# A video is closed early, can't be shown, or is watched to its end: for free coins, for a buff and for an absence. Each reward comes once
# or not at all, and the game continues.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 6
run 3
# ---- free coins for players who can't pay: a video brings five times 200
tap @Room1/Machines/Machine1
until MachineBuildPanel/Root/BuildBtn 1
run 1
purse empty
tap MachineBuildPanel/Root/BuildBtn
until MoneyPanel/Root 1
run 1
tap MoneyPanel/Root/Bg/ConfirmBtn
until VideoPanel/Root/CloseBtn 1
run 3
tap VideoPanel/Root/CloseBtn
run 3
net off
tap MoneyPanel/Root/Bg/ConfirmBtn
until PromptPopPanel 1
net on
run 3
text TopPanel/Top/Currency/Money/MoneyNum
expect 0
tap MoneyPanel/Root/Bg/ConfirmBtn
until VideoPanel/Root/CloseBtn 1
run 12
text TopPanel/Top/Currency/Money/MoneyNum
expect 1K
tap MachineBuildPanel/Root/BuildBtn
run 3
tap? GetNewGemPanel/Center/Btn
run 1
# ---- a buff
until MainPanel/Center/ActivityListLygp/ActivityList/Row2 120
tap MainPanel/Center/ActivityListLygp/ActivityList/Row2
until AddBuffPanel/Bg/RewardBtn 1
run 1
tap AddBuffPanel/Bg/RewardBtn
until VideoPanel/Root/CloseBtn 1
run 1
tap VideoPanel/Root/CloseBtn
run 3
net off
tap AddBuffPanel/Bg/RewardBtn
until PromptPopPanel 1
net on
run 3
tap AddBuffPanel/Bg/RewardBtn
until VideoPanel/Root/CloseBtn 1
run 11
tap? GetNewGemPanel/Center/Btn
run 1
text MainPanel/Center/BuffListLygp/Row2/Time
expect 01:
run 60
text MainPanel/Center/BuffListLygp/Row2/Time
expect 00:
# ---- twice the coins for an absence
pause
clock +7500
resume
until OfflinePanel/Bottom/Continue 2
run 1
purse empty
tap OfflinePanel/Bottom/Top/Bg/Bottom/ButtonSet/AdPassBtn
until VideoPanel/Root/CloseBtn 1
run 1
tap VideoPanel/Root/CloseBtn
run 3
net off
tap OfflinePanel/Bottom/Top/Bg/Bottom/ButtonSet/AdPassBtn
until PromptPopPanel 1
net on
run 3
tap OfflinePanel/Bottom/Top/Bg/Bottom/ButtonSet/AdPassBtn
until VideoPanel/Root/CloseBtn 1
run 11
tap? GetNewGemPanel/Center/Btn
run 1
text TopPanel/Top/Currency/Money/MoneyNum
expect 402
tap MainPanel/Bottom/ShopBtn
run 1
key back
clean
