# In a view of the whole starter harbour, nothing changes suddenly from one frame to the next. Nobody walks through anything in the first two chapters.
# When the whole view moves suddenly, `watch` reports it.
start 720x1280 en 7
until MainPanel/Bottom/ShopBtn 6
look 0 0 60
watch
run 5
seen
expect sudden changes: none
meets 5
expect nobody
watch
run 0.2
look 20 -24 60
run 0.2
seen
expect the whole picture jumps
chapter 2
meets 120
expect nobody
