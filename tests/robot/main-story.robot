# From chapter to chapter: the last star's missions are claimed, its chest opens, the map leads on, and the first mission of the next harbour
# leads to a machine, or to a ship.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 8
repeat 6
patient {}
until MainPanel/Bottom/ShopBtn 8
stars 4
restart
until OfflinePanel/Bottom/Continue 10
run 0.5
tap OfflinePanel/Bottom/Continue
run 2
tap TopPanel/Top/Star
run 1
text TaskPanel/Root/Content/Upper/Rank/Txt
expect 4
press TaskPanel/Root/ScrollView/Content/Row1/Layout/ClaimBtn TaskRewardPanel/Center/Btn/ClaimBtn
run 1
# The chest can't be left behind.
key back
tap TaskRewardPanel/Center/Btn/ClaimBtn
run 1
tap ChestOpenPanel/root/TouchArea
run 1
tap ChestOpenPanel/root/SkipBtn
run 1
tap ChestRewardPanel/root/ClaimBtn
run 1
tap TaskPanel/Top/CloseBtn
# New wharves and managers are shown; then he may be asked how he likes it.
run 12
tap? RateUsPanel/Android/CloseBtn
run 1
tap MainPanel/Center/ActivityListLygp/MapBtn
run 1
tap MapPanel/BuildBtn
until CloudPanel/Root/Chapter/ClaimBtn 20
run 4
tap CloudPanel/Root/Chapter/ClaimBtn
run 8
tap? ChapterGiftPanel/Bg/CloseBtn
run 1
# What he had left unclaimed is handed to him.
tap? ChestOpenPanel/root/TouchArea
run 1
tap? ChestOpenPanel/root/SkipBtn
run 1
tap? ChestRewardPanel/root/ClaimBtn
run 1
tap? GetNewGemPanel/Center/Btn
run 1
# What he begins with lies in the picture, as far as the truck behind the houses.
tap @Room1/Machines/Machine1
until Root/ContentLygp 2
key back
run 2
tap @South/Warehouse/Truck/ClickObj
until OrderPanel 2
key back
run 2
tap TopPanel/Top/Star
run 1
text TaskPanel/Root/Content/Upper/Rank/Txt
expect 0
tap TaskPanel/Root/ScrollView/Content/Row1/Layout/Btn
until Root/ContentLygp 2
key back
run 1
end
tap TopPanel/Top/Star
run 1
text TaskPanel/Top/Title
expect Great Harbour
