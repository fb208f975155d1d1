# The aquarium, from its first tutorial to the end of its seven days.
start 720x1280 en 3
# In winter, the Christmas village would come first: skip 60 days.
clock +5184000
restart
run 8
chapter 2
run 3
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
# A power cut a second after a roll: the die is used up, and the submarine is on its new square.
run 1
tap AquariumMainPanel/Bottom/Adventure
until MonopolyPanel 2
run 1
tap MonopolyPanel/Bottom/StartBtn
run 1
kill
until MainPanel/Center/ActivityLygp/AquariumAdventureEventsButton 20
home
tap MainPanel/Center/ActivityLygp/AquariumAdventureEventsButton
until AquariumMainPanel/Bottom/Adventure 20
run 4
save PlayerInfo/aquariumInfo/numberOfThrows
expect 1
save PlayerInfo/aquariumInfo/currentPlayerIndex
expect 2
# The player wins two more keys, which unlock animals 4 and 7. Both stay unlocked after going home and after a power cut.
give 4003_60
aquarium 300
save PlayerInfo/aquariumInfo/unlockedBiologicalTypesList
expect [1,
expect ,4,
expect ,7
home
kill
until MainPanel/Center/ActivityLygp/AquariumAdventureEventsButton 20
home
tap MainPanel/Center/ActivityLygp/AquariumAdventureEventsButton
run 8
save PlayerInfo/aquariumInfo/unlockedBiologicalTypesList
expect ,7
tap "@aquariumBuildingRoot/Reef Hall"
until AquariumBuildingPanel 3
run 1
repeat 7
aquarium 120
clock +86280
run 3
home
tap? MainPanel/Center/ActivityLygp/AquariumAdventureEventsButton
run 8
end
# After the aquarium, the next event is the sailing adventure. Its button is in the harbour.
kill
until MainPanel/Center/ActivityLygp/SailingAdventureEventsButton 20
clean
