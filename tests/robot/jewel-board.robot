# New players who only tap at random still leave the jewel board within two minutes, with 16 different seeds.
repeat 16
start 720x1280 en {} new
until TutorialPanel 10
hand
work 40
until LoginActivityPanel 20
run 1
key back
until TutorialPanel 10
half 15
stray {} MergeGemsPanel 120
clean
end
