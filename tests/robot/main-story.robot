# From chapter to chapter: the player claims the last star's missions and its chest, the map leads to the next chapter, and the first
# mission there leads to a machine or a ship.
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
# Back doesn't skip the chest.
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
# The game shows new wharves and managers, and may then ask for a rating.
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
# If rewards were left unclaimed in the previous chapter, the player gets them now.
tap? ChestOpenPanel/root/TouchArea
run 1
tap? ChestOpenPanel/root/SkipBtn
run 1
tap? ChestRewardPanel/root/ClaimBtn
run 1
tap? GetNewGemPanel/Center/Btn
run 1
# The first machine and the order truck are in view and react to taps.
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
