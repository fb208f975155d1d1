# Somebody who taps one position again and again, in an ordinary rhythm, pays no gems or coupons for something that has just appeared there:
# in the harbour, in each other world and in the sailing adventure.
repeat Normal NetFish LegoLand Aquarium Christmas
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 8
store {"outcome": "cancel"}
chapter 2
taught
enter {}
rhythm 13 35
clean
end
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 8
store {"outcome": "cancel"}
chapter 2
taught
enter Town
rhythm 4 35
enter Normal
rhythm 11 35 sail 300
clean
