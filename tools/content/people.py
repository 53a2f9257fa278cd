"""Builds the bodies of heroes: people with a face, in the clothes that content/heroes/clothes.txt has for them. Part of
tools/content.py."""
import re
from functools import cache
from math import asin, atan2, degrees, hypot
from typing import NamedTuple

from bodies import FOUR_LEGS, LARGE, SKIN, matrix, mirrored, product, shapes, template, two_legs
from fields import COLOR, SHAPE, joined, like, names, tables
from heroes import heroes
from picture_descriptions import COLORS, DARK, lines, mix

BOX, ROD = "Box", "Cylinder"


# ---- Moving and turning parts

def on(bone, *parts):
    """Attaches the parts to this bone, wherever they are."""
    return [(*part, bone) for part in parts]


def moved(part, by):
    return (part[0], tuple(a + b for a, b in zip(part[1], by)), *part[2:])


def scaled(part, factor, pivot):
    shape, place, size, *more = part
    return (shape, tuple(p + (a - p) * factor for a, p in zip(place, pivot)), tuple(v * factor for v in size), *more)


def turned(part, turn):
    """The part after a turn about the origin."""
    shape, place, size, color, *own = part
    rows = product(matrix(turn), matrix(own[0] if own else (0, 0, 0)))
    if abs(rows[1][2]) < 0.9999:
        angles = -asin(rows[1][2]), atan2(rows[0][2], rows[2][2]), atan2(rows[1][0], rows[1][1])
    else:   # it lies on its front or back, where turns about y and z are the same
        angles = -asin(round(rows[1][2])), atan2(-rows[2][0], rows[0][0]), 0
    place = tuple(row[0] for row in product(matrix(turn), [[v] for v in place]))
    return shape, place, size, color, tuple(round(degrees(angle), 1) for angle in angles)


def limb(shape, start, end, thick, color):
    """A part between two joints, which are inside it."""
    x, y, z = (b - a for a, b in zip(start, end))
    length = hypot(x, y, z)
    foot = tuple(a - v / length * thick / 2 for a, v in zip(start, (x, y, z)))
    return shape, foot, (thick, length + thick, thick), color, (degrees(atan2(z, y)), 0, -degrees(asin(x / length)))


# ---- People

class Figure(NamedTuple):
    """What "Person" in content/heroes/README.md describes."""
    height: float = 1.7
    wide: float = 0.62
    hem: float = 0.16
    above: float = 0
    coat: str = "cloth"
    sleeves: str = ""
    legs: str = "dark"
    boots: str = "#3B2A20"
    belt: str = "trim"


USUAL = Figure()


def places(figure):
    """Where clothes begin, and the bones that move them."""
    hip, shoulder = (figure.height * part + figure.above for part in (0.38, 0.75))
    wider = figure.wide / USUAL.wide
    hand = 0.29 * wider + 0.15, shoulder - 0.58, 0.09
    return {"head": ((0, figure.height * 0.78 + figure.above, 0), "Head"), "neck": ((0, shoulder, 0), "Torso"),
            "waist": ((0, hip, 0), "Torso"), "shoulder": ((0.3 * wider, shoulder, 0), "ArmRight"),
            "hand": (hand, "ArmRight"), "left": ((-hand[0], *hand[1:]), "ArmLeft"),
            "foot": ((0.15, figure.above, 0), "LegRight")}


def person(figure):
    """A coat with a belt, arms and legs."""
    hip, shoulder, wider = figure.height * 0.38, figure.height * 0.75, figure.wide / USUAL.wide
    flare, sleeves = 0.48 + figure.hem * 0.8, figure.sleeves or figure.coat
    body = on("Torso",
              (ROD + " round=0.8 top=1.3,1.12 belly=-0.04", (0, hip - 0.02, 0),
               (0.47 * wider, figure.height * 0.39, 0.34 * wider), figure.coat),
              (ROD + f" top={0.5 / flare:.2f},{0.43 / flare:.2f}", (0, hip - figure.hem, 0),
               (flare * wider, figure.hem + 0.08, flare * 0.82 * wider), figure.coat),
              (ROD + " round=0.6", (0, hip + 0.05, 0), (0.52 * wider, 0.09, 0.4 * wider), figure.belt))
    joint, elbow, wrist, hand = ((0.29 * wider + out, shoulder - down, ahead) for out, down, ahead in
                                 ((0, 0.07, 0), (0.11, 0.31, -0.02), (0.14, 0.48, 0.05), (0.15, 0.68, 0.09)))
    right = on("ArmRight", limb(ROD + " round=1 top=1.25,1.25", elbow, joint, 0.18, sleeves),
               limb(ROD + " round=0.5 top=0.75,0.75", wrist, elbow, 0.2, sleeves),
               (BOX + " round=0.9", hand, (0.17, 0.2, 0.19), SKIN)) + \
        on("LegRight", limb(ROD + " round=0.6 top=1.2,1.2", (0.145, 0.2, 0), (0.115, hip - 0.05, 0), 0.17, figure.legs),
           (BOX + " round=0.9 top=0.9,0.75", (0.155, 0, 0.05), (0.22, 0.16, 0.38), figure.boots))
    if figure.boots != "skin":
        right += on("LegRight", (ROD + " top=1.2,1.2 round=0.3", (0.15, 0.04, -0.01), (0.2, 0.24, 0.21), figure.boots))
    return [moved(part, (0, figure.above, 0)) for part in (*body, *right, *map(mirrored, right))]


@cache
def clothes():
    """The lines of clothes.txt by their names, each behind its place and its turn."""
    found = {}
    for line in lines("../heroes/clothes.txt"):
        if line[0] != " ":
            _, name, place, *turn = line.split()
            turn = tuple(map(float, turn[0].split(","))) if turn else None
        else:
            found.setdefault(name, []).append((place, turn, line))
    return found


def fitted(part, figure):
    """Clothes for the usual body, made to measure."""
    shape, (x, y, z), (w, h, d), *more = part
    wider, longer = figure.wide / USUAL.wide, figure.height / USUAL.height
    return shape, (x * wider, y * longer, z * wider), (w * wider, h * longer, d * wider), *more


def dressed(figure, looks):
    """A person with a face, and with the clothes of these names."""
    parts, begins = person(figure), places(figure)
    for place, turn, line in (one for look in ("face", *looks) for one in clothes().get(look, [])):
        part, = shapes([line.replace("*", "")])
        origin, bone = begins[place]
        if bone == "Torso":
            part = fitted(part, figure)
        if turn:
            part = turned(part, turn)
        part = (*moved(part, origin), bone)
        parts += [part, mirrored(part)] if "*" in line else [part]
    return parts


def seated(parts, figure, saddle):
    """The upper half of a person on a mount, where the head's bone moves it."""
    neck = 0, figure.height * 0.77, 0
    for *part, bone in parts:
        if not bone.startswith("Leg"):
            part = moved(scaled(part, LARGE, neck) if bone == "Head" else part, saddle)
            yield (*scaled(part, 1 / LARGE, FOUR_LEGS["Head"]), "Head")


# ---- Heroes and their skins

def colors_of(hero, skin):
    """The colors of a skin, by their words and numbers. Where the hero's three are colors of the usual card, those of
    the skin's card take their place."""
    sky, cloth, trim = skin["card"]
    face, hair = (skin.get(key, hero["portrait"][key]) for key in ("skin", "hair"))
    other = dict(zip(map(str.upper, hero["skins"][0]["card"]), skin["card"]))
    return COLORS | {"white": "#F6F4EE", "steel": "#8E9BAA", "cloth": cloth, "dark": mix(cloth, DARK, 0.45),
                     "trim": trim, "fur": mix(sky, DARK, 0.3), "hair": hair, "skin": face, SKIN: face} | \
        {i: other.get(color.upper(), color) for i, color in enumerate(hero["colors"])}


def make_skin(hero, number):
    """The bodies of one of the hero's skins, by their ids: for riders in the saddle, on foot, and the mount alone."""
    skin, body, figure = hero["skins"][number], hero["body"], Figure(**hero["body"]["person"])
    name, colors = skin["name"]["en"], colors_of(hero, skin)
    person = dressed(figure, hero["portrait"]["wears"] + skin.get("adds", []))

    def built(name, parts, *more):
        return template(name, [(*part[:3], colors.get(part[3], part[3]), *part[4:]) for part in parts], *more)

    # Bodies lean about their middle, so that heads, arms and legs stay at them.
    bones = two_legs(figure.height) | {"Torso": (0, figure.height * 0.54, 0)}
    bones = {bone: (x, y + figure.above, z) for bone, (x, y, z) in bones.items()}
    on_foot = person + shapes(body.get("parts", []))
    if "mount" not in body:
        return {skin["id"]: built(name, on_foot, "person", bones)}
    mount, forms = shapes(body["mount"]), hero["forms"]
    rider = [*seated(person, figure, (0, 0.87, -0.1)), *shapes(body["rider"])]
    return {skin["id"]: built(name, mount + rider, "rider", FOUR_LEGS),
            forms["hero"] * 100 + number: built(name + " on foot", on_foot, "person", bones),
            forms["vehicle"] * 100 + number: built("The mount of " + name, mount, "mount", FOUR_LEGS)}


def make(heroes):
    """The bodies of all heroes, by the names of their files below assets/."""
    return {f"actors/{id_}.prefab": text for hero in heroes for number in range(len(hero["skins"]))
            for id_, text in make_skin(hero, number).items()}


# ---- What is wrong in clothes.txt

def check_part(line, paints):
    if not like(SHAPE.replace(COLOR, r"(\w+|#[\da-fA-F]{6})"))(line):
        yield f"\"{line}\" has to be a part such as Box at=0,0,0 size=1,1,1 color=cloth."
    elif (paint := re.search(r"color=(\w+)", line)) and paint[1] not in paints:
        yield f"the color of \"{line}\" can't be {paint[1]}, only {joined(paints)}."


def faults():
    """A sentence for each fault."""
    known, begins = ["face", *names("part …", "pictures/parts.txt")], joined(tables()["Clothes"])
    paints = [word for word in colors_of(heroes()[0], heroes()[0]["skins"][0]) if str(word).isalpha()]
    found = []
    for line in lines("../heroes/clothes.txt"):
        if line[0] == " ":
            found += check_part(line.strip(), paints)
        elif not like(rf"part \w+ ({'|'.join(tables()['Clothes'])})( N,N,N)?")(line):
            found.append(f"a line can't be \"{line}\", only part, a name and {begins}, or begin with blanks.")
        elif line.split()[1] not in known:
            found.append(f"pictures/parts.txt has no part {line.split()[1]}.")
    return [f"content/heroes/clothes.txt: {fault}" for fault in found]
