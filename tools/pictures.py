#!/usr/bin/env python3
"""Draws the pictures that the game's tables name and nobody has made yet.

pictures.py               draws those that are missing, and never changes an existing picture
pictures.py --all FOLDER  draws everything that it can into FOLDER, to look at

The path says what to draw: heroes/100701_card is skin 100701. Heroes are put together from the parts in
content/pictures/, as their files say; skills, runes and medals show signs, units their bodies. Layouts add frames,
counts and locks. Needs librsvg2-bin, and for units the program that "tools/build figures" builds. The pictures are kept
with the sources, so the build doesn't need it.
"""
import json
import math
import re
import shutil
import subprocess
import sys
from functools import cache
from pathlib import Path
from tempfile import TemporaryDirectory

ROOT = Path(__file__).resolve().parent.parent
sys.path.insert(0, str(ROOT / "tools/content"))

import checks
import heroes as content
import made
from fields import read
from picture_descriptions import DARK, WHITE, lines, mix, paints, paints_of_hero, shapes, signs

ASSETS = "Assets/EditorResources/"


def mirrored(path):
    """The same path on the other side of a field that is 128 wide."""
    words, at = [], 0
    for word in path.split():
        if word.isalpha():
            at = 0
        else:
            word, at = word if at % 2 else f"{128 - float(word):g}", at + 1
        words.append(word)
    return " ".join(words)


class Picture:
    GET_TOOL = "install librsvg2-bin"

    @staticmethod
    def tool():
        return shutil.which("rsvg-convert")

    def __init__(self, box):
        self.box, self.paints, self.shapes = box, {}, []

    def paint(self, top, bottom=None):
        """A paint for a shape, from its top to its bottom. A color is #rrggbb or #rrggbbaa."""
        if top == (bottom or top):
            return top
        name = self.paints.setdefault((top, bottom), f"p{len(self.paints)}")
        return f"url(#{name})"

    def draw(self, path, top, bottom=None, width=0, where=""):
        look = f'fill="{self.paint(top, bottom)}" fill-rule="evenodd"'
        if width:
            look = f'fill="none" stroke="{top}" stroke-width="{width}" stroke-linecap="round" stroke-linejoin="round"'
        self.shapes.append(f'<path d="{path}" {look} transform="{where}"/>')

    def glow(self, x, y, wide, high, color, path=None):
        """Light that fades from a point outwards, within a shape if there is one."""
        name, light, strength = f"g{len(self.shapes)}", color[:7], int(color[7:], 16) / 255
        stops = "".join(f'<stop offset="{at}" stop-color="{light}" stop-opacity="{strength * part:.2f}"/>'
                        for at, part in ((0, 1), (0.4, 0.36), (1, 0)))
        self.shapes.append(f'<radialGradient id="{name}" gradientUnits="userSpaceOnUse" cx="0" cy="0" r="1" '
                           f'gradientTransform="translate({x} {y}) scale({wide} {high})">{stops}</radialGradient>')
        self.draw(path or f"M {x - wide} {y - high} h {2 * wide} v {2 * high} h {-2 * wide} Z", f"url(#{name})")

    def put(self, lines_, colors, far=None):
        """Draws the lines of a part. If `far` is set, it takes on some of that color."""
        for paint, path in lines_:
            name, _, width = paint.partition("/")
            both = name.endswith("*")
            top, bottom = (mix(c[:7], far, 0.25) + c[7:] if far else c for c in colors[name.rstrip("*")])
            for side in (path, mirrored(path)) if both else (path,):
                self.draw(side, top, bottom, float(width or 0))

    def png(self, width, height):
        stops = "".join(
            f'<linearGradient id="{name}" x2="0" y2="1"><stop stop-color="{top}"/>'
            f'<stop offset="1" stop-color="{bottom}"/></linearGradient>'
            for (top, bottom), name in self.paints.items())
        text = (f'<svg xmlns="http://www.w3.org/2000/svg" viewBox="{self.box}" width="{width}" height="{height}">'
                f'<defs>{stops}</defs>{"".join(self.shapes)}</svg>')
        return subprocess.run([self.tool(), "-w", str(width), "-h", str(height)], input=text.encode(),
                              stdout=subprocess.PIPE, check=True).stdout


# ---- Heroes

@cache
def heroes():
    """For each skin its five colors, from the sky to the hair, and what the hero wears."""
    return {str(id_): [*skin["card"], *(skin.get(key, hero["portrait"][key]) for key in ("skin", "hair")),
                       *hero["portrait"]["wears"], *skin.get("adds", [])]
            for id_, (skin, hero) in content.skins().items()}


def figure(picture, sky, cloth, trim, face, hair, *worn):
    """Somebody with these colors and parts, in a field that is 128 wide."""
    parts, colors = shapes("parts.txt"), paints_of_hero(cloth, trim, face, hair)
    shade = colors["shade"][0]

    def wear(place, plain=None):
        """All that the hero has there, or else a plain part."""
        for part in [part for part in worn if f"{part} {place}" in parts] or [plain]:
            picture.put(parts.get(f"{part} {place}", []), colors, sky if place == "behind" else None)

    wear("behind")
    wear("back")
    picture.draw("M 4 170 C 4 112 26 96 52 88 L 76 88 C 102 96 124 112 124 170 Z", *colors["cloth"])
    picture.draw("M 52 70 L 76 70 L 78 92 L 64 104 L 50 92 Z", shade, mix(shade, DARK, 0.3))
    wear("body")
    wear("face", "plain")
    wear("chin")
    wear("eyes", "plain")
    if "beard" not in worn and "neckerchief" not in worn:
        wear("mouth", "plain")
    wear("head")
    wear("front")


def hero(skin, card):
    # The card shows the whole field, the head only what is around the face.
    picture, sky = Picture("0 -30 128 192" if card else "14 2 100 100"), heroes()[skin][0]
    picture.draw("M -20 -40 L 148 -40 L 148 170 L -20 170 Z", mix(sky, WHITE, 0.12), mix(sky, DARK, 0.72))
    for i in range(12):
        picture.draw("M 64 50 L 54 -130 L 74 -130 Z", mix(sky, WHITE, 0.4) + "50", where=f"rotate({i * 30 + 15} 64 50)")
    picture.draw("M 64 0 C 132 0 132 100 64 100 C -4 100 -4 0 64 0 Z", mix(sky, WHITE, 0.45) + "70",
                 mix(sky, WHITE, 0.3) + "10")
    figure(picture, *heroes()[skin])
    if card:
        picture.draw("M -4 110 L 132 110 L 132 166 L -4 166 Z", DARK + "00", DARK + "b0")
    return picture


def player(name):
    """A face among which players choose."""
    sky, *look = next(line.split()[1:] for line in lines("heads.txt") if line.split()[0] == name)
    picture = Picture("14 2 100 100")
    picture.draw("M 0 0 H 128 V 128 H 0 Z", mix(sky, WHITE, 0.12), mix(sky, DARK, 0.6))
    picture.glow(64, 50, 70, 70, mix(sky, WHITE, 0.5) + "90")
    figure(picture, sky, *look)
    return picture


def heroes_before_battle(*skins):
    """For a button of the main screen, in its lower right corner. The first hero stands in front of the second."""
    picture = Picture("0 0 240 208")
    picture.shapes.append('<mask id="seen">')   # hats fade out, and the button's corner is round
    picture.draw("M 0 0 H 240 V 30 H 0 Z", "#000000", WHITE)
    picture.draw("M 0 29 H 240 V 199 Q 240 208 231 208 H 0 Z", WHITE)
    picture.shapes.append('</mask><g mask="url(#seen)">')
    picture.glow(140, 100, 140, 120, "#ffffff70")
    for skin, where in zip(skins[::-1], ("translate(122 22) scale(1.12)", "translate(22 -16) scale(1.5)")):
        picture.shapes.append(f'<g transform="{where}">')
        figure(picture, *heroes()[skin])
        picture.shapes.append("</g>")
    picture.shapes.append("</g>")
    return picture


# ---- Signs on plates

PLATES = {
    "round": "M 64 6 C 142 6 142 122 64 122 C -14 122 -14 6 64 6 Z",
    "six": "M 64 4 L 116 34 L 116 94 L 64 124 L 12 94 L 12 34 Z",
    "diamond": "M 64 2 L 126 64 L 64 126 L 2 64 Z",
    "shield": "M 14 14 L 64 4 L 114 14 L 114 66 C 114 96 90 114 64 124 C 38 114 14 96 14 66 Z",
    "square": "M 20 4 H 108 Q 124 4 124 20 V 108 Q 124 124 108 124 H 20 Q 4 124 4 108 V 20 Q 4 4 20 4 Z",
}


def sign_plate(plate, top, bottom, edge, sign, scale=0.7, small=None):
    picture, outline = Picture("0 0 128 128"), PLATES[plate]
    picture.draw(outline, top, bottom)
    picture.draw(outline, "#ffffff38", "#ffffff00", where="translate(11.5 10) scale(0.82)")
    picture.draw(outline, edge, width=7, where="translate(3 3) scale(0.953)")

    def put(name, x, y, scale):
        for color, down in (DARK + "70", 4), (WHITE, 0):
            picture.draw(signs()[name], color,
                         where=f"translate({x - 64 * scale} {y - 64 * scale + down}) scale({scale})")

    put(sign, 64, 62, scale)
    if small:
        picture.draw("M 98 76 C 126 76 126 120 98 120 C 70 120 70 76 98 76 Z", DARK + "c0")
        put(small, 98, 97, 0.26)
    return picture


def drawing_on_plate(plate, color, edge, drawing, colors):
    picture, outline = Picture("0 0 128 128"), PLATES[plate]
    picture.draw(outline, mix(color, DARK, 0.25), mix(color, DARK, 0.72))
    picture.glow(64, 58, 70, 70, mix(color, WHITE, 0.5) + "c0", outline)
    picture.shapes.append(f'<clipPath id="plate"><path d="{outline}"/></clipPath>'
                          '<g clip-path="url(#plate)"><g transform="translate(10 10) scale(0.844)">')
    solid = [line for line in drawing if not re.match("white|glow|mist", line[0])]
    rims = [(f"{paint}/{int(width or 0) + 7}", path)
            for (paint, _, width), path in ((name.partition("/"), path) for name, path in solid)]
    for where, strength, lines_ in ("translate(0 4)", 0.35, solid), ("", 0.6, rims):   # the shadow, and a dark rim
        picture.shapes.append(f'<g transform="{where}" opacity="{strength}">')
        picture.put(lines_, dict.fromkeys(colors, (DARK, DARK)))
        picture.shapes.append("</g>")
    picture.put(drawing, colors)
    picture.shapes.append("</g></g>")
    picture.draw(outline, edge, width=7, where="translate(3 3) scale(0.953)")
    return picture


# Signs show a skill's most important effect, which is the first of these, and the next one in small.
EFFECTS = ("finish summon home travel wall ride hide reveal taunt pull push leap blink dash stun root silence burn "
           "bounce absorb shield armour heal mana purify drain rage edge range haste weak damage slow").split()


@cache
def skills():
    """The rows of all skills and talents."""
    world = json.loads((ROOT / "assets/configs/Battle/world.json").read_text())
    rows = [skill for hero in world["heroes"] for skill in hero["skills"]] + world["talents"]
    return {str(row["id"]): row for row in rows}


@cache
def told_signs():
    return dict(line.split() for line in lines("skill_signs.txt")) | {
        f"{hero['id']}051": hero["passive"]["sign"] for hero in content.heroes() if "passive" in hero}


def colors_of_skill(id_):
    """The color of its plate, and the paints for what is drawn on it."""
    if id_ == "attack":
        return "#8a94a6", paints()
    if len(id_) < 7:   # every hero can have it; runes open those that begin with 705
        return "#4f86a6" if id_.startswith("705") else "#c98f2e", paints()
    sky, *colors = heroes()[f"{id_[:4]}00"][:5]
    return sky, paints_of_hero(*colors)


def skill(id_):
    """What content/pictures/skills.txt draws, or else signs for the skill's effects."""
    color, colors = colors_of_skill(id_)
    row = skills().get(id_, {})
    plate = "round" if row or id_ == "attack" else "square"   # as on their buttons; square: these aren't cast
    edge = "#ffcf5a" if row.get("slot") == 4 else mix(color, WHITE, 0.35)   # the great skill has a golden rim
    if id_ in shapes("skills.txt"):
        return drawing_on_plate(plate, color, edge, shapes("skills.txt")[id_], colors)
    if id_ in told_signs():
        return sign_plate(plate, color, mix(color, DARK, 0.6), edge, told_signs()[id_])
    kinds = sorted({effect["kind"] for effect in row["effects"]}, key=EFFECTS.index)
    if "damage" in kinds:   # by the skill's shape
        blow = {"ESST_SECTOR": "sweep", "ESST_RECT": "shot", "ESST_LINE": "shot"}.get(row.get("shape"), "burst")
        kinds = [blow if kind == "damage" else kind for kind in kinds]
    return sign_plate(plate, color, mix(color, DARK, 0.6), edge, kinds[0], small=kinds[1] if kinds[1:] else None)


# ---- What controls are made of: gray, so that layouts can color it

def block(x, y, right, bottom, r):
    return (f"M {x + r} {y} H {right - r} Q {right} {y} {right} {y + r} "
            f"V {bottom - r} Q {right} {bottom} {right - r} {bottom} "
            f"H {x + r} Q {x} {bottom} {x} {bottom - r} V {y + r} Q {x} {y} {x + r} {y} Z")


def rays():
    """The rays behind what the player has won."""
    picture = Picture("0 0 256 256")
    for i in range(14):
        turn, wide = i * math.tau / 14, 0.1 + 0.05 * (i % 3)
        a, b = ((128 + 180 * math.cos(turn + side), 128 + 180 * math.sin(turn + side)) for side in (-wide, wide))
        picture.glow(128, 128, 128, 128, "#ffffffff", f"M 128 128 L {a[0]:.1f} {a[1]:.1f} L {b[0]:.1f} {b[1]:.1f} Z")
    picture.glow(128, 128, 128, 128, "#ffffffb0")
    return picture


def control(name):
    if name == "rays":
        return rays()
    if name == "person":   # whoever has no picture
        picture = Picture("0 0 48 48")
        picture.draw("M 24 7 A 9 9 0 0 1 24 25 A 9 9 0 0 1 24 7 Z M 8 41 A 16 14 0 0 1 40 41 Z", WHITE)
        return picture
    picture = Picture("0 0 48 48")
    picture.draw(block(0, 0, 48, 48, 11), DARK + "60", DARK + "a0")
    if name == "button":   # light from above, and a lower edge as if it could be pressed down
        picture.draw(block(1, 1, 47, 47, 10), "#ffffff", "#7c7c7c")
        picture.draw(block(2.5, 2.5, 45.5, 43, 9), "#ececec", "#bdbdbd")
        picture.draw(block(2.5, 2.5, 45.5, 20, 9), "#ffffff38", "#ffffff08")
    else:
        picture.draw(block(1, 1, 47, 47, 10), "#ffffff", "#b4b4b4")
        picture.draw(block(2.5, 2.5, 45.5, 45.5, 9), "#dedede", "#c2c2c2")
    return picture


def dial(prizes):
    """A wheel of fortune, with a field for each prize."""
    picture = Picture("-100 -100 200 200")
    ring = "M 0 {0} A {0} {0} 0 0 1 0 -{0} A {0} {0} 0 0 1 0 {0} Z"
    picture.draw(ring.format(99), "#6b3d0c", "#3d2106")
    picture.draw(ring.format(97), "#ffe6a0", "#b8731c")
    picture.draw(ring.format(88), "#6b3d0c", "#4a2808")
    x, y = (round(85 * way(math.pi / prizes), 1) for way in (math.sin, math.cos))
    for i in range(prizes):
        picture.draw(f"M 0 0 L {-x} {-y} A 85 85 0 0 1 {x} {-y} Z",
                     *(("#35579a", "#24407c") if i % 2 else ("#26386a", "#1b2a54")),
                     where=f"rotate({i * 360 / prizes:g})")
    for i in range(12):
        picture.draw("M 0 -95.5 A 3 3 0 0 1 0 -89.5 A 3 3 0 0 1 0 -95.5 Z", "#fff6d8", where=f"rotate({i * 30})")
    picture.glow(0, 0, 84, 84, "#9fc4ff50")
    return picture


def coupon():
    """A ticket in the game's colors; its value is written over the upper part."""
    picture = Picture("0 0 190 280")
    for edge, top, bottom in (0, "#6b3d0c", "#3d2106"), (2, "#ffe6a0", "#b8731c"), (6, "#6b3d0c", "#4a2808"), \
            (8, "#3c5690", "#1b2849"):
        left, right, notch = edge, 190 - edge, 16 + edge
        half = math.sqrt(notch**2 - edge**2)
        picture.draw(f"M {left} {edge} H {right} V {204 - half:.1f} A {notch} {notch} 0 0 0 {right} {204 + half:.1f} "
                     f"V {280 - edge} H {left} V {204 + half:.1f} A {notch} {notch} 0 0 0 {left} {204 - half:.1f} Z",
                     top, bottom)
    picture.glow(95, 96, 84, 96, "#9fc4ff48")
    for x in range(36, 150, 16):
        picture.draw(f"M {x} 204 h 7", "#ffe6a0b0", width=3)
    picture.draw(signs()["critical"], "#ffe6a0", "#d49a34", where="translate(76 223) scale(0.3)")
    return picture


def emblem():
    """The game's emblem: a star for each of the five over the bay."""
    picture = Picture("0 0 128 128")
    outline = "M 64 3 C 50 14 30 18 12 16 V 64 C 12 94 36 114 64 125 C 92 114 116 94 116 64 V 16 C 98 18 78 14 64 3 Z"
    half = "M 64 3 C 78 14 98 18 116 16 V 64 C 116 94 92 114 64 125 Z"
    for path, top, bottom, scale in ((outline, "#6b3d0c", "#3d2106", 1), (outline, "#ffe6a0", "#b8731c", 0.955),
                                     (outline, "#6b3d0c", "#4a2808", 0.83), (outline, "#5fa8ea", "#1d3f86", 0.79),
                                     (half, "#0a142830", "#0a142850", 0.79)):
        picture.draw(path, top, bottom, where=f"translate({64 - 64 * scale} {64 - 64 * scale}) scale({scale})")
    picture.glow(64, 58, 46, 46, "#fff2c0a0")
    for y, color in (90, "#ffffff50"), (98, "#ffffff38"):
        picture.draw(f"M 40 {y} Q 46 {y - 5} 52 {y} T 64 {y} T 76 {y} T 88 {y}", color, width=2.5)
    points = [(64 + r * math.sin(i * math.pi / 5), 58 - r * math.cos(i * math.pi / 5))
              for i, r in enumerate((36, 15) * 5)]
    picture.draw("M " + " L ".join(f"{x:.1f} {y + 3:.1f}" for x, y in points) + " Z", DARK + "60")
    for i, (x, y) in enumerate(points):
        x2, y2 = points[(i + 1) % 10]
        picture.draw(f"M 64 58 L {x:.1f} {y:.1f} L {x2:.1f} {y2:.1f} Z",
                     *(("#f0c468", "#d49a34") if i % 2 == 0 else ("#fffbe6", "#ffe9ae")))
    return picture


# ---- Things

def thing(name):
    picture, tile = Picture("0 0 128 128"), name.startswith("equipment/")
    if tile:
        picture.draw(PLATES["square"], "#33466e", "#1f2c4a")
        picture.draw(PLATES["square"], "#121a2c", width=4)
    picture.shapes.append('<g transform="translate(10 10) scale(0.844)">' if tile else "<g>")
    picture.put(shapes("objects.txt")[name], paints())
    picture.shapes.append("</g>")
    return picture


class Body:
    """The picture of a unit, as players see it in battles. tools/figures.cpp draws it."""
    GET_TOOL = "build the program for it with tools/build figures"

    @staticmethod
    def tool():
        return max(ROOT.glob("build/*/figures"), key=lambda file: file.stat().st_mtime, default=None)   # the newest

    def __init__(self, id_):
        self.id = id_

    def png(self, width, _):
        with TemporaryDirectory() as folder:
            file = Path(folder) / "body.png"
            # As it sets out: soldiers at rest hide behind their pikes.
            subprocess.run([self.tool(), file, str(width), f"{self.id}00", "run", "0"], check=True)
            return file.read_bytes()


# ---- Runes

# By the numbers of their attributes and of their quality
RUNE_SIGNS = ("damage pierce speed drain health heal armour resist purify pierce magic time critical haste "
              "reveal").split()
QUALITIES = [("#9aa9bd", "#4a5870", "#e3eaf4"), ("#5cc27f", "#1d5f3c", "#b9f5cd"), ("#5aa6ee", "#1d4484", "#c3e2ff"),
             ("#b184f0", "#4c2a8c", "#e9d8ff")]


def rune(row):
    """The plate's shape shows the rune's kind, its color the quality, the dots below the level."""
    plate = ("round", "six", "diamond", "shield")[row["runeType"]]
    picture = sign_plate(plate, *QUALITIES[row["runeQuality"] - 1],
                         RUNE_SIGNS[row["runeMainAttribute"]["attributeType"]], 0.56)
    for i in range(row["level"]):
        x = 64 + (i - (row["level"] - 1) / 2) * 15
        picture.draw(f"M {x} 109 C {x + 10} 109 {x + 10} 123 {x} 123 C {x - 10} 123 {x - 10} 109 {x} 109 Z", DARK)
        picture.draw(f"M {x} 111 C {x + 7} 111 {x + 7} 121 {x} 121 C {x - 7} 121 {x - 7} 111 {x} 111 Z", "#ffe39a",
                     "#e09a2c")
    return picture


def pet_frame(stars):
    """For a pet's picture: the color and the points below show how rare the pet is."""
    color = ("#8fa3b8", "#4fae6a", "#4a90d9", "#a06bdc", "#e6a73c")[stars - 1]
    picture = Picture("0 0 128 128")
    picture.draw("M 12 4 H 116 L 124 12 V 116 L 116 124 H 12 L 4 116 V 12 Z", color, width=6)
    for i in range(stars):
        x = 64 + (i - (stars - 1) / 2) * 18
        picture.draw(f"M {x} 110 L {x + 9} 119 L {x} 128 L {x - 9} 119 Z", mix(color, WHITE, 0.5), color)
    return picture


# ---- Over the heads of a battle, and on its minimap

BARS = {"green": "#57c95a", "blue": "#4a9df0", "red": "#e2463c", "white": "#f2f5fa", "purple": "#a86cf0",
        "orange": "#f09a3c", "yellow": "#ffd23e", "gold": "#ffc83c", "line": "#0a0f1c", "dark": "#0a0f1c"}
STATES = {"Stun": "stun", "Fly": "leap", "Blind": "hide", "Charm": "friends", "HitBack": "push", "Imprisonment": "root",
          "Silence": "silence", "Deformation": "summon", "Frozen": "resist", "Taunt": "taunt", "Terrified": "haste",
          "Sleep": "time", "Suppress": "pull"}
BUTTONS = {"larger": ("larger", "#35699c"), "warn": ("warn", "#c98f2e"), "walk": ("flag", "#3f8f5a"),
           "talk": ("talk", "#3a465c"),
           "attack": ("damage", "#b0392e"), "defence": ("shield", "#35699c"), "gather": ("friends", "#c98f2e")}
SIDES = {"red": ("#ff6a58", "#a8201c"), "blue": ("#6cc4ff", "#1c5ca8"), "yellow": ("#ffe27a", "#c88a14"),
         "wild": ("#e8c088", "#7a5228"), "gray": ("#b8c0cc", "#586070")}
ON_MAP = {
    "dot": "M 64 22 A 42 42 0 1 0 64.01 22 Z",
    "tower": "M 34 14 H 50 V 28 H 56 V 14 H 72 V 28 H 78 V 14 H 94 V 46 L 84 54 V 98 H 96 V 114 H 32 V 98 H 44 V 54 "
             "L 34 46 Z",
    "base": "M 64 8 L 120 52 H 106 V 116 H 22 V 52 H 8 Z M 52 116 V 78 H 76 V 116 Z",
    "eye": "M 4 64 Q 64 8 124 64 Q 64 120 4 64 Z M 64 42 C 94 42 94 86 64 86 C 34 86 34 42 64 42 Z",
    "skull": "M 64 12 C 110 12 118 58 100 80 V 102 H 28 V 80 C 10 58 18 12 64 12 Z "
             "M 44 50 C 60 50 60 74 44 74 C 28 74 28 50 44 50 Z M 84 50 C 100 50 100 74 84 74 C 68 74 68 50 84 50 Z",
    "ring": "M 64 6 A 58 58 0 1 0 64.01 6 Z M 64 18 A 46 46 0 1 0 64.01 18 Z",
    "travel": "M 64 2 L 84 44 L 126 64 L 84 84 L 64 126 L 44 84 L 2 64 L 44 44 Z",
    "arrow": "M 64 14 L 108 62 H 82 V 112 H 46 V 62 H 20 Z",
    "frame": "M 2 2 H 126 V 126 H 2 Z M 6 6 V 122 H 122 V 6 Z",
}


def overlay(name):
    """A shape or sign in its color: bar_green, state_Stun, streak_2, tower_red ..."""
    kind, _, color = name.partition("_")
    picture = Picture("0 0 128 128")
    if kind == "bar":
        picture.draw("M 0 0 H 128 V 128 H 0 Z", mix(BARS[color], WHITE, 0.3), mix(BARS[color], DARK, 0.35))
        return picture, (16, 16)
    if kind == "state":
        return sign_plate("round", "#8a3a4e", "#3c1424", "#ffc2b0", STATES[color]), (48, 48)
    if kind == "button":
        sign, plate = BUTTONS[color]
        return sign_plate("round", plate, mix(plate, DARK, 0.6), mix(plate, WHITE, 0.35), sign), (96, 96)
    if kind == "streak":
        return sign_plate("round",
                          *[("#d9a02c", "#6e3c0c"), ("#e2662c", "#6e1c0c"), ("#e23c8c", "#5c0c4e")][int(color) - 1],
                          "#ffe7a0", "rage"), (48, 48)
    if kind == "plate":   # behind a hero's bars, with a place for the level
        width = 112
        picture = Picture(f"0 0 {width} 26")
        picture.draw(f"M 12 4 H {width - 2} Q {width} 4 {width} 6 V 20 Q {width} 22 {width - 2} 22 H 12 Z", "#0a0f1ce0")
        picture.draw("M 13 0 C 30.3 0 30.3 26 13 26 C -4.3 26 -4.3 0 13 0 Z", "#3a4660", "#0a0f1c")
        picture.draw("M 13 2.5 C 27 2.5 27 23.5 13 23.5 C -1 23.5 -1 2.5 13 2.5 Z", "#1c2438", "#121828")
        return picture, (width * 2, 52)
    if kind == "pill":
        picture.draw("M 0 0 H 128 V 128 H 0 Z", "#0a0f1cc8")
        return picture, (16, 16)
    if kind not in ON_MAP or color not in SIDES:
        return None
    shape, look, smaller = ON_MAP[kind], SIDES[color], "translate(9 9) scale(0.86)"
    if kind not in ("ring", "frame"):
        picture.draw(shape.split(" Z")[0] + " Z", DARK, width=14, where=smaller)
    picture.draw(shape, *look, where=smaller)
    if kind == "ring":   # shows where the hero looks
        picture.draw("M 110 40 L 128 64 L 110 88 Z", *look)
    return picture, (64, 64)


# ---- How battles ended

GRADES = {"E": "#7f8a9c", "D": "#a9774a", "C": "#4f9a68", "B": "#3f7fc8", "A": "#8a58d0", "S": "#d98f1f",
          "SS": "#d8432f"}
HONOURS = {"battleEndMVP": ("#d98f1f", "heroes", ""), "battleEndGod": ("#d8432f", "rage", ""),
           "battleEnd5s": ("#8a58d0", "critical", "5"), "battleEnd4s": ("#3f7fc8", "critical", "4"),
           "battleEnd3s": ("#4f9a68", "critical", "3"),
           "HONOUR": ("#d98f1f", "heroes", ""), "RANK": ("#3f7fc8", "ladder", "")}

# On a scoreboard: the best at something, and players who were away.
MARKS = {"kills": ("#c9453a", "damage"), "damage": ("#d9782f", "burst"), "taken": ("#3f7fc8", "shield"),
         "towers": ("#8a58d0", "home"), "assists": ("#4f9a68", "friends"), "wild": ("#a9774a", "taunt"),
         "idle": ("#7f8a9c", "time"), "left": ("#7f8a9c", "travel")}
# What the analysis of a battle compares.
COMPARED = {"eval": "critical", "KDA": "ladder", "offeredRate": "friends", "damage": "burst", "beHurt": "shield",
            "damageHero": "damage", "kill": "finish", "dead": "hide", "assists": "heal", "seiaKill": "rage",
            "onceKill": "edge", "money": "coin", "destroyBuild": "home", "killMonster": "taunt", "battleLevel": "haste"}


def letters(picture, text, x, y, size, color=WHITE):
    look = f'font-family="DejaVu Serif" font-weight="bold" font-size="{size}" text-anchor="middle" letter-spacing="-4"'
    for down, paint in (size / 20, DARK + "90"), (0, color):
        picture.shapes.append(f'<text x="{x}" y="{y + down}" {look} fill="{paint}">{text}</text>')


def result(name):
    """A grade, or something special about a battle."""
    if name in GRADES:
        picture, color = Picture("0 0 128 128"), GRADES[name]
        for i in range(16 if name[0] == "S" else 0):   # the best ones shine
            picture.draw("M 64 64 L 59 -8 L 69 -8 Z", mix(color, WHITE, 0.5) + "70", where=f"rotate({i * 22.5} 64 64)")
        picture.draw(PLATES["shield"], mix(color, WHITE, 0.18), mix(color, DARK, 0.6))
        picture.draw(PLATES["shield"], mix(color, WHITE, 0.55), width=5, where="translate(5 5) scale(0.922)")
        letters(picture, name, 62, 88, 76 if len(name) == 1 else 62)
        return picture
    if name in MARKS:
        color, sign = MARKS[name]
        return sign_plate("round", color, mix(color, DARK, 0.5), mix(color, WHITE, 0.5), sign, 0.72)
    color, sign, count = HONOURS[name]
    picture = sign_plate("six", color, mix(color, DARK, 0.6), mix(color, WHITE, 0.45), sign, 0.66)
    if count:
        picture.draw("M 98 72 C 130 72 130 122 98 122 C 66 122 66 72 98 72 Z", DARK + "d0")
        letters(picture, count, 98, 111, 40, "#ffe39a")
    return picture


# ---- What VIP levels bring

def vip_title(level):
    picture = Picture("0 0 96 40")
    letters(picture, f"VIP{level}", 48, 31, 30, "#ffe39a")
    return picture


def kill_frame(name):
    """For heads when a battle announces a kill, such as gold_red. Its middle is empty."""
    metal, side = name.split("_")
    picture, color = Picture("0 0 128 128"), {"silver": "#b8c4d4", "gold": "#e6a73c"}[metal]
    picture.draw(PLATES["square"], {"blue": "#4f9be0", "red": "#d9564a"}[side], width=9,
                 where="translate(5 5) scale(0.922)")
    picture.draw(PLATES["square"], mix(color, WHITE, 0.2), width=4, where="translate(2 2) scale(0.969)")
    for turn in range(4):
        picture.draw("M 0 0 L 44 4 L 20 20 L 4 44 Z", mix(color, WHITE, 0.3), mix(color, DARK, 0.35),
                     where=f"rotate({turn * 90} 64 64)")
    return picture


# ---- What players wear: colors by their ids

WORN = {"180000": ("#a9774a", "#5c3a20"), "180010": ("#e6c05a", "#8a5a14"), "180020": ("#5fbf7a", "#1d5f3c"),
        "180030": ("#ff8a4a", "#8a1c14"), "181000": ("#35507c", "#141e36"), "181010": ("#3f8f5a", "#12301f"),
        "181020": ("#6a58b0", "#1c1440"), "182000": ("#b07a22", "#2e1a0c")}
DECORATIONS = {"183010": ("critical", "#ffd23e"), "183020": ("heal", "#5fbf7a"), "183030": ("anchor", "#6cc4ff"),
               "183040": ("moon", "#d8c8ff"), "183050": ("heroes", "#ffcf5a"), "183060": ("burn", "#ff8a4a")}


def head_box(id_):
    """A frame for heads. Its middle is empty."""
    light, dark = WORN[id_]
    picture = Picture("0 0 128 128")
    picture.draw("M 6 6 H 122 V 122 H 6 Z M 15 15 V 113 H 113 V 15 Z", light, dark)
    picture.draw("M 15 15 H 113 V 113 H 15 Z", mix(light, WHITE, 0.5), width=2)
    for turn in range(4):
        picture.draw("M 0 0 H 30 L 20 12 L 12 20 L 0 30 Z", mix(light, WHITE, 0.35), dark,
                     where=f"rotate({turn * 90} 64 64)")
        picture.draw("M 9 2 L 16 9 L 9 16 L 2 9 Z", WHITE, light, where=f"rotate({turn * 90} 64 64)")
    return picture


def nameplate(id_):
    """The background of the card, on which everything else lies."""
    light, dark = WORN[id_]
    picture, outline = Picture("0 0 380 600"), "M 24 3 H 356 L 377 24 V 576 L 356 597 H 24 L 3 576 V 24 Z"
    picture.draw(outline, mix(light, DARK, 0.1), dark)
    picture.draw("M 190 94 C 420 94 420 320 190 320 C -40 320 -40 94 190 94 Z", mix(light, WHITE, 0.4) + "38",
                 light + "00")
    for i in range(5):
        y = 420 + i * 36
        picture.draw(f"M 3 {y} Q 100 {y - 30} 190 {y} T 377 {y} V 576 L 356 597 H 24 L 3 576 Z",
                     mix(light, WHITE, 0.3) + "14")
    picture.draw(outline, mix(light, WHITE, 0.35), width=5)
    picture.draw("M 30 13 H 350 L 367 30 V 570 L 350 587 H 30 L 13 570 V 30 Z", mix(light, WHITE, 0.2) + "80", width=2)
    return picture


def decoration(id_):
    sign, color = DECORATIONS[id_]
    picture = Picture("0 0 128 128")
    picture.draw(signs()[sign], DARK, width=12)
    picture.draw(signs()[sign], mix(color, WHITE, 0.35), color)
    return picture


def billboard(page):
    """Explains without a word why nameplates are worth it: what lies on one, what raises its score, what that
    brings."""
    picture = Picture("0 0 960 480")
    picture.draw("M 0 0 H 960 V 480 H 0 Z", "#35507c", "#141e36")
    rows = {"1": [("181000", "heroes"), ("181010", "ladder"), ("182000", "critical")],
            "2": [("181000", "damage"), ("181000", "friends"), ("181000", "magic")],
            "3": [("182000", "coin"), ("181020", "flag"), ("181010", "heal")]}[page]
    for i, (plate, sign) in enumerate(rows):
        x, y = 110 + i * 270, 100 - (i * 24 if page == "2" else 0)
        light, dark = WORN[plate]
        picture.draw("M 8 0 H 192 L 200 8 V 292 L 192 300 H 8 L 0 292 V 8 Z", light, dark, where=f"translate({x} {y})")
        picture.draw("M 8 0 H 192 L 200 8 V 292 L 192 300 H 8 L 0 292 V 8 Z", mix(light, WHITE, 0.4), width=4,
                     where=f"translate({x} {y})")
        picture.draw(signs()[sign], WHITE, mix(light, WHITE, 0.5), where=f"translate({x + 36} {y + 60})")
        if i < 2:
            picture.draw("M 0 0 L 34 26 L 0 52 Z", "#ffe39a", "#e09a2c", where=f"translate({x + 218} {y + 124})")
    return picture


# ---- The bay between the two towns, behind most screens

def dice(i, salt=0):
    """A random number from 0 to 1, always the same for the same arguments."""
    return math.sin(i * 12.9898 + salt * 78.233) * 43758.5453 % 1


def lens(x, y, wide, high):
    return (f"M {x - wide:.1f} {y:.1f} Q {x:.1f} {y - high:.1f} {x + wide:.1f} {y:.1f} "
            f"Q {x:.1f} {y + high:.1f} {x - wide:.1f} {y:.1f} Z")


def town(picture, left, count, wall, roof, salt):
    """Houses on a hill, with lit windows."""
    for i in range(count):
        x, y = left + i * 32, 402 - 40 * math.sin(math.pi * (i + 0.5) / count)
        wide, high = 26 + 14 * dice(i, salt), 26 + 46 * dice(i, salt + 1)
        picture.draw(f"M {x} 430 V {y - high} H {x + wide} V 430 Z", mix(wall, WHITE, 0.14 * dice(i, salt + 2)), wall)
        picture.draw(f"M {x - 4} {y - high + 2} L {x + wide / 2} {y - high - 26} L {x + wide + 4} {y - high + 2} Z",
                     mix(wall, roof, 0.7), mix(wall, roof, 0.4))
        for k in range(4):
            if dice(i * 4 + k, salt + 3) > 0.45:
                at_x, at_y = round(x + 5 + k % 2 * (wide - 16)), round(y - high + 9 + k // 2 * 20)
                picture.draw(f"M {at_x} {at_y} h 6 v 9 h -6 Z", "#ffdf9a")
                picture.glow(at_x + 3, at_y + 4, 18, 18, "#ffdf9a70")


def sky(picture):
    """The sky after sunset, with stars, clouds and far hills."""
    picture.draw("M 0 0 H 1280 V 240 H 0 Z", "#13214c", "#46589a")
    picture.draw("M 0 239 H 1280 V 410 H 0 Z", "#46589a", "#f3ab84")
    for i in range(44):
        picture.draw(lens(1280 * dice(i), 190 * dice(i, 1), 1.7, 1.7), f"#ffffff{int(60 + 150 * dice(i, 2)):02x}")
    picture.glow(640, 400, 760, 330, "#ffd09af0")
    picture.glow(640, 402, 190, 120, "#fff3d0ff")
    for i in range(20):   # clouds, lit from below
        x, near = 1280 * dice(i, 4), dice(i, 5)
        wide, y = 80 + 220 * dice(i, 6), 100 + 260 * near
        picture.draw(f"M {x - wide:.0f} {y:.0f} "
                     f"Q {x - wide * 0.4:.0f} {y - 20 * dice(i, 7) - 6:.0f} {x:.0f} {y - 5:.0f} "
                     f"T {x + wide:.0f} {y:.0f} Q {x:.0f} {y + 7:.0f} {x - wide:.0f} {y:.0f} Z",
                     mix("#5a68a8", "#ffc9a0", near * 0.8) + "60", mix("#d79aae", "#fff0c8", near) + "98")
    for color, high, turn in ("#8d7fa8", 62, 0), ("#6b6da2", 44, 2):
        hills = (1.2 * abs(math.cos(i * 0.098)) ** 1.5 + 0.3 * math.sin(i * 0.9 + turn) - 0.2 for i in range(33))
        points = [f"{i * 40} {404 - max(0, high * hill):.0f}" for i, hill in enumerate(hills)]
        picture.draw(f"M 0 404 L {' L '.join(points)} L 1280 404 Z", color, mix(color, "#f3ab84", 0.35))


def sea(picture):
    """The sea, and the sun's reflection on it."""
    picture.draw("M 0 400 H 1280 V 520 H 0 Z", "#e79f84", "#56689e")
    picture.draw("M 0 519 H 1280 V 720 H 0 Z", "#56689e", "#131f40")
    picture.glow(640, 404, 440, 240, "#ffe0aac0", "M 0 401 H 1280 V 720 H 0 Z")
    for i in range(150):
        depth = dice(i, 8) ** 1.5
        x = 640 + (dice(i, 9) - 0.5) * (90 + 440 * depth) if i % 3 else 1280 * dice(i, 10)
        picture.draw(lens(x, 404 + 300 * depth, 10 + 74 * depth, 0.8 + 2.6 * depth),
                     f"#ffe6b8{int((170 if i % 3 else 60) * (1 - 0.7 * depth)):02x}")


def towns(picture):
    town(picture, 4, 9, "#323e70", "#4f9be0", 20)
    town(picture, 1098, 6, "#453a68", "#d9564a", 30)
    picture.draw("M -10 474 V 418 C 90 380 230 392 300 414 C 340 426 390 434 430 438 C 300 456 120 474 -10 474 Z",
                 "#3a4579", "#232c56")
    picture.draw("M 1290 484 V 416 C 1230 384 1150 392 1100 416 C 1070 430 1030 438 996 442 "
                 "C 1100 460 1200 482 1290 484 Z",
                 "#4d4070", "#2a264c")


def lighthouse(picture):
    picture.draw("M 850 448 C 880 408 910 394 960 392 C 1020 394 1044 422 1080 448 C 1000 462 910 460 850 448 Z",
                 "#53558a", "#262c54")
    for far in -1000, 340:
        picture.glow(960, 226, 620, 620, "#fff0c0b0",
                     f"M 960 226 L {960 + far} {226 - abs(far) * 0.13} L {960 + far} {226 + abs(far) * 0.04} Z")
    for k in range(5):
        a, b, y = 20 + k * 2.6, 22.6 + k * 2.6, 248 + k * 30
        picture.draw(f"M {960 - a} {y} H {960 + a} L {960 + b} {y + 30} H {960 - b} Z",
                     *(("#c8584e", "#9c4450") if k % 2 else ("#f2e6dc", "#d9bfc0")))
        picture.draw(f"M {960 + a} {y} H {960 + a * 0.1} L {960 + b * 0.1} {y + 30} H {960 + b} Z", "#2a305c70")
    picture.draw("M 932 242 H 988 V 250 H 932 Z", "#2a305c")
    picture.draw("M 945 214 H 975 V 242 H 945 Z", "#fff6d8", "#ffd27a")
    picture.draw("M 938 216 L 960 192 L 982 216 Z", "#b0483f", "#7c3140")
    picture.glow(960, 228, 130, 130, "#fff0c0ff")


def boats(picture):
    """Boats and gulls."""
    for x, y, scale, sail in (800, 438, 0.7, "#f6e6cf"), (474, 430, 0.55, "#e8c6b4"), (392, 494, 1.25, "#dfe6f6"):
        where = f"translate({x} {y}) scale({scale})"
        picture.draw("M -34 0 H 34 L 24 14 H -24 Z", "#3a2f4c", "#221e3a", where=where)
        picture.draw("M -2 -66 V -4 H 34 Q 20 -40 -2 -66 Z", sail, mix(sail, "#8a6f90", 0.5), where=where)
        picture.draw("M -6 -54 V -4 H -28 Q -20 -30 -6 -54 Z", mix(sail, "#8a6f90", 0.3), mix(sail, "#8a6f90", 0.6),
                     where=where)
        picture.draw("M -30 18 Q 0 30 30 18 Q 0 60 -30 18 Z", "#1e244850", where=where)
    for x, y, scale in (452, 262, 1), (494, 284, 0.7), (420, 298, 0.6), (1120, 300, 0.7):
        picture.draw("M -18 -6 Q -8 -10 0 0 Q 8 -10 18 -6", "#e9e4f0", width=2.4,
                     where=f"translate({x} {y}) scale({scale})")


def pier(picture):
    """The pier with its lamps, and rocks."""
    picture.draw("M -10 640 L 470 560 L 500 566 L 40 724 H -10 Z", "#59465a", "#2a2440")
    for i in range(16):
        picture.draw(f"M {30 * i - 10} {640 - 5 * i} L {40 + 28.75 * i:.0f} {724 - 9.9 * i:.0f}", "#1a1830",
                     width=3 - i / 8)
    for x, y, scale in (48, 632, 0.92), (192, 608, 0.72), (316, 588, 0.55), (422, 570, 0.4):
        where = f"translate({x} {y}) scale({scale})"
        picture.draw("M -5 30 V -110 H 5 V 30 Z", "#3a3050", "#141b38", where=where)
        picture.draw("M -9 -136 H 9 V -110 H -9 Z", "#fff2c8", "#ffc766", where=where)
        picture.glow(x, y - 122 * scale, 90 * scale, 90 * scale, "#ffd27ad0")
    for x, y, w, h in (1230, 724, 210, 130), (1060, 730, 130, 70), (1290, 724, 130, 190):
        picture.draw(f"M {x - w} {y} L {x - w * 0.7} {y - h * 0.6} L {x - w * 0.2} {y - h} "
                     f"L {x + w * 0.3} {y - h * 0.86} L {x + w} {y} Z", "#3a3f6c", "#141b38")
        picture.draw(f"M {x - w * 0.7} {y - h * 0.6} L {x - w * 0.2} {y - h} L {x - w * 0.3} {y - h * 0.4} Z",
                     "#8a6f8c90", "#3a3f6c00")


def bay(veil):
    """At low tide, after sunset, with the lighthouse lit. `veil` is a color that lies over everything."""
    picture = Picture("0 0 1280 720")
    for part in sky, sea, towns, lighthouse, boats, pier:
        part(picture)
    picture.draw("M 0 0 H 1280 V 720 H 0 Z", veil)
    return picture


# ---- Activities

BANNERS = {"income": ("coin", "#b07a22"), "gifts": ("critical", "#8a58d0"), "fund": ("larger", "#3f8f5a"),
           "share1": ("heroes", "#35699c"), "share2": ("rage", "#a03c3c"), "share3": ("magic", "#6a58b0"),
           "days1": ("flag", "#3f8f5a"), "days2": ("friends", "#35699c"), "days3": ("heroes", "#b07a22"),
           "meals": ("burn", "#c26a2c"), "sorry": ("health", "#4f9a68"), "week": ("time", "#35699c"),
           "battles": ("damage", "#a03c3c"), "card": ("magic", "#6a58b0"), "paying": ("coin", "#8a58d0"),
           "weekdays": ("haste", "#3f8f5a"), "month": ("reveal", "#35507c"), "heroes": ("ladder", "#b07a22")}


EGGS = ("#4f9a68", "#d8632c", "#35699c", "#6a58b0", "#d9a02c")   # also for the wizards' cards


def bound(name):
    """egg1, wizard3_open: an egg or a card. Of an open one, the lower half is left."""
    kind, number, opened = re.fullmatch(r"([a-z]+)(\d)(_open)?", name).groups()
    color = EGGS[int(number) - 1]
    picture = Picture("0 0 160 200")
    shape = ("M 80 12 C 128 12 150 90 150 126 C 150 216 10 216 10 126 C 10 90 32 12 80 12 Z" if kind == "egg"
             else "M 18 8 H 142 L 152 18 V 182 L 142 192 H 18 L 8 182 V 18 Z")
    if opened:
        below = "C 150 216 10 216 10 118" if kind == "egg" else "V 182 L 140 192 H 20 L 10 182"
        picture.draw(f"M 10 118 L 30 100 L 48 114 L 70 92 L 92 118 L 112 96 L 150 118 {below} Z",
                     mix(color, DARK, 0.2), mix(color, DARK, 0.6))
        return picture
    picture.draw(shape, mix(color, WHITE, 0.35), mix(color, DARK, 0.3))
    picture.draw(shape, mix(color, WHITE, 0.6), width=4)
    sign = ("root", "burn", "drain", "silence", "critical")[int(number) - 1]
    picture.draw(signs()[sign], WHITE + "d0", where="translate(35 62) scale(0.7)")
    return picture


def banner(name):
    """Two heroes in front of hills, in the light of the event."""
    sign, color = BANNERS[name]
    skins = [skin for skin in heroes() if skin.endswith("00")]
    first = list(BANNERS).index(name) * 2
    picture = Picture("0 0 960 400")
    picture.draw("M 0 0 H 960 V 400 H 0 Z", mix(color, DARK, 0.25), mix(color, DARK, 0.72))
    for i in range(18):
        picture.draw("M 0 0 L 700 -36 V 36 Z", mix(color, WHITE, 0.3) + "22",
                     where=f"translate(700 170) rotate({i * 20})")
    for ridge in range(3):
        points = [f"{i * 60} {round(330 + ridge * 26 - math.sin(i * 0.9 + ridge * 2) * 26)}" for i in range(17)]
        picture.draw(f"M 0 400 L {' L '.join(points)} L 960 400 Z", mix(color, DARK, 0.5 + ridge * 0.14))
    picture.glow(300, 170, 300, 200, mix(color, WHITE, 0.5) + "b0")
    for shade, down in (DARK + "90", 6), ("#fff3cf", 0):
        picture.draw(signs()[sign], shade, where=f"translate({300 - 96} {170 - 96 + down}) scale(1.5)")
    picture.glow(740, 200, 260, 240, "#ffffff60")
    for i, where in (first + 1, "translate(736 84) scale(2)"), (first, "translate(540 24) scale(2.6)"):
        picture.shapes.append(f'<g transform="{where}">')
        figure(picture, *heroes()[skins[i % len(skins)]])
        picture.shapes.append("</g>")
    return picture


# ---- Battle maps

GROUNDS = {"~": "#27566e", "=": "#8f9a78", ".": "#b3a27c", '"': "#5f8650", "^": "#d3cbb6"}   # everything else is rock


def battle_map(name):
    rows = [row for row in (ROOT / f"assets/LocalConfigs/Maps/{name}.map").read_text().split("\n")
            if row and not row.startswith("way")]
    rows = [re.sub(r"[A-Za-z]", ".", row) for row in rows]   # units that stand there
    picture = Picture(f"0 0 {len(rows[0])} {len(rows)}")
    picture.draw(f"M 0 0 H {len(rows[0])} V {len(rows)} H 0 Z", "#223330")
    for ground, color in [("[^#]", "#15211f"), *((re.escape(key), color) for key, color in GROUNDS.items())]:
        strokes = (f"M {run.start() + 0.5} {y + 0.5} H {run.end() - 0.49}"
                   for y, row in enumerate(rows) for run in re.finditer(ground + "+", row))
        picture.draw(" ".join(strokes), color, width=3.4 if ground == "[^#]" else 1.5)
    scale = 512 / max(len(rows[0]), len(rows))
    return picture, (round(len(rows[0]) * scale), round(len(rows) * scale))


# ---- What a path stands for

GOOD_STATES = ("shield", "absorb", "haste", "rage", "armour", "hide", "edge", "range", "redlegs", "barnacle", "heal",
               "purify", "heavy")


def state(name):
    colors = ("#3f8f5a", "#163a28", "#a8e8bc") if name in GOOD_STATES else ("#a03c3c", "#3c1418", "#ffb8a8")
    return sign_plate("square", *colors, {"redlegs": "slow", "barnacle": "damage", "heavy": "burst"}.get(name, name))


def page_sign(name):
    return sign_plate("round", "#35699c", "#1b3150", "#7c9dbe", name)


# By the folder in assets/ui/: what draws a picture of that name, and its size.
FOLDERS = {"buffs": (state, (96, 96)), "heads": (player, (192, 192)), "signs": (page_sign, (256, 256)), "frames": (kill_frame, (128, 128)),
           "headboxes": (head_box, (192, 192)), "nameplates": (nameplate, (380, 600)),
           "decorations": (decoration, (96, 96)), "billboard": (billboard, (960, 480))}


def draw(kind, name, row):
    """Returns the picture and its size. None: it has to be made by hand."""
    if kind in FOLDERS:
        function, size = FOLDERS[kind]
        return function(name), size
    if kind == "heroes" and name.split("_")[0] in heroes():
        card = name.endswith("_card")
        return hero(name.split("_")[0], card), (480, 720) if card else (128, 128)
    if kind in ("skills", "talents", "runeskills") and \
            name in skills().keys() | told_signs().keys() | shapes("skills.txt").keys():
        return skill(name), (128, 128)
    if kind == "results":
        return result(name), (64, 64) if name in MARKS else (256, 256)
    if kind == "maps":
        return battle_map(name)
    if kind == "overlay":
        return overlay(name)
    if kind == "activities":
        return (banner(name), (960, 400)) if name in BANNERS else (bound(name), (160, 200))
    if kind == "runes" and "runeMainAttribute" in row:
        return rune(row), (128, 128)
    if f"{kind}/{name}" in shapes("objects.txt"):
        return thing(f"{kind}/{name}"), (128, 128)
    for unit in read("units.json"):
        if unit.get("picture", f"units/{unit['id']}") == f"{kind}/{name}":
            return Body(unit["id"]), (256, 256) if kind == "pets" else (128, 128)
    return None


BEFORE_BATTLE = {"five": ("100200", "100300"), "ranked": ("100400", "100500"), "against_computer": ("101100", "101000"),
                 "among_friends": ("101200", "100900"), "in_training": ("100100", "100600"),
                 "duel": ("101300", "101400"), "fire_match": ("100800", "101500")}


def of_screens():
    """The pictures that all screens share, by their names below assets/: size, function and its arguments."""
    return {
        "ui/button": ((48, 48), control, "button"),
        "ui/panel": ((48, 48), control, "panel"),
        "ui/person": ((72, 72), control, "person"),
        "ui/rays": ((512, 512), control, "rays"),
        "ui/emblem": ((256, 256), emblem),
        "ui/dial": ((600, 600), dial, 6),
        "ui/dial4": ((480, 480), dial, 4),
        "ui/coupon": ((380, 560), coupon),
        "ui/backdrop": ((1280, 720), bay, "#00000000"),
        "StaticImage/Loading/loading001": ((1280, 720), bay, "#0a1c4a90"),
        "StaticImage/Skill/Common": ((128, 128), skill, "attack"),
        "Assets/RawResources/DynamicUI/Hero_Card/Hero012_Card": ((480, 720), hero, "101200", True),
        "Assets/RawResources/DynamicUI/Skin_Picture/Hero022_Pic": ((480, 720), hero, "100200", True),
        "StaticImage/Loading/loading016": ((1280, 720), bay, "#3a0f4a80"),
        **{f"ui/lobby/{name}": ((480, 416), heroes_before_battle, *skins) for name, skins in BEFORE_BATTLE.items()},
        **{f"StaticImage/BattleAnalys/Analys_{name}": ((64, 64), sign_plate, "round", "#35507c", "#1f2c4a", "#8fb4e0",
                                                       sign)
           for name, sign in COMPARED.items()},
        **{f"StaticImage/Vip/vipTitle{level}": ((96, 40), vip_title, level) for level in range(1, 9)},
        **{f"Assets/RawResources/DynamicUI/LobbyUI/PetFrame/xing{stars}": ((128, 128), pet_frame, stars)
           for stars in range(1, 6)}}


def wanted(value, row=None):
    """All pictures that a table names, each with the row that names it."""
    if isinstance(value, dict):
        for field in value.values():
            yield from wanted(field, value)
    elif isinstance(value, list):
        for item in value:
            yield from wanted(item, row)
    elif isinstance(value, str) and (found := re.fullmatch(ASSETS + r"ui/(\w+)/(\w+)\.png", value)):
        yield (found[1], found[2]), row


def named():
    """The pictures below assets/ui/ that something names, by folder and name: the row of the table, and the file."""
    found = {("results", name): (None, "pictures.py") for name in (*GRADES, *HONOURS, *MARKS)}
    assets = ROOT / "assets"
    for table in sorted(file for folder in ("configs", "CustomUI") for file in (assets / folder).rglob("*.json")):
        for picture, row in wanted(json.loads(table.read_text())):
            found.setdefault(picture, (row, table.relative_to(ROOT)))
    for layout in sorted((assets / "layouts").glob("*.layout")):
        for picture in re.findall(r"ui/(overlay|signs)/(\w+)", layout.read_text()):
            found.setdefault(picture, (None, layout.relative_to(ROOT)))
    return found


def main():
    if sys.argv[1:] and (len(sys.argv) != 3 or sys.argv[1] != "--all"):
        sys.exit(__doc__)
    if found := checks.faults():
        sys.exit("\n".join(found))
    everything = bool(sys.argv[1:])
    assets = Path(sys.argv[2]) if everything else ROOT / "assets"
    new, unmade = {}, []   # pictures with their sizes, by file; sentences about those that can't be drawn
    for name, (size, function, *arguments) in of_screens().items():
        file = assets / f"{name}.png"
        if everything or not file.exists():
            new[file] = function(*arguments), size
    for (kind, name), (row, place) in named().items():
        file = assets / f"ui/{kind}/{name}.png"
        if not everything and file.exists():
            continue
        if drawn := draw(kind, name, row):
            new[file] = drawn
        elif not everything:
            unmade.append(f"{file.relative_to(ROOT)} is missing, but named by {place}: describe "
                          f"{kind}/{name} in content/pictures/objects.txt, or draw it by hand.")
    for kind, name in (Picture, "New pictures"), (Body, "New pictures of units"):
        if not kind.tool() and any(isinstance(picture, kind) for picture, _ in new.values()):
            unmade.append(f"{name} weren't drawn: {kind.GET_TOOL}, and run this again.")
            new = {file: drawn for file, drawn in new.items() if not isinstance(drawn[0], kind)}
    for file, (picture, size) in new.items():
        drawn = picture.png(*size)
        if everything:
            file.parent.mkdir(parents=True, exist_ok=True)
            file.write_bytes(drawn)
        else:
            made.write(file, drawn)
    if unmade:
        sys.exit("\n".join(unmade))


if __name__ == "__main__":
    main()
