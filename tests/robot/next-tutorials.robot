# After the first tutorial, the next ones start automatically, each when the player has closed what covers the harbour. In
# between, the camera shows the belt's button again.
start 720x1280 en 3 new
until TutorialPanel 10
hand
run 10
tap LoginActivityPanel/Center/CloseBtn
run 1
tap @Room1/Line1/Wharf/MainBelt
work 60
until TutorialPanel 1
hand
run 3
tap MergeGemsPanel/Top/CloseBtn
work 30
until TutorialPanel 1
hand
