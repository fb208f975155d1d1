# A new player's first minutes: the harbour appears, the first machine is built and raised, and all is there after a restart.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 6
run 1
text TopPanel/Top/Currency/Money/Numbers/MoneyNum
expect 220
tap @Room1/Machines/Machine1
until MachineBuildPanel/Root/BuildBtn 1
run 0.5
tap MachineBuildPanel/Root/BuildBtn
run 8
text TopPanel/Top/Currency/Money/Numbers/MoneyNum
expect 17
tap @Room1/Machines/Machine1
until MachinePanel/Root/CloseBtn 1
run 0.5
text MachinePanel/Root/Ribbon/NameTxt
expect Salmon Smoker 01
tap MachinePanel/Root/ContentLygp/MachineItem1/Btn
run 1
shot /tmp/r2.png
text MachinePanel/Root/ContentLygp/MachineItem1/NowLvTxt
tap MachinePanel/Root/CloseBtn
run 1
# A finger drags the place, Back closes a panel, two fingers show the whole harbour.
drag 500 700 300 650 0.4
run 2
tap @Room1/Machines/Machine1
run 1
key back
run 1
tree UI
pinch 0.4
run 60
shot /tmp/r3.png
clock +3600
pause
resume
restart
until MainPanel/Bottom/ShopBtn 6
run 2
shot /tmp/r4.png
