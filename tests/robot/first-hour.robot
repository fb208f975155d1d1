# A new player's first hour on a long phone: two machines, a jump in income, and the next line.
start 1080x2400 de 5
until MainPanel/Bottom/ShopBtn 8
run 1
tap @Room1/Machines/Machine1
run 1
tap MachineBuildPanel/Root/BuildBtn
run 2
tap? GetNewGemPanel/Center/Btn
run 1
# However often and quickly the first machine's panel opens and closes, the next machine can still be reached.
tap @Room1/Machines/Machine1
run 0.1
key back
run 0.1
tap @Room1/Machines/Machine1
run 1
hold MachinePanel/Root/ContentLygp/MachineItem1/Layout/Btn 6
work 1800
# A double tap opens a panel and doesn't close it again.
key back
run 1
tap @Room1/Machines/Machine1
run 0.1
tap MachinePanel/Mask
run 1
# A held button stops before the jump in income. If it is pressed again, it continues.
hold MachinePanel/Root/ContentLygp/MachineItem1/Layout/Btn 10
text MachinePanel/Root/ContentLygp/MachineItem1/Layout/Center/Infos/Lv
expect 24
tap MachinePanel/Root/ContentLygp/MachineItem1/Layout/Btn
run 1
text MachinePanel/Root/IncomeRect/DescTxt
expect 986/min
work 600
key back
run 1
tap @Room1/Machines/Machine2
run 1
tap MachineBuildPanel/Root/BuildBtn
work 900
pinch 0.4
drag 500 800 250 850 0.6
run 1
tap @Line2/Wharf
run 1
text MachineBuildPanel/Root/TitleTxt
expect Jakobsmuschel-Linie
tap MachineBuildPanel/Root/BuildBtn
run 1
press @Line2/Wharf/ship ShipDetailPanel
run 0.5
text ShipDetailPanel/Root/NameTxt
expect Jakobsmuschel
key back
run 1
# The phone ends the game while another app is open. Nothing was earned in that time, so no panel covers the menu.
pause
kill
until MainPanel/Bottom/ShopBtn 8
run 2
tap MainPanel/Bottom/ShopBtn
run 1
key back
run 1
pinch 0.4
drag 500 800 250 850 0.6
run 1
tap @Room1/Machines/Machine4
until MachineBuildPanel/Root/BuildBtn 1
