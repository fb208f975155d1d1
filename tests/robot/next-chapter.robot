# The last star of a chapter: its tasks are claimed, its chest opens, the map leads on, and the first task waits in the next chapter.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 8
run 1
stars 4
restart
until MainPanel/Bottom/ShopBtn 8
run 2
tap TopPanel/Top/Star
run 1
text TaskPanel/Root/Content/Upper/Rank/Txt
expect 4
tap TaskPanel/Root/ScrollView/Content/Row1/Layout/ClaimBtn
run 1
tap TaskPanel/Root/ScrollView/Content/Row1/Layout/ClaimBtn
run 1
tap TaskPanel/Root/ScrollView/Content/Row1/Layout/ClaimBtn
run 1
tap TaskPanel/Root/ScrollView/Content/Row1/Layout/ClaimBtn
run 1.5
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
run 1
# He is asked how he likes it, and needn't say.
run 2
tap RateUsPanel/Android/CloseBtn
run 1
tap MainPanel/Center/ActivityListLygp/MapBtn
run 1
text MapPanel/Root/Title
expect Old Town
tap MapPanel/BuildBtn
run 10
until CloudPanel/Root/Chapter/ClaimBtn 5
run 3
tap CloudPanel/Root/Chapter/ClaimBtn
run 6
tap? GetNewGemPanel/Center/Btn
run 1
tap TopPanel/Top/Star
run 1
text TaskPanel/Top/Title
expect Old Town
tap TaskPanel/Root/ScrollView/Content/Row1/Layout/Btn
run 2
