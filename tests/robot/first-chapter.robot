# A new player's first chapter: its tutorials, the last star and its chest, the map, and the way into the second chapter.
start 720x1280 en 3 new
until TutorialPanel 10
hand
run 3
tap LoginActivityPanel/Center/ClaimBtn
run 2
tap? GetPropsPanel/Center/Btn
run 2
stars 4
restart
until TutorialPanel 15
hand
run 4
tap DetailsPanel/Root/CloseBtn
run 1
key back
run 4
tap? RateUsPanel/Android/CloseBtn
until TutorialPanel 10
hand
# Two tutorials are due now: the first order and the lagoon. `home` plays them and returns to the harbour.
home
run 1
tap TopPanel/Top/Star
run 1
press TaskPanel/Root/ScrollView/Content/Row1/Layout/ClaimBtn TaskRewardPanel/Center/Btn/ClaimBtn
run 1
tap TaskRewardPanel/Center/Btn/ClaimBtn
until ChestOpenPanel/root/SkipBtn 3
run 1
tap ChestOpenPanel/root/SkipBtn
until ChestRewardPanel/root/ClaimBtn 3
run 1
tap ChestRewardPanel/root/ClaimBtn
until TutorialPanel 10
home
save TutorialInfo/hasFinishVipAdTutorial
expect true
tap MainPanel/Center/ActivityListLygp/MapBtn
run 1
tap MapPanel/BuildBtn
until TutorialPanel 10
hand
run 3
save PlayerInfo/chapters/1/isUnlocked
expect true
