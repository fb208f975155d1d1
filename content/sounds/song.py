#!/usr/bin/env python3
"""Plays the notes of a .song file into the .ogg beside it: song.py BGM0.song ...

The notes become MIDI, FluidSynth plays them, sox sets the tone and the loudness. A song is played
twice and its second time is kept, so that the last notes ring on into the first ones and the loop has
no seam. docs/sounds.md explains how songs are written.
"""
import array
import itertools
import os
import random
import re
import subprocess
import sys
import tempfile
import wave
from typing import NamedTuple

SOUND_FONT = os.environ.get("SOUND_FONT", "/usr/share/sounds/sf2/FluidR3_GM.sf2")
LOUDNESS = -25.0  # of every song, in LUFS
TICKS = 480       # a quarter note
RATE = 44100
LOW = 36          # the lowest root of a bass: small speakers have nothing below
BLEND = 1764      # samples in which the end of a loop becomes its beginning

INSTRUMENTS = {   # General MIDI programs
    "piano": 0, "celesta": 8, "glockenspiel": 9, "musicbox": 10, "vibraphone": 11, "marimba": 12, "xylophone": 13,
    "bells": 14, "accordion": 21, "harmonica": 22, "nylon": 24, "steelguitar": 25, "bass": 32, "fretless": 35,
    "pizzicato": 45, "harp": 46, "strings": 48, "slowstrings": 49, "choir": 52, "trumpet": 56, "tuba": 58,
    "horn": 60, "oboe": 68, "bassoon": 70, "clarinet": 71, "flute": 73, "whistle": 78, "ocarina": 79, "pad": 89,
    "kalimba": 108, "steeldrum": 114,
}
DRUMS = {
    "kick": 36, "stick": 37, "snare": 38, "clap": 39, "hat": 42, "openhat": 46, "tom": 45, "lowtom": 41, "ride": 51,
    "tambourine": 54, "cowbell": 56, "bongo": 60, "lowbongo": 61, "muteconga": 62, "conga": 63, "lowconga": 64,
    "cabasa": 69, "maracas": 70, "guiro": 73, "claves": 75, "woodblock": 76, "lowblock": 77, "mutetriangle": 80,
    "triangle": 81, "shaker": 82, "sleighbells": 83,
}
# Tuning of the plucked instruments: chords are fingered on them as a player would.
STRINGS = {"ukulele": (67, 60, 64, 69), "guitar": (45, 50, 55, 59, 64)}
PLAYED_ON = {"ukulele": "nylon", "guitar": "nylon"}

SCALE = {"c": 0, "d": 2, "e": 4, "f": 5, "g": 7, "a": 9, "b": 11}
CHORDS = {
    "": (0, 4, 7), "m": (0, 3, 7), "7": (0, 4, 7, 10), "maj7": (0, 4, 7, 11), "m7": (0, 3, 7, 10), "6": (0, 4, 7, 9),
    "m6": (0, 3, 7, 9), "9": (0, 4, 10, 14), "add9": (0, 4, 7, 14), "sus4": (0, 5, 7), "sus2": (0, 2, 7),
    "7sus4": (0, 5, 7, 10), "dim": (0, 3, 6), "dim7": (0, 3, 6, 9), "m7b5": (0, 3, 6, 10), "maj9": (0, 4, 11, 14),
    "m9": (0, 3, 10, 14),
}


class SongError(Exception):
    pass


class Note(NamedTuple):
    start: float     # beats from the beginning of the song
    length: float
    key: int
    loudness: float  # 1: the voice's own


class Chord(NamedTuple):
    start: float
    length: float
    root: int
    low: int         # what the bass plays: not the root in "C/E"
    tones: tuple


def note_key(name):
    """"c5" -> 72, "f#4" -> 66."""
    match = re.fullmatch(r"([a-g])([#b]?)(\d)", name)
    if not match:
        raise SongError(f"no note: {name}")
    return SCALE[match[1]] + {"": 0, "#": 1, "b": -1}[match[2]] + 12 * (int(match[3]) + 1)


def read_chord(name, start, length):
    match = re.fullmatch(r"([A-G][#b]?)([^/]*)(?:/([A-G][#b]?))?", name)
    if not match or match[2] not in CHORDS:
        raise SongError(f"no chord: {name}")
    root = note_key(match[1].lower() + "0") % 12
    low = note_key(match[3].lower() + "0") % 12 if match[3] else root
    return Chord(start, length, root, low, tuple((root + step) % 12 for step in CHORDS[match[2]]))


def fingering(chord, strings):
    """The easiest grip that sounds every tone of the chord, lowest string first."""
    def effort(frets):
        sounding = {(string + fret) % 12 for string, fret in zip(strings, frets)}
        strange = len(sounding - set(chord.tones))
        missing = len(set(chord.tones) - sounding)
        wrong_bass = len(strings) > 4 and (strings[0] + frets[0]) % 12 not in (chord.low, (chord.root + 7) % 12)
        return 99 * strange + 6 * missing + 3 * wrong_bass + max(frets) + sum(frets) / 4
    frets = min(itertools.product(range(5), repeat=len(strings)), key=effort)
    return [string + fret for string, fret in zip(strings, frets)]


def close_voicing(chord, before, centre):
    """The chord near the centre, each tone moving as little as possible from the chord before."""
    tones = chord.tones if len(chord.tones) < 4 else chord.tones[1:]  # the bass has the root
    near = [[key for key in range(centre - 9, centre + 10) if key % 12 == tone] for tone in tones]
    return sorted(min(itertools.product(*near), key=lambda keys: (
        sum(min(abs(key - old) for old in before or [centre]) for key in keys)
        + abs(sum(keys) / len(keys) - centre) + (9 if max(keys) - min(keys) > 14 else 0))))


class Voice:
    """One instrument, and how it turns a line of text and the chords into notes."""

    def __init__(self, words):
        self.name, self.instrument = words[0], words[1]
        settings = dict(zip(words[2::2], map(int, words[3::2])))
        self.volume = settings.pop("volume", 90)    # 0 to 127
        self.pan = settings.pop("pan", 0)           # -60 left to 60 right
        self.room = settings.pop("room", 40)        # 0 to 127
        self.touch = settings.pop("touch", 80)      # how hard it is played, 0 to 127
        self.centre = settings.pop("centre", 64)    # of chords
        self.shift = 12 * settings.pop("octave", 0)  # of written notes
        if settings:
            raise SongError(f"no setting: {' '.join(settings)}")
        self.is_drum = self.instrument in DRUMS
        self.program = 0 if self.is_drum else INSTRUMENTS.get(PLAYED_ON.get(self.instrument, self.instrument))
        if self.program is None:
            raise SongError(f"no instrument: {self.instrument}")

    def notes(self, text, chords, start, bars, beats):
        how, _, rest = text.partition(" ")
        if self.is_drum:
            return list(self.drum(text, start, bars, beats))
        if how in ("strum", "pick", "bass", "hold"):
            return list(getattr(self, how)(rest, [chord for chord in chords if start <= chord.start < start + bars * beats],
                                           start, bars, beats))
        return [note._replace(key=note.key + self.shift) for note in self.melody(text, start, bars, beats)]

    @staticmethod
    def strokes(text, start, bars, beats):
        """Place, sign and length up to the next sign. Each bar has its pattern; they repeat."""
        patterns = [bar.replace(" ", "") for bar in text.split("|")]
        signs = [(start + bar * beats + place * beats / len(pattern), sign)
                 for bar in range(bars) for pattern in [patterns[bar % len(patterns)]]
                 for place, sign in enumerate(pattern) if sign != "."]
        ends = [place for place, _ in signs[1:]] + [start + bars * beats]
        return [(place, sign, end - place) for (place, sign), end in zip(signs, ends)]

    def drum(self, text, start, bars, beats):
        for place, sign, _ in self.strokes(text, start, bars, beats):
            yield Note(place, 0.2, DRUMS[self.instrument], {"X": 1.25, "x": 1, "o": 0.65}[sign])

    def grips(self, chords):
        before = None
        for chord in chords:
            strings = STRINGS.get(self.instrument)
            before = fingering(chord, strings) if strings else close_voicing(chord, before, self.centre)
            yield chord, before

    def at_each_stroke(self, text, chords, start, bars, beats):
        grips = list(self.grips(chords))
        for place, sign, length in self.strokes(text, start, bars, beats):
            chord, keys = next(grip for grip in reversed(grips) if grip[0].start <= place + 0.01)
            left = chord.start + chord.length - place  # no string rings into the next chord
            yield place, sign, min(length, left), left, keys

    def strum(self, *song):
        """D d down, U u up, loud and soft; x a damped stroke."""
        for place, sign, length, _, keys in self.at_each_stroke(*song):
            order = keys if sign in "Ddx" else keys[:0:-1]
            for count, key in enumerate(order):
                late = count * 0.022
                yield Note(place + late, 0.08 if sign == "x" else length - late, key,
                           {"D": 1, "U": 0.85, "d": 0.75, "u": 0.65, "x": 0.6}[sign] - 0.03 * count)

    def pick(self, *song):
        """1 to 5 a string, or a tone of the chord, from below; a all of them."""
        for place, sign, length, left, keys in self.at_each_stroke(*song):
            rings = max(length, min(2.0, left))
            for key in keys if sign == "a" else [keys[min(int(sign), len(keys)) - 1]]:
                yield Note(place, length if sign == "a" else rings, key, 0.9 if sign == "a" else 1)

    def hold(self, _, chords, *song):
        for chord, keys in self.grips(chords):
            for key in keys:
                yield Note(chord.start, chord.length * 0.98, key, 1)

    def bass(self, text, chords, *song):
        """1 root, 3, 5 above, l the 5 below, 8 octave, n next to the coming root, - silence."""
        for place, sign, length in self.strokes(text, *song):
            chord = next(chord for chord in reversed(chords) if chord.start <= place + 0.01)
            coming = next((c for c in chords if c.start >= place + 0.01), chords[0])
            root = LOW + (chord.low - LOW) % 12
            third = (chord.tones[1] - chord.low) % 12 or 12
            fifth = 7 if (chord.low + 7) % 12 in chord.tones else third
            target = min((LOW + (coming.low - LOW) % 12 + step for step in (-12, 0, 12)), key=lambda key: abs(key - root))
            key = {"1": root, "3": root + third, "5": root + fifth, "l": root + fifth - 12, "8": root + 12,
                   "n": target - 1 if target > root else target + 2 if (target + 2) % 12 in chord.tones else target + 1}.get(sign)
            if key is not None:
                yield Note(place, length * 0.92, key, 1 if place % 1 == 0 else 0.88)

    @staticmethod
    def melody(text, start, bars, beats):
        """Notes such as c5, c5:3 (three eighths), c5+e5, c5! loud, c5? soft, c5~ rolled, - silence."""
        lines = [bar.split() for bar in text.split("|")]
        if len(lines) != bars:
            raise SongError(f"{len(lines)} bars, the chords have {bars}")
        for bar, words in enumerate(lines):
            place = start + bar * beats
            for word in words:
                match = re.fullmatch(r"([a-g#b\d+]+|-)([!?~]*)(?::([\d.]+))?", word)
                if not match:
                    raise SongError(f"no note: {word}")
                length = float(match[3] or 1) / 2
                loudness = 1.2 if "!" in match[2] else 0.7 if "?" in match[2] else 1
                for name in match[1].split("+") if match[1] != "-" else []:
                    if "~" in match[2]:
                        strikes = max(2, round(length * 6))
                        for strike in range(strikes):
                            yield Note(place + strike * length / strikes, length / strikes, note_key(name),
                                       loudness * (0.85 if strike == 0 else 0.5 + 0.1 * (strike % 2)))
                    else:
                        yield Note(place, length * 0.95, note_key(name), loudness)
                place += length
            if abs(place - start - (bar + 1) * beats) > 0.001:
                raise SongError(f"bar {bar + 1} has {(place - start - bar * beats) * 2:g} eighths: {' '.join(words)}")


class Song:
    def __init__(self, text):
        self.tempo, self.beats, self.pulse, self.swing = 100.0, 4, 1.0, 0.0  # pulse: beats between accents
        voices, parts, order = {}, {}, []
        lines, written = {}, set()  # of the part that is being read
        for number, line in enumerate(text.splitlines(), 1):
            words = re.sub(r"(^|\s)#\s.*", "", line).split()
            if not words:
                continue
            try:
                if words[0] in ("tempo", "beats", "pulse", "swing"):
                    setattr(self, words[0], type(getattr(self, words[0]))(words[1]))
                elif words[0] == "voice":
                    voices[words[1]] = Voice(words[1:])
                elif words[0] == "part":  # "part B like A" has the lines of A that it does not write itself
                    lines = parts[words[1]] = dict(parts[words[3]]) if "like" in words else {}
                    written = set()
                elif words[0] == "play":
                    order += words[1:]
                elif words[0] == "chords" or words[0] in voices:
                    bars = " ".join(words[1:]).strip("| ")
                    lines[words[0]] = lines[words[0]] + " | " + bars if words[0] in written else bars
                    written.add(words[0])
                else:
                    raise SongError(f"unknown word: {words[0]}")
            except (SongError, LookupError, ValueError) as error:
                raise SongError(f"line {number}: {error}") from error

        self.notes = {voice: [] for voice in voices.values()}
        self.length, chords, spans = 0.0, [], []
        for name in order:
            lines = parts.get(name, {})
            if "chords" not in lines:
                raise SongError(f"part {name} has no chords")
            bars = lines["chords"].split("|")
            for bar, words in enumerate(map(str.split, bars)):
                step = self.beats / len(words)
                for place, word in enumerate(words):
                    if word == ".":
                        chords[-1] = chords[-1]._replace(length=chords[-1].length + step)
                    else:
                        chords.append(read_chord(word, self.length + bar * self.beats + place * step, step))
            spans.append((name, lines, self.length, len(bars)))
            self.length += len(bars) * self.beats
        for name, lines, start, bars in spans:
            for voice, notes in self.notes.items():
                if voice.name in lines and lines[voice.name] != "-":
                    try:
                        notes += voice.notes(lines[voice.name], chords, start, bars, self.beats)
                    except SongError as error:
                        raise SongError(f"part {name}, {voice.name}: {error}") from error

    def swung(self, place):
        beat, within = divmod(place, 1)
        middle = 0.5 + self.swing
        return beat + (within * 2 * middle if within < 0.5 else middle + (within - 0.5) * 2 * (1 - middle))

    def midi(self, times):
        """A MIDI file that plays the song so many times; also the samples of one time."""
        # One time lasts whole buffers of the synthesizer, or the second would sound a little different.
        micros = round(60e6 / self.tempo)
        micros = min(range(micros - 200, micros + 200), key=lambda m: abs((self.length * m * RATE / 1e6 + 32) % 64 - 32))
        tracks = [[(0, b"\xff\x51\x03" + micros.to_bytes(3, "big"))]]
        channels = iter(channel for channel in range(16) if channel != 9)
        for voice, notes in self.notes.items():
            channel = 9 if voice.is_drum else next(channels)
            events = [] if voice.is_drum else [(0, bytes([0xC0 | channel, voice.program]))]
            # Drums share a channel: their volume is in the strokes.
            for control, value in () if voice.is_drum else ((7, voice.volume), (10, 64 + voice.pan), (91, voice.room), (93, 0)):
                events.append((0, bytes([0xB0 | channel, control, value])))
            for time in range(times):
                hand = random.Random(voice.name)  # the same small unevenness each time
                for note in notes:
                    strong = 1.06 if note.start % self.beats == 0 else 1 if note.start % self.pulse == 0 else 0.93
                    loudness = voice.touch * (voice.volume / 100 if voice.is_drum else 1)
                    velocity = loudness * note.loudness * strong * hand.uniform(0.94, 1.06)
                    late = hand.uniform(0, 0.012)
                    start = self.swung(note.start) + time * self.length + late
                    end = max(start + 0.03, self.swung(note.start + note.length) + time * self.length)
                    events.append((round(start * TICKS), bytes([0x90 | channel, note.key, max(1, min(127, round(velocity)))])))
                    events.append((round(end * TICKS), bytes([0x80 | channel, note.key, 0])))
            tracks.append(events)
        data = b"MThd" + (6).to_bytes(4, "big") + (1).to_bytes(2, "big") + len(tracks).to_bytes(2, "big") + TICKS.to_bytes(2, "big")
        for events in tracks:
            body, before = b"", 0
            for tick, event in sorted(events, key=lambda event: (event[0], event[1][0] & 0xF0)):  # ends before starts
                body += variable_length(tick - before) + event
                before = tick
            body += b"\x00\xff\x2f\x00"
            data += b"MTrk" + len(body).to_bytes(4, "big") + body
        return data, round(self.length * micros * RATE / 1e6)


def variable_length(value):
    data = bytes([value & 0x7F])
    while value := value >> 7:
        data = bytes([0x80 | value & 0x7F]) + data
    return data


def loudness(path):
    """In LUFS, without the gates: these songs have no silence."""
    stats = subprocess.run(["sox", path, "-n", "highpass", "38", "treble", "4", "1500", "stats"],
                           check=True, capture_output=True, text=True).stderr
    return float(re.search(r"RMS lev dB\s+(\S+)", stats)[1]) + 2.3


def perform(midi, path):
    """FluidSynth plays it into a sound file."""
    with tempfile.NamedTemporaryFile(suffix=".mid") as file:
        file.write(midi)
        file.flush()
        subprocess.run(["fluidsynth", "-ni", "-q", "-r", str(RATE), "-g", "0.5", "-o", "synth.reverb.room-size=0.55",
                        "-o", "synth.reverb.damp=0.4", "-o", "synth.reverb.width=0.8", "-o", "synth.reverb.level=0.6",
                        "-o", "synth.polyphony=512", "-O", "float", "-F", path, SOUND_FONT, file.name],
                       check=True, stdout=subprocess.DEVNULL)


def make_loop(song, path):
    with tempfile.TemporaryDirectory() as folder:
        played, toned, loop = (os.path.join(folder, name) for name in ("played.wav", "toned.wav", "loop.wav"))
        midi, length = song.midi(2)
        perform(midi, played)
        subprocess.run(["sox", "-V1", played, toned, "highpass", "45"], check=True)
        gain = LOUDNESS - loudness(toned)
        subprocess.run(["sox", "-V1", "-D", played, "-b", "16", toned, "highpass", "45", "gain", f"{gain:.2f}"], check=True)
        with wave.open(toned) as file:
            samples = array.array("h", file.readframes(file.getnframes()))
        kept = samples[2 * length:4 * length]
        for i in range(2 * BLEND):
            share = i / (2 * BLEND)
            kept[i - 2 * BLEND] = round(kept[i - 2 * BLEND] * (1 - share) + samples[2 * length - 2 * BLEND + i] * share)
        with wave.open(loop, "wb") as file:
            file.setparams((2, 2, RATE, 0, "NONE", ""))
            file.writeframes(kept.tobytes())
        subprocess.run(["sox", "-D", loop, "-C", "2", path], check=True)


def main():
    for path in sys.argv[1:]:
        try:
            with open(path, encoding="utf-8") as file:
                make_loop(Song(file.read()), os.path.splitext(path)[0] + ".ogg")
        except SongError as error:
            sys.exit(f"{path}: {error}")


if __name__ == "__main__":
    main()
