# A player returns the next day: coins for the absence, the gift of the day, and an offer.
start 720x1280 en 3 new
patient 2
taught
run 8
tap OfflinePanel/Bottom/Continue
run 1
tap LoginActivityPanel/Center/CloseBtn
run 1
pause
clock +90000
kill
until OfflinePanel/Bottom/Continue 10
run 1
# Back doesn't close the panel that pays for the absence, so the coins aren't lost.
key back
run 1
# The gift of the day appears immediately after the video.
tap OfflinePanel/Bottom/Top/Bg/Bottom/ButtonSet/AdPassBtn
until VideoPanel 2
run 11
until LoginActivityPanel/Center/ClaimBtn 3
run 1
tap LoginActivityPanel/Center/ClaimBtn
until GetPropsPanel 3
run 1
tap GetPropsPanel/Center/Btn
until RecommendedPanel 3
run 1
tap RecommendedPanel/Root/CloseBtn
run 2
tap MainPanel/Center/LeftMenuLygp/Daily
run 1
tap LoginActivityPanel/Center/CloseBtn
run 1
kill
until MainPanel/Bottom/ShopBtn 10
run 2
tap RecommendedPanel/Root/CloseBtn
run 2
tap MainPanel/Bottom/ShopBtn
until ShopPanel 2
