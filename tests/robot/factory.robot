# Things in the factory react to taps: ships, hired managers, and the warehouse.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 6
grow 30
repeat 8
run 3
tap? GetNewGemPanel/Center/Btn
end
look 28 -4 40
press @Line1/Wharf/ship ShipDetailPanel/Root/CloseBtn
run 1
text ShipDetailPanel/Root/NameTxt
expect Salmon
tap ShipDetailPanel/Root/CloseBtn
run 1
# A tap on a hired manager shows the whole card.
look -14 -9.9 20
tap @Production/Managers/Sell/Sell1
until DetailsPanel/Root/CloseBtn 1
run 0.5
text DetailsPanel/Root/Card/ManagerNode/Name
expect Nils
tap DetailsPanel/Root/CloseBtn
run 1
# A tap on the warehouse opens the orders.
look -30 -14 26
tap @Production/Warehouse
until OrderPanel/Root/CloseBtn 1
run 0.5
key back
run 1
clean
