# The README's picture of the harbour. The last `run` must end while the scallop ship is at its wharf.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 8
grow 24
taught
repeat 12
tap? MainPanel/Center/MissionNode
run 2
home
end
drag 300 600 396 642 1
run 36
shot harbour.png
