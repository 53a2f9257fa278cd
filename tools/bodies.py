"""Builds the bodies of all actors from simple shapes, into assets/actors/.

Part of tools/content.py. Bodies by artists stay: only files that this tool has made are written again. What heroes look
like is in their files; all other actors are here.

A part has its shape, the place of its foot, its size and color; then, if it leans, the degrees about x, y and z; and
its bone, unless that is the one at its place. The clips of assets/actors/moves/ move the bones. What makes a shape
rounder, narrower or bent stands behind its name, as in BOX + " round=0.5 top=0.6,1": see engine/render/shape.h.
"""
from math import cos, radians, sin
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent
MARK = "# Made by tools/bodies.py."
SKIN, WOOD, IRON, GLIM, BOOTS = "#E8C39E", "#7A5B3C", "#8B8D8A", "#FFF3B0", "#3B2A20"
STEEL, RUST, BONE = "#6C7882", "#8A5A3C", "#F6F0DE"
SIDE = "#E8A13A"   # parts of this color show the actor's side
BOX, BALL, ROD, CONE, DOME = "Box", "Sphere", "Cylinder", "Cone", "Dome"
FORMS = "top=", "belly=", "round=", "bend=", "arc=", "hole="   # what may stand behind a shape
# It rises from its place. Its size says how wide a cloud is, how high clouds rise, and how many there are a second.
SMOKE = "Smoke"
# What is seen on a building that has lost a third and two thirds of its life, in files of their own.
HURT = "Worn", "Breaking"


def person(height=1.7, coat=0, legs=2, wide=0.62, head=SKIN):
    """Legs, a coat, arms and a head: what most heroes have in common."""
    hip, top = height * 0.38, height * 0.8 - 0.08
    return [(ROD, (-0.14, 0, 0), (0.2, hip, 0.2), legs), (ROD, (0.14, 0, 0), (0.2, hip, 0.2), legs),
            (ROD, (0, hip - 0.08, 0), (wide, height * 0.42, wide * 0.7), coat),
            (ROD, (-wide * 0.62, hip + 0.08, 0), (0.16, height * 0.34, 0.16), coat, (0, 0, -14)),
            (ROD, (wide * 0.62, hip + 0.08, 0), (0.16, height * 0.34, 0.16), coat, (0, 0, 14)),
            (BALL, (0, height * 0.78, 0), (0.42, 0.42, 0.42), head),
            # Boots, hands, round shoulders, a belt and a collar.
            (BOX, (-0.14, 0, 0.04), (0.24, 0.14, 0.32), BOOTS), (BOX, (0.14, 0, 0.04), (0.24, 0.14, 0.32), BOOTS),
            (BALL, (-wide * 0.68, hip - 0.04, 0), (0.19, 0.19, 0.19), SKIN),
            (BALL, (wide * 0.68, hip - 0.04, 0), (0.19, 0.19, 0.19), SKIN),
            (DOME, (0, top, 0), (wide, 0.16, wide * 0.7), coat),
            (ROD, (0, hip + 0.04, 0), (wide * 1.06, 0.1, wide * 0.76), 1),
            (ROD, (0, top + 0.02, 0), (wide * 0.72, 0.1, wide * 0.6), 1)]


def shapes(told, ids={"skin": SKIN, "wood": WOOD, "iron": IRON} | {str(i): i for i in range(3)}):
    """Parts from lines such as "Box at=0,1,0 size=1,1,1 colour=wood turn=0,0,45 round=0.5"."""
    def part(line):
        shape, *words = line.split()
        values = dict(word.split("=") for word in words)
        shape = " ".join([shape, *(word for word in words if word.startswith(FORMS))])
        colour = ids.get(values["colour"], values["colour"])
        return (shape, *(tuple(map(float, values[key].split(","))) for key in ("at", "size")), colour,
                *(tuple(map(float, values[key].split(","))) for key in ("turn",) if key in values),
                *(values[key] for key in ("bone",) if key in values))
    return [part(line) for line in told]


def on(bone, *parts):
    """Attaches the parts to this bone, wherever they are."""
    return [(*part, bone) for part in parts]


def hero_parts(body):
    figure = {key: SKIN if value == "skin" else value for key, value in body.get("person", {}).items()}
    return (person(**figure) if "person" in body else []) + shapes(body["parts"])


def with_face(parts, skin, hair, looks):
    """Adds eyes, hair and a beard, which players see from nearby."""
    (x, y, z), (w, h, d), _, *bone = next(part[1:] for part in parts if part[0] == BALL and part[3] == SKIN)
    face = [(BALL, (x + side * w * 0.2, y + h * 0.46, z + d * 0.42), (w * 0.14, h * 0.18, d * 0.12), "#22262E")
            for side in (-1, 1)]
    if d > 0.3:   # not inside a helmet
        face += [(DOME, (x, y + h * 0.6, z - d * 0.04), (w * 1.08, h * 0.5, d * 1.08), hair),
                 (BALL, (x, y + h * 0.08, z - d * 0.14), (w * 1.06, h * 0.98, d * 0.8), hair)]
    if "bob_hair" in looks:
        face.append((BALL, (x, y - h * 0.5, z - d * 0.3), (w * 1.1, h * 1.3, d * 0.5), hair))
    if "long_hair" in looks:   # down the back, and over both shoulders
        face += on("Head", (BALL, (x, y - h * 1.35, z - d * 0.5), (w * 1.2, h * 2.2, d * 0.5), hair),
                   *((BALL, (x + side * w * 0.48, y - h * 0.9, z + d * 0.1), (w * 0.36, h * 1.6, d * 0.4), hair)
                     for side in (-1, 1)))
    if "beard" in looks:
        face.append((BALL, (x, y - h * 0.2, z + d * 0.2), (w * 0.72, h * 0.6, d * 0.6), hair))
    if "stubble" in looks:
        face.append((BALL, (x, y - h * 0.02, z + d * 0.06), (w * 0.84, h * 0.42, d * 0.9), hair))
    return [*((*part[:3], skin if part[3] == SKIN else part[3], *part[4:]) for part in parts),
            *((*part, *bone) for part in face)]


# The points about which the bones of somebody on two legs turn, by their height.
def two_legs(height=1.7, wide=0.62):
    hip, shoulder = height * 0.38, height * 0.75
    return {"Torso": (0, hip, 0), "Head": (0, height * 0.77, 0), "ArmLeft": (-wide * 0.55, shoulder, 0),
            "ArmRight": (wide * 0.55, shoulder, 0), "LegLeft": (-0.14, hip, 0), "LegRight": (0.14, hip, 0)}


def four_legs(neck, hip=0.7, wide=0.34, front=0.6, arm=(0, 1, 0)):
    return {"Torso": (0, hip, 0), "Head": neck, "LegLeft": (-wide, hip, front), "LegRight": (wide, hip, front),
            "HindLeft": (-wide, hip, -front), "HindRight": (wide, hip, -front),
            "ArmLeft": (-arm[0], *arm[1:]), "ArmRight": arm}


FOUR_LEGS = four_legs((0, 1.35, -0.1))


def bone_of(part, bones):
    """The bone that moves a part: legs stand on the ground, things are held at the sides, hats and faces are above the
    neck."""
    if part[-1] in bones:
        return part[-1]
    _, (x, y, z), (w, h, d), *_ = part
    leg, neck = bones["LegLeft"][1], bones["Head"][1]
    if "HindLeft" in bones:
        if y < 0.1 and w < 0.4:
            return ("Leg" if z > 0 else "Hind") + ("Left" if x < 0 else "Right")
        return "Head" if y >= neck - 0.05 and z < 0.5 else "Torso"
    if y < 0.05 and w < 0.3 and abs(x) < 0.3 and h < leg * 1.6:
        return "LegLeft" if x < 0 else "LegRight"
    if w < 0.6 and x >= 0.3 and y < neck + 0.3:
        return "ArmRight"
    if w < 0.6 and x <= -0.3 and y < neck + 0.3:
        return "ArmLeft"
    return "Head" if y >= neck - 0.12 and abs(x) < 0.4 else "Torso"


def soldier(*more):
    """A float with eyes and legs."""
    return [(BOX, (x, 0.74, 0.31), (0.13, 0.16, 0.08), BONE) for x in (-0.13, 0.13)] + \
           [(BOX, (x, 0.75, 0.35), (0.07, 0.1, 0.06), "#22262E") for x in (-0.13, 0.13)] + \
           [part for x in (-0.13, 0.13)
            for part in ((BOX, (x, 0, 0), (0.12, 0.45, 0.12), WOOD), (BOX, (x, 0, 0.05), (0.19, 0.1, 0.28), BOOTS))] + \
           [(BALL, (0, 0.35, 0), (0.72, 0.72, 0.72), SIDE), (ROD, (0, 0.6, 0), (0.76, 0.11, 0.76), BONE), *more]


def around(count, far, first=0):
    """Places in a circle, each with the angle at which a thing there looks outwards."""
    return [(far * sin(radians(turn)), far * cos(radians(turn)), turn)
            for turn in (first + 360 * i / count for i in range(count))]


def valance(y, wide, count):
    """Cloth that hangs from the edge of a roof."""
    return [(BOX, (x, y, z), (wide * 3 / count, 0.3, 0.06), BONE if i % 2 else SIDE, (0, turn, 0))
            for i, (x, z, turn) in enumerate(around(count, wide / 2 - 0.02))]


def flames(y, far):
    return [(CONE, (x, y, z), (wide, high, wide), colour) for x, z, _ in around(3, far, 40)
            for wide, high, colour in ((0.44, 0.62, "#F2641E"), (0.26, 0.86, "#FFC23A"))]


def post(height, top, beams, gallery=0):
    """A lamp above a roof in the colors of its side, on tarred beams. It shows how damaged it is."""
    tar, plank = "#5E4630", "#9A7448"
    roof = height - 0.42
    legs = [(("ArmLeft", "ArmRight", "Torso")[min(i, 2)], x, z) for i, (x, z, _) in enumerate(around(beams, 0.62))]
    braces = [(BOX, (0, 1.5 - 0.28 * i, 0), (1.5, 0.14, 0.12), tar, (0, turn, 0))
              for i, turn in enumerate((30, 90, 150))]
    banner = [(BOX, (0, 1.2, 0), (0.1, 1.7, 0.62), SIDE), (BOX, (0, 1.55, 0), (0.14, 0.36, 0.36), BONE),
              (BOX, (0, 2.86, 0), (0.16, 0.14, 1.3), tar)]
    thick = {2: 0.56, 3: 0.46, 5: 0.32}[beams]
    return [part for bone, x, z in legs
            for part in on(bone, (ROD, (x, 0.4, z), (thick, roof - 0.3, thick), tar),
                           (BOX, (x, 0.9, z), (thick * 1.1, 0.16, thick * 1.1), IRON))] + \
        on("Torso", (ROD, (0, 0, 0), (2.6, 0.3, 2.6), IRON), (ROD, (0, 0.3, 0), (2.1, 0.22, 2.1), "#B5AE9C"),
           *((BOX, (x, 0, z), (0.5, 0.42, 0.42), "#9C9686" if i % 2 else "#7C8088", (0, turn + 9 * i, 0))
             for i, (x, z, turn) in enumerate(around(7, 1.2, 20))),
           *(banner if beams == 2 else braces)) + \
        (on("Torso", (ROD, (0, gallery, 0), (2.5, 0.14, 2.5), plank),
            *((BOX, (x, gallery + 0.1, z), (0.56, 0.26, 0.08), SIDE if i % 2 else BONE, (0, turn, 0))
              for i, (x, z, turn) in enumerate(around(12, 1.2)))) if gallery else []) + \
        on("Head", (CONE, (0, roof, 0), (2.3, 0.86, 2.3), SIDE), *valance(roof - 0.22, 2.3, 12),
           (ROD, (0, height - 0.02, 0), (0.86 * top + 0.3, 0.18, 0.86 * top + 0.3), "#46505A"),
           (BALL, (0, height + 0.1, 0), (top, top, top), GLIM),
           *((BOX, (x * top, height + 0.1, z * top), (0.09, top * 0.62, 0.09), "#46505A", (0, turn, 0))
             for x, z, turn in around(4, 0.5, 45))) + \
        on("Worn",
           *((BOX, (x, roof + 0.34, z), (0.5, 0.1, 0.62), "#3A2A22", (34, turn, 12))
             for x, z, turn in around(3, 0.72, 100)),
           *((BOX, (x, 0.1, z), (0.2, 0.16, 1.1), tar, (0, turn + 70, 8)) for x, z, turn in around(3, 1.35, 170))) + \
        on("Breaking",
           *((BOX, (x, roof + 0.38, z), (0.62, 0.1, 0.74), "#241A16", (34, turn, -9))
             for x, z, turn in around(3, 0.7, 160)),
           *flames(roof + 0.3, 0.8), (SMOKE, (0.3, roof + 0.7, 0.3), (1.1, 2.6, 4), "#2E2A28B0"))


def crab():
    """It lives in a sea chest, with claws, legs and eyes sticking out."""
    shell, lid, gold = "#C8452F", "#8F5E3A", "#E0AE3C"
    sides = [part for name, side in (("Left", -1), ("Right", 1)) for part in
             on("Leg" + name,
                *((BOX, (side * 0.98, 0, z), (0.12, 0.72, 0.14), "#8E2F22", (0, 0, side * 46))
                  for z in (-0.32, 0, 0.32))) +
             on("Arm" + name, (BOX, (side * 0.46, 0.4, 0.26), (0.16, 0.5, 0.16), shell, (62, side * 48, 0)),
                (BALL, (side * 0.82, 0.42, 0.66), (0.46, 0.36, 0.5), shell),
                (CONE, (side * 0.95, 0.62, 0.8), (0.26, 0.56, 0.2), shell, (90, side * -16, 0)),
                (CONE, (side * 0.68, 0.62, 0.8), (0.2, 0.46, 0.18), "#F0B49A", (90, side * 8, 0)))]
    return sides + on("Torso", (BOX, (0, 0.24, 0), (1.16, 0.46, 0.78), WOOD),
                      (ROD, (0.58, 0.7, 0), (0.78, 1.16, 0.78), lid, (0, 0, 90)),
                      *((ROD, (x + 0.06, 0.7, 0), (0.84, 0.12, 0.84), gold, (0, 0, 90)) for x in (-0.36, 0.36)),
                      (BOX, (0, 0.52, 0.4), (0.22, 0.28, 0.1), gold),
                      *((BOX, (x, 0.5, 0.46), (0.07, 0.7, 0.07), shell) for x in (-0.2, 0.2)),
                      *((BALL, (x, 1.14, 0.46), (0.23, 0.23, 0.23), BONE) for x in (-0.2, 0.2)),
                      *((BOX, (x, 1.23, 0.54), (0.09, 0.1, 0.07), "#22262E") for x in (-0.2, 0.2)))


def hound():
    """Made of weed, which hangs from its back."""
    fur, weed = "#3F7350", "#9A6A2C"
    return [part for name, z in (("Leg", 0.36), ("Hind", -0.42)) for side, x in (("Left", -0.2), ("Right", 0.2))
            for part in on(name + side, (BOX, (x, 0, z), (0.16, 0.56, 0.18), fur),
                           (BOX, (x, 0, z + 0.05), (0.19, 0.1, 0.26), weed))] + \
        on("Torso", (BALL, (0, 0.38, -0.1), (0.5, 0.46, 1.16), fur), (BALL, (0, 0.36, 0.28), (0.6, 0.6, 0.6), fur),
           (BALL, (0, 0.66, -0.5), (0.2, 0.68, 0.22), fur, (-42, 0, 0)),
           (BALL, (0, 1.02, -0.9), (0.24, 0.42, 0.26), weed, (-16, 0, 0)),
           *((CONE, (side * 0.1, 0.76, z), (0.1, 0.6, 0.3), weed, (0, 0, side * -140)) for z in (-0.34, 0.02)
             for side in (-1, 1))) + \
        on("Head", (BALL, (0, 0.74, 0.6), (0.48, 0.44, 0.48), fur),
           (BALL, (0, 0.75, 0.94), (0.26, 0.23, 0.56), "#C9A055"),
           (BALL, (0, 0.86, 1.16), (0.14, 0.12, 0.12), "#22262E"),
           *((CONE, (x, 1.04, 0.58), (0.2, 0.34, 0.12), fur, (-12, 0, -70 * x)) for x in (-0.17, 0.17)),
           *((BOX, (x, 1, 0.77), (0.13, 0.09, 0.08), "#FFD84A") for x in (-0.12, 0.12)))


def heron():
    """Made of rusting iron, on red legs."""
    iron, dark, red = "#9DB0C2", "#5F7182", "#D2412F"
    return [part for side, x in (("Left", -0.15), ("Right", 0.15)) for part in
            on("Leg" + side, (ROD, (x, 0, 0), (0.09, 1.1, 0.09), red), (BOX, (x, 0, 0.1), (0.2, 0.05, 0.4), red)) +
            on("Arm" + side, (BALL, (x * 1.7, 1.02, -0.26), (0.18, 0.44, 1.06), dark, (-10, x * -30, 0)))] + \
        on("Torso", (BALL, (0, 0.96, -0.1), (0.62, 0.56, 1.1), iron, (-10, 0, 0)),
           (CONE, (0, 1.24, -0.5), (0.42, 0.72, 0.16), RUST, (-104, 0, 0))) + \
        on("Head", (ROD, (0, 1.24, 0.26), (0.2, 0.56, 0.2), iron, (44, 0, 0)),
           (ROD, (0, 1.6, 0.62), (0.17, 0.46, 0.17), iron, (-8, 0, 0)),
           (BALL, (0, 1.96, 0.62), (0.3, 0.28, 0.42), iron),
           (CONE, (0, 2.1, 0.76), (0.17, 0.84, 0.15), "#E8A92E", (98, 0, 0)),
           (CONE, (0, 2.18, 0.54), (0.12, 0.56, 0.08), "#2E3A46", (-112, 0, 0)),
           *((BOX, (x, 2.1, 0.74), (0.06, 0.08, 0.08), "#22262E") for x in (-0.13, 0.13)))


# Couriers, with what was bought
def fox():
    fur, dark, bag = "#D9682B", "#3B2A20", "#B98A4E"
    return [part for name, z in (("Leg", 0.24), ("Hind", -0.24)) for side, x in (("Left", -0.13), ("Right", 0.13))
            for part in on(name + side, (BOX, (x, 0, z), (0.1, 0.32, 0.1), dark))] + \
        on("Torso", (BALL, (0, 0.2, 0), (0.42, 0.42, 0.84), fur), (BALL, (0, 0.2, 0.24), (0.32, 0.34, 0.36), BONE),
           (BALL, (0, 0.4, -0.62), (0.26, 0.26, 0.6), fur, (28, 0, 0)),
           (BALL, (0, 0.58, -0.86), (0.18, 0.18, 0.26), BONE, (28, 0, 0)),
           *((BOX, (0.25 * x, 0.26, -0.06), (0.14, 0.26, 0.32), bag, (0, 0, 10 * x)) for x in (-1, 1)),
           (BOX, (0, 0.58, -0.06), (0.5, 0.06, 0.14), "#7A3F1D")) + \
        on("Head", (BALL, (0, 0.42, 0.42), (0.4, 0.34, 0.4), fur), (BALL, (0, 0.44, 0.62), (0.17, 0.14, 0.22), BONE),
           (BOX, (0, 0.5, 0.72), (0.08, 0.07, 0.07), dark),
           *((BOX, (x, 0.6, 0.58), (0.06, 0.08, 0.06), "#22262E") for x in (-0.1, 0.1)),
           *((CONE, (x, 0.7, 0.42), (0.14, 0.22, 0.1), dark) for x in (-0.13, 0.13)))


def owl():
    brown, dark, pale = "#8A6B45", "#5E452D", "#E8D8B4"
    return [(BALL, (0, 0.05, 0), (0.56, 0.72, 0.5), "#7A5B3C"), (BALL, (0, 0.62, 0.02), (0.5, 0.44, 0.46), brown),
            (BALL, (0, 0.14, 0.12), (0.4, 0.5, 0.36), pale),
            *on("Head",
                *(part for x in (-1, 1)
                  for part in ((BALL, (0.12 * x, 0.74, 0.19), (0.21, 0.21, 0.1), GLIM),
                               (BOX, (0.12 * x, 0.8, 0.27), (0.08, 0.1, 0.06), "#22262E"),
                               (CONE, (0.17 * x, 0.9, 0.04), (0.12, 0.16, 0.1), dark))),
                (CONE, (0, 0.78, 0.25), (0.09, 0.15, 0.08), "#E8A020", (100, 0, 0))),
            *on("ArmLeft", (BALL, (-0.46, 0.24, -0.08), (0.62, 0.16, 0.46), dark, (8, 0, -24))),
            *on("ArmRight", (BALL, (0.46, 0.24, -0.08), (0.62, 0.16, 0.46), dark, (8, 0, 24))),
            *on("Torso", (BOX, (0, 0, 0.3), (0.44, 0.28, 0.07), BONE, (-16, 0, 0)),
                (BOX, (0, 0.1, 0.33), (0.1, 0.1, 0.06), "#C0392B", (-16, 0, 0)))]


def turtle():
    green, plate = "#7FA05A", "#67924F"
    return [part for name, z in (("Leg", 0.32), ("Hind", -0.32)) for side, x in (("Left", -0.32), ("Right", 0.32))
            for part in on(name + side, (BOX, (x, 0, z), (0.2, 0.18, 0.24), green))] + \
        on("Torso", (DOME, (0, 0.12, 0), (0.9, 0.56, 1), "#4F7A46"), (ROD, (0, 0.1, 0), (0.96, 0.09, 1.06), "#C9A055"),
           *((BOX, (x, 0.34, z), (0.24, 0.1, 0.24), plate, (40 * z / 0.32, turn, 0)) for x, z, turn in around(6, 0.32)),
           (BOX, (0, 0.62, -0.04), (0.42, 0.34, 0.42), "#B98A4E", (0, 14, 0)),
           *((BOX, (0, 0.61, -0.04), size, "#C0392B", (0, 14, 0))
             for size in ((0.44, 0.35, 0.08), (0.08, 0.35, 0.44)))) + \
        on("Head", (BALL, (0, 0.2, 0.6), (0.34, 0.32, 0.4), green),
           *((BOX, (x, 0.38, 0.72), (0.07, 0.09, 0.07), "#22262E") for x in (-0.1, 0.1)))


# Units whose bones aren't where a soldier's are, and units that move in another way.
JOINTS = {
    1: four_legs((0, 0.5, 0.3), 0.32, 0.13, 0.24), 3: four_legs((0, 0.34, 0.44), 0.18, 0.32, 0.32),
    4401: two_legs(1.1) | {"ArmLeft": (-0.46, 0.46, 0.26), "ArmRight": (0.46, 0.46, 0.26)},
    4402: four_legs((0, 0.8, 0.44), 0.56, 0.2, 0.4),
    4403: four_legs((0, 1.26, 0.26), 1.1, 0.15, 0, (0.3, 1.4, 0.1)),
    4501: two_legs(2.4),
}
MOVES = {1: "beast", 3: "beast", 4402: "beast", 4403: "beast", 4502: "building"}
UNITS = {
    4401: crab(), 4402: hound(), 4403: heron(),
    # With a pike and a shield; with a pump on its back; with a ram on a barrow.
    4001: soldier((ROD, (0.46, 0.522, -0.62), (0.09, 1.3, 0.09), "#B98A52", (62, 0, 0)),
                  (CONE, (0.46, 1.132, 0.528), (0.16, 0.42, 0.16), "#F4F7F9", (62, 0, 0)),
                  (ROD, (-0.42, 0.62, 0.16), (0.62, 0.08, 0.62), BONE, (90, -24, 0)),
                  (BOX, (-0.45, 0.52, 0.24), (0.2, 0.2, 0.08), SIDE, (0, -24, 0))),
    4002: soldier((ROD, (0.36, 0.62, 0), (0.15, 0.86, 0.15), "#C08A3A", (80, 0, 0)),
                  (CONE, (0.36, 0.78, 0.98), (0.3, 0.3, 0.3), "#C08A3A", (-100, 0, 0)),
                  *on("Torso", (ROD, (0, 0.5, -0.4), (0.42, 0.54, 0.36), "#C08A3A"),
                      (BOX, (0, 1, -0.4), (0.2, 0.07, 0.2), "#5E4630"))),
    4003: soldier(*on("Torso", (BOX, (0, 0.26, 0.78), (0.78, 0.26, 0.8), WOOD),
                      (BOX, (0, 0.5, 0.78), (0.9, 0.08, 0.16), IRON), (BOX, (0, 0.36, 0.3), (0.98, 0.08, 0.5), WOOD),
                      (ROD, (0, 0.62, 0.3), (0.36, 1.1, 0.36), "#8F6440", (90, 0, 0)),
                      (BALL, (0, 0.38, 1.4), (0.5, 0.48, 0.44), "#59636D"),
                      (ROD, (0.06, 0.2, 1.16), (0.4, 0.12, 0.4), BOOTS, (0, 0, 90)))),
    4201: post(2.6, 0.8, 3), 4202: post(3.1, 0.95, 5, 1.5), 4203: post(3.6, 1.1, 2),
    1: fox(), 2: owl(), 3: turtle(),
    # An anchor that walks on its flukes and drags its chain.
    4501: on("Torso", (ROD, (0, 0.7, 0), (0.4, 2, 0.4), STEEL), (BOX, (0, 2.1, 0), (1.9, 0.24, 0.26), WOOD),
             (ROD, (0, 2.95, -0.08), (0.64, 0.16, 0.64), STEEL, (90, 0, 0)),
             (ROD, (0, 2.95, -0.1), (0.34, 0.2, 0.34), "#2E3A46", (90, 0, 0)),
             (BALL, (0, 0.55, 0), (0.8, 0.7, 0.7), STEEL),
             *((BOX, (x, 1.56, 0.17), (0.16, 0.12, 0.1), GLIM, (0, 0, 110 * x)) for x in (-0.11, 0.11)),
             *((BALL, (0.1 * (i % 2), 0, -0.6 - 0.3 * i), (0.24, 0.2, 0.34), RUST) for i in range(4))) +
          [part for bone, x in (("LegLeft", -1), ("LegRight", 1)) for part in
           on(bone, (ROD, (0, 0.9, 0), (0.36, 1.2, 0.36), STEEL, (0, 0, -118 * x)),
              (DOME, (1.1 * x, 0, 0), (0.8, 0.5, 0.8), RUST),
              (CONE, (1.16 * x, 0.34, 0), (0.6, 0.86, 0.36), STEEL, (0, 0, -14 * x)))],
    # A white mountain of plates with one eye, open at the top.
    4502: on("Torso", (CONE, (0, 0, 0), (3.6, 3, 3.6), BONE), (ROD, (0, 1.75, 0), (1.5, 1.22, 1.5), "#CFC4AE"),
             (ROD, (0, 2.95, 0), (1.14, 0.08, 1.14), "#4A3F3A"),
             *((BOX, (1.72 * x, 0, 1.72 * z), (0.34, 2, 0.2), "#CFC4AE", (-31, turn, 0))
               for x, z, turn in ((0.81, 0.59, 54), (0.95, -0.31, 108), (0, -1, 180), (-0.95, -0.31, 252),
                                  (-0.81, 0.59, 306))),
             (BALL, (0, 0.75, 1), (1.1, 0.95, 0.6), "#E88AA8"), (BALL, (0, 1.32, 1.2), (0.4, 0.36, 0.3), "#22262E"),
             *((CONE, (x, 0, z), (0.9, 0.9, 0.9), "#CFC4AE")
               for x, z in ((-1.5, 0.7), (1.5, 0.7), (-1.2, -1.2), (1.2, -1.2)))),
    # A straw hive on three legs, and a sack with a painted face.
    4101: on("Torso", *((BOX, (x, 0, z), (0.1, 0.4, 0.1), WOOD) for x, z in ((0, 0.3), (0.28, -0.2), (-0.28, -0.2))),
             (ROD, (0, 0.3, 0), (0.94, 0.12, 0.94), SIDE),
             (DOME, (0, 0.4, 0), (0.86, 0.9, 0.86), "#D9AE52"),
             *((ROD, (0, y, 0), (wide, 0.05, wide), "#A87A34")
               for y, wide in ((0.62, 0.86), (0.86, 0.76), (1.08, 0.58))),
             (BALL, (0, 0.44, 0.34), (0.26, 0.3, 0.18), "#22262E")),
    4102: on("Torso", (BALL, (0, -0.06, 0), (0.86, 0.94, 0.74), "#D9B45C"),
             (ROD, (0, 0.8, 0), (0.26, 0.1, 0.26), "#7A3F1D"),
             (CONE, (0, 1.14, 0), (0.46, 0.4, 0.38), "#D9B45C", (180, 0, 0)),
             *((BOX, (x, 0.5, 0.3), (0.1, 0.14, 0.08), "#22262E") for x in (-0.15, 0.15)),
             *((BOX, (x, 0.3, 0.33), (0.18, 0.05, 0.08), "#22262E", (0, 0, 300 * x)) for x in (-0.08, 0.08))),
    # A lamp in a cage.
    4602: [(ROD, (0, 0, 0), (0.08, 0.9, 0.08), WOOD), (ROD, (0, 0.84, 0), (0.44, 0.07, 0.44), IRON),
           (BALL, (0, 0.9, 0), (0.3, 0.34, 0.3), GLIM), (CONE, (0, 1.24, 0), (0.5, 0.24, 0.5), "#3E6FA8")] +
          [(BOX, (x, 0.88, z), (0.04, 0.4, 0.04), IRON) for x in (-0.15, 0.15) for z in (-0.15, 0.15)],
    # A jointed figure with a target on its belly.
    4701: [part for x in (-1, 1)
           for part in ((ROD, (0.14 * x, 0, 0), (0.16, 0.64, 0.16), WOOD),
                        (BALL, (0.14 * x, 0.26, 0), (0.21, 0.2, 0.21), "#5E452D"),
                        (BALL, (0.36 * x, 1.14, 0), (0.22, 0.22, 0.22), "#5E452D"),
                        (ROD, (0.4 * x, 0.62, 0), (0.14, 0.6, 0.14), WOOD, (0, 0, 12 * x)))] +
          [(ROD, (0, 0.6, 0), (0.56, 0.7, 0.42), WOOD), (BALL, (0, 1.36, 0), (0.42, 0.44, 0.42), "#A8835A"),
           (ROD, (0, 0.95, 0.2), (0.48, 0.03, 0.48), BONE, (90, 0, 0)),
           (ROD, (0, 0.95, 0.22), (0.3, 0.03, 0.3), "#C0392B", (90, 0, 0)),
           (ROD, (0, 0.95, 0.24), (0.12, 0.03, 0.12), BONE, (90, 0, 0))],
    # A piece of a sluice, the same from all sides: they stand in rows.
    4801: [(ROD, (x, 0, z), (0.3, 1.5, 0.3), IRON) for x in (-0.6, 0.6) for z in (-0.6, 0.6)] +
          [(BOX, (0, 0, 0), (1.2, 1.2, 1.2), WOOD), (BOX, (0, 0.5, 0), (1.26, 0.22, 1.26), SIDE),
           (BOX, (0, 1.2, 0), (1.4, 0.12, 1.4), IRON)] +
          [(BOX, (0, 1.3, z), (1.24, 0.06, 0.28), colour)
           for z, colour in ((-0.47, WOOD), (-0.16, "#8A6542"), (0.16, WOOD), (0.47, "#8A6542"))] +
          [(ROD, (0, 1.35, 0), (0.8, 0.08, 0.8), SIDE), (ROD, (0, 1.42, 0), (0.4, 0.08, 0.4), IRON)],
    4302: [(ROD, (0, 0, 0), (2.2, 0.2, 2.2), "#7C8088"),
           *on("Torso",
               *((BOX, (x, 0.14, z), (0.34, 0.2, 0.3), "#FF9A3A" if i % 2 else "#3A2A22", (0, turn, 0))
                 for i, (x, z, turn) in enumerate(around(12, 0.96)))),
           (BALL, (0, 0.2, 0), (1.8, 1.5, 1.8), "#C27A42"), (ROD, (0, 0.8, 0), (1.86, 0.24, 1.86), SIDE),
           (ROD, (0, 1.55, 0), (1.0, 0.1, 1.0), "#8A4E2A"), (BALL, (0, 1.6, 0), (0.2, 0.2, 0.2), GLIM),
           (CONE, (0.7, 0.7, 0), (0.5, 1.1, 0.44), "#C27A42", (0, 0, -52)),
           (BOX, (0, 2.1, 0), (1.3, 0.1, 0.14), "#2E3A46"),
           *((BOX, (x, 1.3, 0), (0.1, 0.86, 0.14), "#2E3A46") for x in (-0.6, 0.6)),
           (SMOKE, (1.62, 1.45, 0), (0.5, 1.6, 4), "#FFFFFFA0")],
}
# Bodies for units that have none of their own yet, by their kind.
KINDS = {
    # It stands where heroes come to life, and is low enough not to hide them.
    "HOME": [*on("Torso", (ROD, (0, 0, 0), (4, 0.44, 4), "#7C8088"), (ROD, (0, 0.44, 0), (3.6, 0.2, 3.6), "#B5AE9C"),
                 (ROD, (0, 0.6, 0), (3.1, 0.08, 3.1), SIDE), (ROD, (0, 0.62, 0), (2.7, 0.1, 2.7), "#CFC6B0"),
                 *((BOX, (x, 0.4, z), (0.6, 0.5, 0.34), "#9C9686", (0, turn, 0)) for x, z, turn in around(8, 1.76)),
                 *(part for x, z, turn in around(4, 1.78, 22.5)
                   for part in ((BOX, (x, 0.4, z), (0.4, 0.95, 0.4), "#7C8088", (0, turn, 0)),
                                (BOX, (x, 1.35, z), (0.26, 0.26, 0.26), GLIM, (0, turn, 0)))),
                 (ROD, (0, 0.7, 0), (1.9, 0.75, 1.9), "#E4DAC2"),
                 *((BOX, (x, 0.84, z), (0.3, 0.42, 0.08), "#FFC95A", (0, turn, 0)) for x, z, turn in around(7, 0.93))),
             *on("Head", (CONE, (0, 1.36, 0), (2.7, 0.64, 2.7), SIDE), *valance(1.18, 2.7, 14),
                 (ROD, (0, 1.78, 0), (0.72, 0.14, 0.72), "#46505A"), (BALL, (0, 1.85, 0), (0.6, 0.6, 0.6), GLIM)),
             *on("Worn",
                 *((BOX, (x, 1.56, z), (0.6, 0.08, 0.7), "#3A2A22", (27, turn, 12))
                   for x, z, turn in around(3, 0.8, 100)),
                 *((BOX, (x, 0.5, z), (0.4, 0.3, 0.5), "#7C8088", (20, turn + 40, 12))
                   for x, z, turn in around(5, 1.5, 10))),
             *on("Breaking",
                 *((BOX, (x, 1.6, z), (0.7, 0.08, 0.8), "#241A16", (27, turn, -9))
                   for x, z, turn in around(3, 0.78, 160)),
                 *flames(1.5, 0.86), (SMOKE, (0.5, 2, 0.3), (1.4, 3, 4), "#2E2A28B0"))],
    "TOWER": post(3, 0.9, 3),
    "BOSS": [(BALL, (0, 0, 0), (2.4, 2.2, 2.8), "#5E7A46"), (BALL, (0, 1.2, 1.3), (1.2, 1.1, 1.2), "#4F8FA3"),
             (CONE, (-0.4, 2.1, 1.4), (0.3, 0.8, 0.3), "#F6F0DE"), (CONE, (0.4, 2.1, 1.4), (0.3, 0.8, 0.3), "#F6F0DE")],
    "MONSTER": [(BALL, (0, 0, 0), (1.1, 1.0, 1.3), "#8A6B45"), (BALL, (0, 0.55, 0.6), (0.6, 0.6, 0.6), "#D9C79A"),
                (CONE, (-0.2, 1.0, 0.6), (0.14, 0.35, 0.14), "#F6F0DE"),
                (CONE, (0.2, 1.0, 0.6), (0.14, 0.35, 0.14), "#F6F0DE")],
    "PET": [(BALL, (0, 0.1, 0), (0.5, 0.5, 0.7), "#D2483F"), (BALL, (0, 0.45, 0.3), (0.34, 0.34, 0.34), "#F0C93C")],
    "EYE": [(ROD, (0, 0, 0), (0.08, 0.9, 0.08), WOOD), (ROD, (0, 0.84, 0), (0.3, 0.06, 0.3), IRON),
            (BALL, (0, 0.86, 0), (0.3, 0.28, 0.3), GLIM), (CONE, (0, 1.09, 0), (0.36, 0.12, 0.36), "#59636D")],
    # A counter and crates below a striped awning. It is drawn with the ground.
    "SHOP": [(BOX, (0, 0, 0.5), (2.3, 0.86, 0.7), WOOD), (BOX, (0, 0.86, 0.5), (2.5, 0.1, 0.9), "#C49A62"),
             *((BOX, (x, 0, z), (0.12, high, 0.12), "#5E4630") for x in (-1.15, 1.15)
               for z, high in ((0.95, 1.45), (0.05, 1.75))),
             *((BOX, (0.5 * i - 1, 1.6, 0.6), (0.5, 0.1, 1.3), "#F6F0DE" if i % 2 else "#2FA39E", (17, 0, 0))
               for i in range(5)),
             *((BOX, (0.5 * i - 1, 1.18, 1.22), (0.48, 0.3, 0.06), "#2FA39E" if i % 2 else "#F6F0DE")
               for i in range(5)),
             (BOX, (-0.7, 0, -0.55), (0.8, 0.8, 0.8), "#A87A48", (0, 12, 0)),
             (BOX, (1.7, 0, 0.1), (0.62, 0.62, 0.62), "#A87A48", (0, 24, 0)),
             (ROD, (1.72, 0, 0.95), (0.62, 0.78, 0.62), "#8F6440"), (ROD, (1.72, 0.5, 0.95), (0.66, 0.1, 0.66), IRON),
             (BALL, (-1.72, 0, 0.8), (0.7, 0.7, 0.7), SIDE), (ROD, (-1.72, 0.28, 0.8), (0.73, 0.14, 0.73), BONE),
             *((BOX, (x, 0.96, 0.5), (0.3, 0.2, 0.3), colour)
               for x, colour in ((-0.8, "#D2483F"), (-0.1, "#F0C93C"), (0.7, "#3E6FA8"))),
             (BOX, (1.15, 1.6, 0.05), (0.08, 0.8, 0.08), "#5E4630"), (BOX, (0.85, 2, 0.05), (0.6, 0.36, 0.05), SIDE)],
}
OTHER = [(BALL, (0, 0, 0), (0.8, 0.8, 0.8), IRON)]


def numbers(values):
    return ",".join(f"{v:g}" for v in values)


def upper_end(part):
    kind, (_, y, _), (w, h, d), *more = part
    if kind == SMOKE:
        return y
    x, _, z = next((map(radians, word) for word in more if isinstance(word, tuple)), (0, 0, 0))
    return y + h * max(cos(x) * cos(z), 0) + w / 2 * abs(sin(z)) + d / 2 * abs(sin(x))


def smoke(at, size, colour):
    wide, high, rate = size
    values = {"position": at, "texture": "ui/effects/puff", "additive": "false", "direction": 90, "spread": 26,
              "loop": "true", "rate": f"{rate:g}", "most": 12, "lifetime": "1.4,2.2",
              "speed": f"{high * 0.4:g},{high * 0.7:g}", "size": f"{wide * 0.7:g},{wide:g}", "endSize": 2.2,
              "spin": "-30,30", "area": f"{wide * 0.4:g},0.1", "color": colour, "endColor": f"{colour[:7]}00"}
    return ["ParticleSystem Smoke " + " ".join(f"{key}={value}" for key, value in values.items()),
            "    + Billboard type=Norm"]


def drawn(parts, pivot, colours):
    """The lines of a bone's parts."""
    lines = []
    for shape, place, size, colour, *more in sorted(parts, key=lambda part: part[0] == SMOKE):
        turn = next((f" turn={numbers(word)}" for word in more if isinstance(word, tuple)), "")
        at = numbers(place[i] - pivot[i] for i in range(3))
        colour = colours[colour] if isinstance(colour, int) else colour
        if shape == SMOKE:
            lines += smoke(at, size, colour)
        else:
            lines.append(f"+ Shape kind={shape} size={numbers(size)} at={at} color={colour}{turn}"
                         + " side" * (colour == SIDE))
    return lines


def template(name, parts, colours, moves="fighter", bones=None, room=0):
    """`moves` is a file of assets/actors/moves: people and mounts have an animator, all others play its clips. `room`
    is the space between the top and what hangs over the head."""
    top = max(map(upper_end, parts))
    face = next((place[1] for shape, place, size, *_ in parts if shape == BALL and size[0] in (0.42, 0.4, 0.36)), None)
    if not bones:
        bones = two_legs(face / 0.78 if face else min(top, 1.9) * 0.85)
        hip = max((upper_end(part) for part in parts if bone_of(part, bones) == "LegRight"),
                  default=bones["LegRight"][1])
        bones |= {leg: (bones[leg][0], hip, 0) for leg in ("LegLeft", "LegRight")}
    held = {bone: [part for part in parts if bone_of(part, bones) == bone] for bone in bones}
    large = 1.3 if moves in ("person", "rider") else 1   # heads are larger, as players see them from far above
    neck = bones["Head"][1]
    top = max([top] + [neck + (upper_end(part) - neck) * large for part in held["Head"]])
    player = "Animator fade=0.12" if moves in ("person", "rider", "mount") else "Animation clip=stand fade=0.1"
    lines = [f"{MARK} {name}", "Node Body", "    + Dummys", "    + ActorModelHelper", "    + AnimationSpeed",
             f"    + {player} moves=actors/moves/{moves}"]
    if player.startswith("Animator"):
        lines += ["    + MoveSpeed name=run", "    + AttackSpeed name=attack"]
    if moves == "person":
        lines.append("    + CasualStateMachineBehaviour name=stand")   # looks around
    lines += [f"    Node Dummy_{point}_0 position=0,{height:g},0"
              for point, height in (("head", top + room), ("middle", top / 2), ("foot", 0))]
    lines += ["    Node Hips"]
    for bone, pivot in bones.items():
        lines.append(f"        Node {bone} position={numbers(pivot)}"
                     + (f" scale={numbers([large] * 3)}" if bone == "Head" and large > 1 else ""))
        lines += ["            " + line for line in drawn(held[bone], pivot, colours)]
        if bone == "ArmRight":   # what it strikes with: the end of the longest thing in its hand
            tip = max((place[1] + size[1] for _, place, size, *_ in held[bone]), default=pivot[1])
            x = max((place[0] for _, place, *_ in held[bone]), default=pivot[0]) - pivot[0]
            lines += [f"            Node Dummy_hand_right_0 position={numbers((x, -0.45, 0.1))}",
                      f"            Node Dummy_attack_right position={numbers((x, tip - pivot[1], 0.1))}"]
            if moves == "person":
                lines.append("                + TrailRenderer time=0.16 width=0.5 color=#fff0c866")
    return "\n".join(lines) + "\n"


def cloth(hero, skin):
    """The hero's colors in a skin: where they are colors of the usual card, those of the skin's card take their
    place."""
    other = dict(zip(map(str.upper, hero["skins"][0]["card"]), map(str.upper, skin["card"])))
    return [other.get(colour.upper(), colour) for colour in hero["colours"]]


def is_artists(path):
    return path.exists() and not path.read_text().startswith(MARK)


def make_hero(hero):
    """The bodies of a hero's skins, by their ids."""
    made, body, portrait = {}, hero["body"], hero["portrait"]
    for number, skin in enumerate(hero["skins"]):
        name, colours = skin["name"]["en"], cloth(hero, skin)
        face = (skin.get("skin", portrait["skin"]), skin.get("hair", portrait["hair"]),
                portrait["wears"] + skin.get("adds", []))
        if "mount" not in body:
            made[skin["id"]] = template(name, with_face(hero_parts(body), *face), colours, "person")
            continue
        # In the saddle, on foot, and the mount alone.
        mount, forms = shapes(body["mount"]), hero["forms"]
        rider = with_face(mount + shapes(body["rider"]), *face)
        on_foot = with_face(person(**body["person"]), *face) + shapes(body["parts"])
        made[skin["id"]] = template(name, rider, colours, "rider", FOUR_LEGS)
        made[forms["hero"] * 100 + number] = template(name + " on foot", on_foot, colours, "person")
        made[forms["vehicle"] * 100 + number] = template("The mount of " + name, mount, colours, "mount", FOUR_LEGS)
    return made


def make_unit(unit):
    """A unit's body, and what is seen on it once it is damaged."""
    id_, name, role = unit["id"], unit["name"]["en"], unit["roleType"]
    parts = UNITS.get(id_) or next((body for kind, body in KINDS.items() if kind in role), OTHER)
    still = any(kind in role for kind in ("TOWER", "BASE", "HOME", "SHOP", "EYE", "WALL"))
    moves = MOVES.get(id_, "building" if still else "fighter")
    bones = JOINTS.get(id_) or (two_legs(0.8, 0.5) if role.endswith("PET") else None)
    wild = "MONSTER" in role or "BOSS" in role   # they are wide, and seen from above
    whole = [part for part in parts if part[-1] not in HURT]
    made = {id_ * 100: template(name, whole, [], moves, bones, unit["radiusMm"] / 2500 if wild else 0)}
    for hurt in HURT:
        if found := [part for part in parts if part[-1] == hurt]:
            lines = [f"{MARK} {name}\nNode {hurt}", *drawn(found, (0, 0, 0), [])]
            made[f"wear/{id_ * 100}_{hurt.lower()}"] = "\n    ".join(lines) + "\n"
    return made


def make(heroes, units):
    """All bodies, by the names of their files below assets/."""
    return {f"actors/{skin}.prefab": text for made in (*map(make_hero, heroes), *map(make_unit, units))
            for skin, text in made.items()}
