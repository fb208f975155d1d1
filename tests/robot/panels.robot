# The harbour's most important screens can be opened with taps alone, and closed with Back.
start 1080x2400 de 3
until MainPanel/Bottom/ShopBtn 6
chapter 2
grow 20
work 70
run 1
tap MainPanel/Bottom/MachineBtn
until MachineFullPanel 1
run 0.5
key back
run 1
tap MainPanel/Bottom/ManagerBtn
until ManagerPanel 1
run 0.5
tap ManagerPanel/Root/List/Content/Row1/ContentLygp/Row1
until DetailsPanel 1
run 0.5
key back
run 0.5
key back
run 1
tap MainPanel/Bottom/OrderBtn
until OrderPanel 1
run 0.5
tap OrderPanel/Root/Tabs/ManagersTab
run 0.5
key back
run 1
tap MainPanel/Bottom/ShopBtn
until ShopPanel 1
run 0.5
key back
run 1
tap MainPanel/Bottom/AchieveBtn
until RecipePanel 1
run 0.5
key back
run 1
tap MainPanel/Center/ActivityListLygp/MapBtn
until MapPanel 1
run 0.5
key back
run 1
tap MainPanel/Center/LeftMenuLygp/Daily
until LoginActivityPanel 1
run 0.5
key back
run 1
tap MainPanel/Center/RightMenuLygp/SetBtn
until SettingsPanel 1
run 0.5
tap SettingsPanel/Root/List/Language/Btn
until LanguagePanel 1
run 0.5
key back
run 0.5
key back
run 1
tap TopPanel/Top/Star
until TaskPanel 1
run 0.5
key back
run 1
key back
until ExitPanel 1
run 0.5
key back
run 1
clean
