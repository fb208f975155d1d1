# A player buys the top hat, the second of the theme park's tokens that cost real money, and uses it. It then brings 30% more blocks: 65
# instead of 50.
start 720x1280 en 3
run 8
enter LegoLand
tap LegoLandMainPanel/Bottom/Tokens
run 1
tap LegoLandTokenCollectionPanel/ScrollContent/Content/Row10/UnlockBtn
run 1
tree LegoLandMonopolyPanel/Token
expect Top Hat
expect Blocks from the board +30%
expect $5.99
tap LegoLandMonopolyPanel/Token/Root/GetBtn
until StoreSheet/Root/BuyBtn 3
run 0.5
tree StoreSheet
expect A top hat
expect $5.99
tap StoreSheet/Root/BuyBtn
run 2
tap LegoLandMonopolyPanel/Token/Root/EquipBtn
run 1
tap LegoLandTokenCollectionPanel/Top/CloseBtn
run 1
roll 3
until GetNewGemPanel 10
tree @LegoPiece
expect Token_Top hat
run 1
tap GetNewGemPanel/Center/Btn
run 2
text LegoLandTopPanel/Top/Currency/Blocks
expect 65
clean
