# The aquarium, from its first tutorial to the end of its seven days.
start 720x1280 en 3
# In winter the Christmas village would come first.
clock +5184000
restart
run 8
chapter 2
run 3
# Then the theme park has its week.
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
# A power cut a second after a throw: the die is gone, the submarine stands on its new field.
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
# Two more keys, the way home, and back again.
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
repeat 7
aquarium 120
clock +86280
run 3
home
tap? MainPanel/Center/ActivityLygp/AquariumAdventureEventsButton
run 8
end
# The next event has its turn.
kill
until MainPanel/Center/ActivityLygp/SailingAdventureEventsButton 20
clean
