# The README shows these pictures of all worlds except the harbour side by side.
start 720x1280 en 3
run 8
taught
enter Town
houses 20
town 20
home
enter Town
run 5
shot world-town.png
start 720x1280 en 3
run 8
taught
enter NetFish
nets
run 1
tap NetFishMainPanel/Bottom/MainMenu/BottomButton/Start/StartBtn
run 13
shot world-lagoon.png
start 720x1280 en 3
run 8
taught
enter LegoLand
rides 50
give 6003_200
park 120
home
enter LegoLand
taught
run 30
shot world-park.png
start 720x1280 en 3
run 8
taught
enter Aquarium
tanks 9
aquarium 100
home
enter Aquarium
taught
run 40
shot world-aquarium.png
start 720x1280 en 3
run 8
taught
enter Christmas
winter 30
village 60
run 5
shot world-village.png
