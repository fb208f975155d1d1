# A patient player's week: the economy tool plays the days, and the robot continues for a minute on each evening.
start 720x1280 en 3
repeat 7
day {}
until MainPanel/Bottom/ShopBtn 20
work 60
clean
end
# The player has reached the second chapter by now.
save PlayerInfo/chapters/1/isUnlocked
expect true
# After 90 days, the player is in the last chapter.
day 90
until MainPanel/Bottom/ShopBtn 20
work 60
save PlayerInfo/chapters/6/isUnlocked
expect true
clean
day 60 Town
enter Town
run 60
clean
# The theme park on the last evening of its week.
day 7 LegoLand
enter LegoLand
run 60
clean
