# New players who do only what they are shown get to their third star.
repeat 2 16
start 720x1280 en {} new
until TutorialPanel 10
frames 100
obey 1 3
end
