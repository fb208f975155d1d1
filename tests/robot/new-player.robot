# A new player reads what the guide says and taps what the hand points at: on a phone, on a long phone, in a wide window, and in a language
# that is read from right to left.
start 720x1280 en 3 new
until TutorialPanel 10
hand
expect 27 Tap BeltButton1, 10 taps
save TutorialInfo/hasFinishNewerTutorial
expect true
save PlayerInfo/chapters/0/rooms/0/Machines/0/lv
expect 10
start 1080x2400 de 5 new
until TutorialPanel 10
hand
start 1600x900 ja 7 new
until TutorialPanel 10
hand
start 720x1280 ar 9 new
until TutorialPanel 10
hand
# A player who looks at nothing and keeps tapping from the first moment also gets to the end of the tutorial.
start 720x1280 en 3 new
repeat 80
tap 360,640
end
hasty
hand
