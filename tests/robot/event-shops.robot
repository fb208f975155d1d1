# The shop of each world except the harbour can be opened without the world's scene, shows its goods, and has tabs that lead to them.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 6
taught
repeat 5
world {}
open ShopPanel
run 1
tap ShopPanel/Root/Bottom/Tabs/Row2
run 1
tap ShopPanel/Root/Bottom/Tabs/Row5
run 1
reach
expect Items/Row5/Content/Inner/Row1/GetBtn
key back
run 1
end
clean
