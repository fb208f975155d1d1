# Languages that have no robot script of their own, on a short and a long phone. Every screen is checked, but no pictures are saved.
repeat id ko th vi zh zh-HK
start 720x1280 {}
until MainPanel/Bottom/ShopBtn 6
chapter 4
grow 60
purse full
screens
start 1080x2400 {}
until MainPanel/Bottom/ShopBtn 6
screens
end

# The number of days that are left must fit into the strip in the theme park's top bar.
repeat id ja ko th vi zh zh-HK
start 720x1280 {}
until MainPanel/Bottom/ShopBtn 6
enter LegoLand
run 4
fits
end

# A new language shows immediately on everything that is open, and is still there after a restart.
start 720x1280 en
until MainPanel/Bottom/ShopBtn 6
open SettingsPanel
open LanguagePanel
run 1
wheel LanguagePanel/Root/List -30
run 1
tap LanguagePanel/Root/List/Content/Row18
text SettingsPanel/Root/List/Music/Name
expect เพลง
text MainPanel/Bottom/ShopBtn/ShopTitleTxt
expect ร้านค้า
restart
until MainPanel/Bottom/ShopBtn 6
text MainPanel/Bottom/ShopBtn/ShopTitleTxt
expect ร้านค้า
open LanguagePanel
run 1
wheel LanguagePanel/Root/List -30
run 1
tap LanguagePanel/Root/List/Content/Row22
text MainPanel/Bottom/ShopBtn/ShopTitleTxt
expect 商店
run 1
wheel LanguagePanel/Root/List 4
run 1
tap LanguagePanel/Root/List/Content/Row14
text MainPanel/Bottom/ShopBtn/ShopTitleTxt
expect Магазин
