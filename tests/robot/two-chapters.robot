# Ten beginners with clumsy fingers get through the tutorials of the first two chapters, without an error.
repeat 10
start 720x1280 en {} new
clumsy {}
until TutorialPanel 10
home
work 60
home
stars 4
restart
home
tap TopPanel/Top/Star
run 1
tap? TaskPanel/Root/ScrollView/Content/Row1/Layout/ClaimBtn
run 1
home
tap TopPanel/Top/Star
run 1
tap? TaskPanel/Root/ScrollView/Content/Row1/Layout/ClaimBtn
run 1
home
tap? MainPanel/Center/ActivityListLygp/MapBtn
run 1
tap? MapPanel/BuildBtn
run 12
home
save PlayerInfo/chapters/1/isUnlocked
expect true
work 30
home
stars 2
restart
home
clock +9000
restart
home
work 60
home
stars 4
restart
home
clean
end
