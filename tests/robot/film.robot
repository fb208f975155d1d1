# `film` records each frame that the window shows. A harbour in which nothing is tapped has no flashes. A short look at another place is a
# flash.
start 720x1280 en 3
until MainPanel/Bottom/ShopBtn 6
look 0 0 60
film
run 0.5
cut
expect flashes: none
film
run 0.2
look 20 -24 30
run 0.05
look 0 0 60
run 0.2
cut
expect flashes: 1
large 10 14 2
# `watch` continues when `cut` ends a film. A second `film` replaces the first, so each frame is recorded once. `film` keeps the frame
# length that `frames` has set.
watch
film
film
run 0.1
cut
expect film: 6 frames
frames 100
run 0.4
film
seen
expect watch: 10 frames
run 0.2
cut
expect film: 2 frames
# `repeat 0` skips its lines.
repeat 0
expect this
end
