# The theme park, from the first look at its ferris wheel to the end of its seven days.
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
text LegoLandMainPanel/Bottom/StartBtn/Count/Txt
expect ×0
tap LegoLandMainPanel/Bottom/StartBtn
until ShopPanel 2
key back
run 1
# A mission gives dice. If the power is cut a second after a roll, the die is used up, and the token is on its new square.
tap LegoLandTopPanel/Top/Currency/BattlePass/TaskMask/Tasks/Row2
run 1
tap AquariumTaskPanel/Bg/ClaimBtn
run 1
save PlayerInfo/legoLandInfo/numberOfThrows
expect 4
tap LegoLandMainPanel/Bottom/StartBtn
run 1
kill
until MainPanel/Center/ActivityLygp/LegoLandAdventureEventsButton 20
home
tap MainPanel/Center/ActivityLygp/LegoLandAdventureEventsButton
until LegoLandMainPanel/Bottom/StartBtn 20
run 1
save PlayerInfo/legoLandInfo/numberOfThrows
expect 3
save PlayerInfo/legoLandInfo/currentPlayerIndex
expect 38
repeat 7
park 300
home
clock +86100
run 3
home
tap? MainPanel/Center/ActivityLygp/LegoLandAdventureEventsButton
run 8
end
# After the theme park, the next event is the aquarium. Its button is in the harbour.
kill
until MainPanel/Center/ActivityLygp/AquariumAdventureEventsButton 20
clean
# The command `enter` opens the event, so that rolls count for its missions.
start 720x1280 en 3
run 8
enter LegoLand
taught
roll 6
run 8
save PlayerInfo/legoLandInfo/missions
expect "currentProgress":"1"
