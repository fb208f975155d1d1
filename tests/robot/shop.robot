# A new player buys gems with taps alone. A purchase that is cancelled, or that a power cut ends before it is paid, costs nothing and gives
# nothing. The first purchase of a pack gives twice the gems, and everything is still there after another power cut.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 6
run 1
tap TopPanel/Top/Currency/Other/AddBtn
run 1
tap ShopPanel/Root/ItemList/Viewprot/Items/Row2/Content/Inner/Row1/GetBtn
until StoreSheet/Root/BuyBtn 3
run 0.5
tap StoreSheet/Root/CloseBtn
run 1
tap ShopPanel/Root/ItemList/Viewprot/Items/Row2/Content/Inner/Row1/GetBtn
until StoreSheet/Root/BuyBtn 3
run 0.5
key back
run 1
save PlayerInfo/gem
expect 20
tap ShopPanel/Root/ItemList/Viewprot/Items/Row2/Content/Inner/Row1/GetBtn
until StoreSheet/Root/BuyBtn 3
kill
until MainPanel/Bottom/ShopBtn 6
run 3
save PlayerInfo/gem
expect 20
tap TopPanel/Top/Currency/Other/AddBtn
run 1
tap ShopPanel/Root/ItemList/Viewprot/Items/Row2/Content/Inner/Row1/GetBtn
until StoreSheet/Root/BuyBtn 3
run 0.5
tap StoreSheet/Root/BuyBtn
run 2
save PlayerInfo/gem
expect 220
kill
until MainPanel/Bottom/ShopBtn 6
run 3
save PlayerInfo/gem
expect 220
# The player looks at what a chest may contain, then buys it.
tap TopPanel/Top/Currency/Other/AddBtn
run 1
tap ShopPanel/Root/Bottom/Tabs/Row2
run 1
tap ShopPanel/Root/ItemList/Viewprot/Items/Row1/Content/Inner/Row2/Tips
run 1
text ChestProbabilityPanel/Bg/Content/Row1/probability
expect 70%
key back
run 1
tap ShopPanel/Root/ItemList/Viewprot/Items/Row1/Content/Inner/Row2/GetBtn
run 1
tap ChestOpenPanel/root/SkipBtn
run 2
tap ChestRewardPanel/root/ClaimBtn
run 1
save PlayerInfo/gem
expect 160
# The piggy bank holds half of the gems that were spent.
tap ShopPanel/Root/CloseBtn
run 1
tap MainPanel/Center/RightMenuLygp/DiamondCollectionNode
run 1
text DiamondCollectionPanel/Root/Center/Line/Num
expect 30
