#!/usr/bin/env python3
"""Makes the short sounds: effects.py for all of them, effects.py button Evolve for some.

Each function below makes the sound of its name from layers, with the tools of the songs. What has a
pitch uses D, G and A, for these fit the key of every song.
"""
import array
import math
import os
import random
import re
import subprocess
import sys
import tempfile
import wave

import song

RATE = song.RATE
work = tempfile.TemporaryDirectory()
sounds = {}  # name -> (function, level, mono)


def sound(level, mono=False, name=None):
    """The level is its loudness(); that of songs lies around -20."""
    def add(make):
        sounds[name or make.__name__] = (make, level, mono)
        return make
    return add


def new_file():
    return tempfile.mktemp(suffix=".wav", dir=work.name)


def sox(*words):
    subprocess.run(["sox", "-V1", *map(str, words)], check=True)


def tune(instrument, notes, touch=80, room=35, ring=0.6):
    """"0 d5, 0.1 a5+d6!": notes by the second, each held for the ring."""
    text = f"tempo 60\nvoice it {instrument} volume 110 room {room} touch {touch}"
    played = song.Song(text)
    voice = next(iter(played.notes))
    for entry in notes.split(","):
        time, keys = entry.split()
        for key in keys.rstrip("!?").split("+"):
            number = song.DRUMS[instrument] if voice.is_drum else song.note_key(key)
            loudness = 1.25 if "!" in keys else 0.65 if "?" in keys else 1
            played.notes[voice].append(song.Note(float(time), ring, number, loudness))
    file = new_file()
    song.perform(played.midi(1)[0], file)
    return file


def knocks(drum, times, touch=80, room=25):
    return tune(drum, ", ".join(f"{time:.3f} {'x' + mark}" for time, mark in times), touch, room)


def noise(kind, seconds, *effects):
    file = new_file()
    sox("-R", "-n", "-r", RATE, "-c", 2, file, "synth", seconds, kind, "gain", -6, *effects)
    return file


def curve(points, time):
    """The value at a time on the way through (time, value) points."""
    for (t0, v0), (t1, v1) in zip(points, points[1:]):
        if time < t1:
            return v0 + (v1 - v0) * (0.5 - 0.5 * math.cos(math.pi * max(0.0, time - t0) / (t1 - t0)))
    return points[-1][1]


def tone(pitch, level, partials=(1,), breath=0.0):
    """A tone that glides: pitch in Hz and level by (time, value) points, the loudness of each partial."""
    hiss, phase, samples = random.Random(1), 0.0, array.array("h")
    for i in range(int(level[-1][0] * RATE)):
        time = i / RATE
        phase += 2 * math.pi * curve(pitch, time) / RATE
        value = sum(part * math.sin(phase * (n + 1)) for n, part in enumerate(partials)) / sum(partials)
        value = (value + breath * hiss.uniform(-1, 1)) * curve(level, time)
        samples.append(round(value * 16000))
    file = new_file()
    with wave.open(file, "wb") as out:
        out.setparams((1, 2, RATE, 0, "NONE", ""))
        out.writeframes(samples.tobytes())
    return file


def shaped(file, *effects):
    out = new_file()
    sox(file, "-c", 2, out, *effects)
    return out


def loudness(file):
    """Of the loudest twentieth of a second, as ears weigh it, in dB."""
    stats = subprocess.run(["sox", "-V1", file, "-n", "pad", "0.1", "highpass", "38", "treble", "4", "1500", "stats"],
                           check=True, capture_output=True, text=True).stderr
    return float(re.search(r"RMS Pk dB\s+(\S+)", stats)[1])


def mix(*layers):
    """Layers are files, or (file, dB) or (file, dB, start in seconds). At 0 dB all are equally loud."""
    parts = []
    for layer in layers:
        file, level, start = (*layer, 0, 0)[:3] if isinstance(layer, tuple) else (layer, 0, 0)
        parts.append(shaped(file, "gain", f"{level - 24 - loudness(file):.2f}", "pad", start))
    out = new_file()
    sox("-m", *[word for part in parts for word in ("-v", 1, part)], "-b", 32, "-e", "float", out)
    return out


# The house

@sound(-25)
def button():
    return shaped(mix(tune("marimba", "0 a5", 62, 10), (tune("woodblock", "0 x", 34, 5), -17)), "fade", "h", 0, 0.16, 0.1)


@sound(-26)
def getMoney():
    return shaped(mix(tune("celesta", "0 a6, 0.06 d7", 62, 25, 0.3), (tune("marimba", "0 a5, 0.06 d6", 60, 15), -3)),
                  "fade", "h", 0, 0.42, 0.25)


@sound(-18)
def Evolve():
    return shaped(mix(tune("marimba", "0 d5, 0.09 g5, 0.18 a5, 0.27 d6!", 92, 60),
                      (tune("vibraphone", "0.27 d5+a5+d6", 70, 80, 1.2), -3),
                      (tune("celesta", "0.36 a6?, 0.43 d7?, 0.50 g7?, 0.57 a7?", 66, 90), -6)), "fade", "h", 0, 1.7, 0.9)


@sound(-25)
def marrowby_window_open():
    air = noise("pinknoise", 0.22, "highpass", 500, "lowpass", 3500, "fade", "h", 0.1, 0.22, 0.12)
    return shaped(mix((air, -14), tune("marimba", "0.02 d5, 0.09 a5", 66, 35)), "fade", "h", 0, 0.45, 0.25)


@sound(-23)
def marrowby_coins_collect():
    coins = "0 a6, 0.05 d7, 0.11 g6, 0.16 d7, 0.22 a6, 0.28 g7?, 0.35 d7, 0.43 a7?"
    return shaped(mix(tune("celesta", coins, 68, 40, 0.3), (tune("marimba", coins.replace("7", "6").replace("a6", "a5"), 62, 30), -4),
                      (tune("mutetriangle", "0 x?, 0.11 x?, 0.22 x?, 0.35 x?", 40, 30), -10)), "fade", "h", 0, 0.95, 0.5)


@sound(-24)
def marrowby_tap_boat():
    plop = tone([(0, 260), (0.05, 200), (0.14, 520)], [(0, 0), (0.01, 1), (0.14, 0)])
    return shaped(mix((tune("lowblock", "0 x, 0.1 x?", 70, 30), -7), (plop, -8, 0.09), (tune("marimba", "0 d4", 70, 40), -3)),
                  "fade", "h", 0, 0.5, 0.3)


@sound(-24)
def upgrade():
    return shaped(mix(tune("marimba", "0 g5, 0.05 d6", 78, 25), (tune("woodblock", "0 x", 40, 10), -15)), "fade", "h", 0, 0.32, 0.2)


@sound(-21)
def unlock():
    latch = knocks("claves", [(0, "?"), (0.09, "")], 56)
    return shaped(mix((latch, -8), tune("marimba", "0.18 d5+a5, 0.32 g5+d6!", 88, 55),
                      (tune("celesta", "0.4 a6?, 0.47 d7?", 64, 80), -6)), "fade", "h", 0, 1.2, 0.7)


@sound(-20)
def chest():
    lid = tone([(0, 150), (0.3, 230)], [(0, 0), (0.05, 0.6), (0.3, 0)], (1, 0.5, 0.4, 0.2), 0.1)
    return shaped(mix((lid, -16), (knocks("lowblock", [(0, "")], 60), -14),
                      (tune("harp", "0.25 d5, 0.31 g5, 0.37 a5, 0.43 d6, 0.49 g6, 0.55 a6", 84, 70, 1.0), 0),
                      (tune("celesta", "0.61 d7, 0.7 a6?, 0.78 d7?", 66, 90), -5)), "fade", "h", 0, 1.8, 0.9)


# The harbour

@sound(-30, mono=True)
def Seawave():
    swell = noise("brownnoise", 4.6, "lowpass", 500, "fade", "h", 1.7, 4.6, 2.8)
    foam = noise("pinknoise", 3.4, "highpass", 700, "lowpass", 4200, "fade", "h", 1.1, 3.4, 2.2)
    return mix((swell, 2), (foam, -9, 1.0))


def gull(cries, high):
    """Each cry jumps up and sinks; (start, length, how high)."""
    layers = []
    for start, length, lift in cries:
        top = high * lift
        layers.append((tone([(0, top * 0.72), (length * 0.22, top), (length * 0.6, top * 0.9), (length, top * 0.62)],
                            [(0, 0), (length * 0.15, 1), (length * 0.55, 0.7), (length, 0)], (1, 0.8, 0.5, 0.2), 0.05), 0, start))
    return shaped(mix(*layers), "highpass", 500, "lowpass", 3000, "gain", -8, "pad", 0, 0.7,
                  "reverb", 35, 60, 70, "fade", "h", 0, -0, 0.5)


@sound(-26, mono=True)
def gull1():
    return gull([(0, 0.45, 1), (0.55, 0.32, 1.06), (0.95, 0.28, 1.04), (1.3, 0.26, 1)], 1050)


@sound(-26, mono=True)
def gull2():
    return gull([(0, 0.6, 1), (0.75, 0.5, 0.94)], 920)


@sound(-27, mono=True)
def gull3():
    return gull([(i * 0.21, 0.17, 1 + 0.03 * (i % 3)) for i in range(6)], 1150)


@sound(-22)
def order_car_come():
    motor = tone([(0, 62), (1.2, 46)], [(0, 0), (0.3, 0.8), (0.9, 0.6), (1.5, 0)], (1, 0.9, 0.6, 0.5, 0.3), 0.05)
    brake = noise("pinknoise", 0.35, "highpass", 1500, "lowpass", 5000, "fade", "h", 0.03, 0.35, 0.3)
    return shaped(mix((motor, -10), (brake, -24, 1.15), (tune("clarinet", "0.35 d4+a4", 74, 30, 0.1), -2),
                      (tune("clarinet", "0.55 d4+a4", 78, 30, 0.22), -2)), "lowpass", 4500, "fade", "h", 0, 1.7, 0.4)


@sound(-21)
def order_ship_come():
    horn = mix(tune("tuba", "0.05 d2+a2", 74, 70, 0.5), (tune("horn", "0.05 d3", 70, 80, 0.5), -4),
               (tune("tuba", "0.85 d2+a2", 82, 70, 1.3), 1), (tune("horn", "0.85 d3", 76, 80, 1.3), -3))
    wash = noise("pinknoise", 2.8, "highpass", 300, "lowpass", 2500, "fade", "h", 1.0, 2.8, 1.7)
    return shaped(mix(horn, (wash, -26)), "lowpass", 2500, "fade", "h", 0.03, 3.1, 0.8)


# The events

@sound(-25)
def click_dice():
    hand = random.Random(4)
    rattle = [(0.045 * i + hand.uniform(0, 0.02), hand.choice(["", "?"])) for i in range(9)]
    return shaped(mix(knocks("claves", rattle[::2], 50, 8), (knocks("woodblock", rattle[1::2], 60, 8), 0)),
                  "lowpass", 5000, "fade", "h", 0, 0.5, 0.12)


@sound(-24)
def dice_down():
    falls = [(0, "!"), (0.17, ""), (0.29, ""), (0.37, "?"), (0.43, "?"), (0.47, "?")]
    return shaped(mix(knocks("woodblock", falls, 74), (knocks("lowblock", [(0.03, "!"), (0.21, ""), (0.33, "?")], 70), -2),
                      (tune("marimba", "0 d4, 0.17 d4?", 70, 20), -5)), "lowpass", 5500, "fade", "h", 0, 0.75, 0.25)


@sound(-25)
def monopoly_bubble():
    rise = tone([(0, 290), (0.12, 880)], [(0, 0), (0.02, 1), (0.09, 0.9), (0.12, 0)], (1, 0.15))
    return shaped(mix(rise, (tune("marimba", "0.11 a5", 66, 30), 2)), "fade", "h", 0, 0.38, 0.2)


@sound(-27)
def submarine_move():
    blub = tone([(0, 190), (0.1, 330), (0.16, 300)], [(0, 0), (0.02, 1), (0.1, 0.5), (0.16, 0)], (1, 0.2))
    return shaped(mix(blub, (tune("marimba", "0 d4", 62, 15), 0)), "lowpass", 2500, "fade", "h", 0, 0.24, 0.12)


@sound(-23)
def car_christmas_bells():
    trot = [(0.19 * i, "" if i % 2 == 0 else "?") for i in range(12)]
    return shaped(mix(knocks("sleighbells", trot, 84, 50),
                      (tune("celesta", "0 d6+a6, 0.38 g6, 0.76 a6, 1.14 d7, 1.52 a6?, 1.9 d6+d7?", 66, 70), -5)),
                  "lowpass", 9000, "fade", "h", 0, 2.9, 1.3)


@sound(-20, name="Events/LegoLand/GachaReward")
def gacha_reward():
    return shaped(mix(tune("marimba", "0 d5+a5, 0.13 d5+a5, 0.26 g5+d6, 0.5 a5+d6!", 90, 60),
                      (tune("horn", "0.5 d4+a4+d5", 66, 70, 0.9), -8),
                      (tune("celesta", "0.62 a6, 0.7 d7, 0.78 a7?", 68, 90), -5)), "fade", "h", 0, 2.0, 1.0)


@sound(-20, name="Events/LegoLand/Shoot")
def shoot():
    thump = tone([(0, 130), (0.12, 62), (0.4, 44)], [(0, 0), (0.006, 1), (0.4, 0)], (1, 0.3))
    puff = noise("pinknoise", 0.4, "lowpass", 1800, "fade", "h", 0.005, 0.4, 0.38)
    flight = tone([(0, 900), (0.45, 480)], [(0, 0), (0.1, 0.7), (0.45, 0)], (1, 0.1))
    return shaped(mix(thump, (puff, -9), (flight, -20, 0.12)), "fade", "h", 0, 0.75, 0.3)


@sound(-24, name="Events/LegoLand/DrawCard")
def draw_card():
    flick = noise("pinknoise", 0.16, "highpass", 900, "lowpass", 5500, "fade", "h", 0.1, 0.16, 0.05)
    return shaped(mix((flick, -10), (tune("marimba", "0.15 a5, 0.22 d6", 74, 45), 0),
                      (tune("celesta", "0.3 a6?", 60, 70), -6)), "fade", "h", 0, 0.8, 0.5)


@sound(-22, name="Events/LegoLand/GachaMachine")
def gacha_machine():
    crank = [(0.09 * i, "?" if i % 3 else "") for i in range(11)]
    tumble = [(1.05, "!"), (1.2, ""), (1.32, ""), (1.41, "?"), (1.48, "?")]
    return shaped(mix((knocks("claves", crank, 48, 12), -6), (knocks("lowblock", tumble, 74), 0),
                      (tune("marimba", "1.65 d5, 1.75 a5, 1.85 d6", 82, 55), 0)), "lowpass", 6000, "fade", "h", 0, 2.4, 0.6)


@sound(-20, name="Events/LegoLand/BossHit")
def boss_hit():
    spring = tone([(0, 180), (0.08, 330), (0.16, 210), (0.24, 290), (0.34, 215), (0.45, 250)],
                  [(0, 0), (0.01, 1), (0.45, 0)], (1, 0.35, 0.15))
    return shaped(mix((tune("lowtom", "0 x!", 92, 30), 2), (spring, -8), (tune("marimba", "0 d3+a3", 90, 30), 0)), "fade", "h", 0, 0.7, 0.35)


@sound(-21, name="Events/LegoLand/BossBorn")
def boss_born():
    roll = [(0.07 * i, "?" if i < 8 else "") for i in range(13)]
    return shaped(mix((knocks("lowtom", roll, 66, 50), -2), (tune("bassoon", "0.1 d2, 0.4 g2, 0.65 a2", 84, 50, 0.22), -2),
                      (tune("tuba", "0.92 d2+d3", 84, 70, 0.7), 0), (tune("marimba", "0.92 d3+a3+d4!", 92, 60), 0)), "fade", "h", 0, 2.0, 0.8)


@sound(-24, name="Events/LegoLand/Turntable")
def turntable():
    """The wheel turns ten times in three seconds, slow at first and at last; it ticks as it does."""
    ticks = 30
    def when(turned):
        return 3 * ((turned / 4) ** (1 / 3) if turned < 0.5 else 1 - ((1 - turned) / 4) ** (1 / 3))
    marks = [(0, "")] + [(when((i + 0.5) / ticks), "?" if abs(i - ticks / 2) < 9 else "") for i in range(ticks)]
    return shaped(mix(knocks("claves", marks, 52, 12), (tune("marimba", "3.05 a5+d6", 80, 60), 3)), "lowpass", 5500, "fade", "h", 0, 3.9, 0.7)


def write(name):
    make, level, mono = sounds[name]
    made = make()
    gain = level - loudness(made)
    path = os.path.join(os.path.dirname(os.path.abspath(__file__)), name + ".ogg")
    os.makedirs(os.path.dirname(path), exist_ok=True)
    sox("-D", made, "-c", 1 if mono else 2, "-C", 3, path, "highpass", 35, "gain", f"{gain:.2f}")


if __name__ == "__main__":
    unknown = [name for name in sys.argv[1:] if name not in sounds]
    if unknown:
        sys.exit(f"no such sound: {', '.join(unknown)}; there are {', '.join(sounds)}")
    for each in sys.argv[1:] or sounds:
        write(each)
