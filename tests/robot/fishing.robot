# The tutorial leads to the lagoon, through a first round and to the oyster, which gives pearls.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 6
chapter 2
home
tutorial NetFish
hand
save PlayerInfo/netFishInfo/pearl
above 10
run 3
# Thirty rounds: each is played, scored and paid, and no fish is left behind.
give 7006_30
run 3
fish 30
save PlayerInfo/netFishInfo/pearl
above 100
# The pearls buy upgrades. A round that is quit ends properly, too.
tap NetFishMainPanel/Bottom/MainMenu/BottomButton/Upgrade
until NetFishUpgradePanel 1
run 1
repeat TimeLimit FishGenerateSpeed FishingSpeed PearlValue
tap NetFishUpgradePanel/Root/Items/{}/Layout/Btn
run 1
text NetFishUpgradePanel/Root/Items/{}/Layout/Center/Infos/Lv
expect Lv 2
end
text NetFishUpgradePanel/Root/Items/TimeLimit/Layout/Center/Effect/Now
expect 31s
text NetFishUpgradePanel/Root/Items/FishGenerateSpeed/Layout/Center/Effect/Now
expect ×1.03
text NetFishUpgradePanel/Root/Items/FishingSpeed/Layout/Center/Effect/Now
expect ×1.02
text NetFishUpgradePanel/Root/Items/PearlValue/Layout/Center/Effect/Now
expect ×1.1
tap NetFishUpgradePanel/Root/CloseBtn
run 1
tap NetFishMainPanel/Bottom/MainMenu/BottomButton/Start/StartBtn
run 4
key back
until LeavePanel 1
run 20
text NetFishTopPanel/Top/RightMenu/Time/Content/Txt
expect 28s
# A player who returns from another app is asked whether to continue the round.
tap LeavePanel/Bg/Bg2/ConfirmBtn
run 2
pause
clock +60
resume
run 1
tap LeavePanel/Bg/Bg2/CancelBtn
until NetFishRewardPanel 3
home
clean
