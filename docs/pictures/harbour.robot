# The README's picture of the harbour. The last `run` must end while the scallop ship is at its wharf.
start 1600x900 en 3
until MainPanel/Bottom/ShopBtn 8
grow 24
taught
repeat 12
tap? MainPanel/Center/MissionNode
run 2
home
end
run 37
shot harbour.png
