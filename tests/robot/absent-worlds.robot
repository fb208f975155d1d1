# Like absent.robot, in other worlds: the town's first building and its chest, the lagoon's pearls, the theme park's ferris wheel, and the
# aquarium's first tank.
start 720x1280 en 3
absent 61
run 8
chapter 4
grow 20
run 2
home
forget Town
until TutorialPanel 20
# Stop where the hand points at the chest.
half 16
save TutorialInfo/hasTownChest
expect true
hand
save PlayerInfo/townInfos/0/buildingInfos/0/lv
expect 1
save TutorialInfo/hasTownChest
expect false
clean
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 6
chapter 2
home
tutorial NetFish
hand
save PlayerInfo/netFishInfo/pearl
above 10
clean
start 720x1280 en 3
# In winter, the Christmas village would come first: skip 60 days.
clock +5184000
restart
run 8
chapter 2
tap? GetNewGemPanel/Center/Btn
run 3
forget LegoLand
tap MainPanel/Center/ActivityLygp/LegoLandAdventureEventsButton
until TutorialPanel 20
hand
save PlayerInfo/legoLandInfo/machines
expect {"id":1,"level":1
clean
# Skip the theme park's week.
clock +604800
kill
run 10
home
run 1
forget Aquarium
tap MainPanel/Center/ActivityLygp/AquariumAdventureEventsButton
until TutorialPanel 20
hand
save PlayerInfo/aquariumInfo/buildings
expect {"id":1,"lv":1}
clean
