# After the first lesson the next ones come by themselves, each when the player has closed what covers the harbour.
start 720x1280 en 3 new
until TutorialPanel 10
hand
run 10
key back
work 60
until TutorialPanel 1
hand
run 3
key back
work 30
until TutorialPanel 1
hand
