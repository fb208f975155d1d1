# In the town's shop, the player looks at one of the harbour's managers, buys the manager's card with town money, and hires the manager.
start 720x1280 en 3
run 8
chapter 4
enter Town
give 3001_5000
tap TownMainPanel/Bottom/Shop
run 1
tap ShopPanel/Root/Bottom/Tabs/Row2
run 1
tap ShopPanel/Root/ItemList/Viewprot/Items/Row1/Content/Inner/Row4/ManagerBg
run 1
text DetailsPanel/Root/LevelUpBtn/Experience/CardCostTxt
expect 0/1
key back
run 1
tap ShopPanel/Root/ItemList/Viewprot/Items/Row1/Content/Inner/Row4/GetBtn
run 2
tap ShopPanel/Root/ItemList/Viewprot/Items/Row1/Content/Inner/Row4/ManagerBg
run 1
text DetailsPanel/Root/LevelUpBtn/Experience/CardCostTxt
expect 1/1
tap DetailsPanel/Root/LevelUpBtn
run 1
text DetailsPanel/Root/LevelUpBtn/Title
expect Train
clean
