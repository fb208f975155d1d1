# At the sixth place of the sailing adventure, Alice names a manager, who comes along if the player asks. In the second turn, the player
# looks at the chances of the random prizes, and pays for one.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 6
chapter 2
home
purse empty
give 1_1000
sail 240
until MainPanel/Center/ActivityLygp/SailingAdventureEventsButton 2
tap MainPanel/Center/ActivityLygp/SailingAdventureEventsButton
run 1
tap SailingAdventurePanel/BottomButton/Tabs/Adventure
run 1
repeat 24
tap? SailingAdventureEventsPanel/Root/CloseBtn
run 0.5
tap SailingAdventurePanel/Adventure/GoAheadButton
run 1
end
text SailingAdventureEventsPanel/AliceFrame/Dialog/Des
expect Gus reads to her every evening.
tap SailingAdventureEventsPanel/Root/Choose/Row1/ConfirmBtn
run 2
text GetPropsPanel/Center/RewardNode/Manager/ManagerNode/Name
expect Gus
tap GetPropsPanel/Center/Btn
run 1
save PlayerInfo/managers/6/lv
expect 1
tap SailingAdventureEventsPanel/Root/Choose/Row2/DetailBtn
run 1
text RewardProbabilityPanel/Bg/content/Row1/Percent
expect 40.0%
tap RewardProbabilityPanel/Bg/CloseBtn
run 1
tap SailingAdventureEventsPanel/Root/Choose/Row2/ConfirmBtn
run 1
text TopPanel/Top/Currency/Money/MoneyNum
expect 0
text SailingAdventureEventsPanel/Root/Choose/Row1/ConfirmBtn
expect Claim
clean
