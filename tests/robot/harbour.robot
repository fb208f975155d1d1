# A new player's first minutes: building the first machine, upgrading it, and getting paid for an absence.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 6
run 1
text TopPanel/Top/Currency/Money/MoneyNum
expect 220
tap @Room1/Machines/Machine1
until MachineBuildPanel/Root/BuildBtn 1
run 0.5
tap MachineBuildPanel/Root/BuildBtn
run 8
tap? GetNewGemPanel/Center/Btn
run 1
text TopPanel/Top/Currency/Money/MoneyNum
expect 170
tap @Room1/Machines/Machine1
until MachinePanel/Root/CloseBtn 1
run 0.5
text MachinePanel/Root/NameTxt
expect Salmon Smoker 01
tap MachinePanel/Root/ContentLygp/MachineItem1/Layout/Btn
run 0.5
text MachinePanel/Root/ContentLygp/MachineItem1/Layout/Center/Infos/Lv
expect Lv 2
tap MachinePanel/Root/CloseBtn
run 1
# A finger moves the view, and Back closes a panel.
drag 500 700 300 650 0.4
run 2
tap @Room1/Machines/Machine1
until MachinePanel/Root/CloseBtn 1
run 0.5
key back
run 1
# After a power cut, everything that was built, upgraded and given is still there. The lines below check it.
give 3_1
kill
until MainPanel/Bottom/ShopBtn 6
run 1
look 20 -24 8
pinch 0.4
run 1
tap @Room1/Machines/Machine2
until MachineBuildPanel/Root/BuildBtn 1
key back
run 60
# The phone is in a pocket for two hours.
pause
clock +7500
resume
until OfflinePanel/Bottom/Continue 2
run 0.5
text OfflinePanel/Bottom/NewOrder/Desc
expect 2h 5m
tap OfflinePanel/Bottom/Continue
run 2
text TopPanel/Top/Currency/Money/MoneyNum
above 400
save PlayerInfo/gem
expect 21
# The battery dies. Ten hours later, everything is still there.
pause
clock +36000
kill
until OfflinePanel/Bottom/Continue 8
run 0.5
tap OfflinePanel/Bottom/Continue
run 1
tap @Room1/Machines/Machine1
until MachinePanel/Root/CloseBtn 1
text MachinePanel/Root/ContentLygp/MachineItem1/Layout/Center/Infos/Lv
expect Lv 2
