# Languages that have no robot script of their own, on a short and a long phone. Every screen is checked, but no pictures are saved.
repeat da es fr it nl pt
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
