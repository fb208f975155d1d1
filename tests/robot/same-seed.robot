# The same seed gives the same game, including purchases and power cuts.
repeat 3
start 1080x2400 en 5
until MainPanel/Bottom/ShopBtn 8
run 1
grow 12
purse full
run 5
fiddle 5 240 roughly
same PlayerInfo
end
