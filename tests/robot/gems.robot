# The jewel board, played with a finger: boxes from the harbour are opened, their jewels are merged, and the coins are collected.
start 720x1280 en 7
run 14
tap @GemBoxes/FixedBox
run 1
tap @GemBoxes/FixedBox
run 1
tap MainPanel/Center/LeftMenuLygp/MergeGemNode
run 4
tap MergeGemsPanel/Root/Center/MainGame/Row1
run 0.5
tap MergeGemsPanel/Root/Center/MainGame/Row2
run 0.5
text MergeGemsPanel/Root/Center/Money/MoneySet/MoneyPerMin/moneyText
expect +150/min
drag 160 562 360 562 0.5
run 2
tap GetNewGemPanel/Center/Btn
run 1
text MergeGemsPanel/Root/Center/Money/MoneySet/MoneyPerMin/moneyText
expect +150/min
save PlayerInfo/mergeGemsInfo/gemTypes
run 150
tap MergeGemsPanel/Root/Center/ButtonSet/Claim
run 1
save PlayerInfo/chapters/0/money
above 500
restart
run 14
tap MainPanel/Center/LeftMenuLygp/MergeGemNode
run 2
# The merged jewel is still there.
save PlayerInfo/mergeGemsInfo/gemTypes
expect 2
