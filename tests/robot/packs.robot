# A Saturday's packs are taken one after another: a free one, one for a video, and one for real money. The video also fills the jewel board
# with boxes. The year is 2038, when the seconds since 1970 no longer fit into a signed 32-bit number. A buff of two days survives a power
# cut.
start 720x1280 en 7
run 14
clock +387244800
run 6
tap? GetNewGemPanel/Center/Btn
tap MainPanel/Center/PacksLygp/DailyPopUpPackButton
run 1.5
tap PopUpPackPanel/Root/ScrollView/Content/Row1/Left/BuyBtn
run 1.5
save PlayerInfo/gem
expect 25
tap PopUpPackPanel/Root/ScrollView/Content/Row1/Right/AdBtn
until VideoPanel/Root/CloseBtn 2
run 12
save PlayerInfo/mergeGemsInfo/gemTypes
expect [-1,-1,-1,-1,-1,-1]
tap PopUpPackPanel/Root/ScrollView/Content/Row2/Right/BuyBtn
until StoreSheet/Root/BuyBtn 3
run 0.5
tap StoreSheet/Root/BuyBtn
run 3
tap ChestOpenPanel/root/SkipBtn
run 1.5
tap ChestRewardPanel/root/ClaimBtn
run 1.5
save PlayerInfo/gem
expect 75
give 1010_1
run 1
kill
run 14
text MainPanel/Center/BuffListLygp/Row2
expect 47:59
tap MainPanel/Center/PacksLygp/DailyPopUpPackButton
run 1.5
text PopUpPackPanel/Root/ScrollView/Content/Row2/Left/BuyBtn/Title
expect $3.99
clean
