# A week of a patient player: the economy tool plays his days, and he looks in for a minute on each evening.
start 720x1280 en 3
repeat 7
day {}
until MainPanel/Bottom/ShopBtn 20
work 60
clean
end
# His chapter has gone on meanwhile.
save PlayerInfo/chapters/1/isUnlocked
expect true
# He stays in the last one.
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
# The theme park's week, looked at on its last evening.
day 7 LegoLand
enter LegoLand
run 60
clean
