# After the first tutorial, the next ones start automatically, each when the player has closed what covers the harbour.
start 720x1280 en 3 new
until TutorialPanel 10
hand
run 10
tap LoginActivityPanel/Center/CloseBtn
work 60
until TutorialPanel 1
hand
run 3
tap MergeGemsPanel/Top/CloseBtn
work 30
until TutorialPanel 1
hand
