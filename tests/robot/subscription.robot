# A player subscribes and claims a gift on each of five days, then two of the larger ones. The stars show which chests these were: a rare
# chest contains 4, an epic one 8.
start 720x1280 en 3 new
until MainPanel 20
taught
restart
store {"outcome": "buy"}
until LoginActivityPanel 20
run 1
tap LoginActivityPanel/Center/CloseBtn
run 1
text SubscriptionSignPanel/ShopSubscriptionItem/Inner/InstantReceive/First/Gem
expect ×100
repeat 12 16 20 24 28
tap? SubscriptionSignPanel/ShopSubscriptionItem/Inner/GetBtn
tap? SubscriptionSignPanel/ShopSubscriptionItem/Inner/ClaimBtn
run 2
tap ChestOpenPanel/root/SkipBtn
run 2
tap ChestRewardPanel/root/ClaimBtn
run 2
text TopPanel/Top/Currency/Other_1/Star
expect {}
text TopPanel/Top/Currency/Other/GemRoot/GemNum
expect 120
tap SubscriptionSignPanel/ShopSubscriptionItem/Top/CloseBtn
clock +86400
until LoginActivityPanel 65
run 1
tap LoginActivityPanel/Center/CloseBtn
run 1
end
tap SubscriptionSignPanel/ShopSubscriptionItem/Inner/Subscription/reward2
run 2
tap ChestOpenPanel/root/SkipBtn
run 2
tap ChestRewardPanel/root/ClaimBtn
run 2
text TopPanel/Top/Currency/Other_1/Star
expect 36
tap SubscriptionSignPanel/ShopSubscriptionItem/Inner/Subscription/reward1
run 2
text TopPanel/Top/Currency/Other/GemRoot/GemNum
expect 220
clean
