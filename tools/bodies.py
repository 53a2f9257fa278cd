"""What the bodies of all actors look like: put together from simple shapes, into assets/actors/.

Part of tools/content.py. An artist's body stays: only files that this program wrote are written again. What heroes
look like stands in their files, everybody else here. A part is: shape, place of its foot, size, colour, and degrees about
x, y and z if it leans. It goes to one of the bones, which assets/actors/moves/ move.
"""
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent
MARK = "# Made by tools/bodies.py."
SKIN, WOOD, IRON, GLIM, BOOTS = "#E8C39E", "#7A5B3C", "#8B8D8A", "#FFF3B0", "#3B2A20"
STEEL, RUST, BONE = "#6C7882", "#8A5A3C", "#F6F0DE"
SIDE = "#E8A13A"   # of what shows whose it is
BOX, BALL, ROD, CONE, DOME = "Box", "Sphere", "Cylinder", "Cone", "Dome"


def person(height=1.7, coat=0, legs=2, wide=0.62, head=SKIN):
    """Legs, a coat, arms and a head: what most heroes have below what makes them known."""
    hip, top = height * 0.38, height * 0.8 - 0.08
    return [(ROD, (-0.14, 0, 0), (0.2, hip, 0.2), legs), (ROD, (0.14, 0, 0), (0.2, hip, 0.2), legs),
            (ROD, (0, hip - 0.08, 0), (wide, height * 0.42, wide * 0.7), coat),
            (ROD, (-wide * 0.62, hip + 0.08, 0), (0.16, height * 0.34, 0.16), coat, (0, 0, -14)),
            (ROD, (wide * 0.62, hip + 0.08, 0), (0.16, height * 0.34, 0.16), coat, (0, 0, 14)),
            (BALL, (0, height * 0.78, 0), (0.42, 0.42, 0.42), head),
            # Boots, hands, round shoulders, a belt and a collar.
            (BOX, (-0.14, 0, 0.04), (0.24, 0.14, 0.32), BOOTS), (BOX, (0.14, 0, 0.04), (0.24, 0.14, 0.32), BOOTS),
            (BALL, (-wide * 0.68, hip - 0.04, 0), (0.19, 0.19, 0.19), SKIN), (BALL, (wide * 0.68, hip - 0.04, 0), (0.19, 0.19, 0.19), SKIN),
            (DOME, (0, top, 0), (wide, 0.16, wide * 0.7), coat), (ROD, (0, hip + 0.04, 0), (wide * 1.06, 0.1, wide * 0.76), 1),
            (ROD, (0, top + 0.02, 0), (wide * 0.72, 0.1, wide * 0.6), 1)]


def shapes(told, ids={"skin": SKIN, "wood": WOOD, "iron": IRON} | {str(i): i for i in range(3)}):
    """Of lines such as "Box at=0,1,0 size=1,1,1 colour=wood turn=0,0,45"."""
    def part(line):
        shape, *words = line.split()
        values = dict(word.split("=") for word in words)
        colour = ids.get(values["colour"], values["colour"])
        return (shape, *(tuple(map(float, values[key].split(","))) for key in ("at", "size")), colour,
                *(tuple(map(float, values[key].split(","))) for key in ("turn",) if key in values))
    return [part(line) for line in told]


def hero_parts(body):
    figure = {key: SKIN if value == "skin" else value for key, value in body.get("person", {}).items()}
    return (person(**figure) if "person" in body else []) + shapes(body["parts"])


def with_face(parts, skin, hair, looks):
    """Eyes, hair and a beard, for who comes near enough."""
    (x, y, z), (w, h, d) = next(part[1:3] for part in parts if part[0] == BALL and part[3] == SKIN)
    face = [(BALL, (x + side * w * 0.2, y + h * 0.46, z + d * 0.42), (w * 0.14, h * 0.18, d * 0.12), "#22262E") for side in (-1, 1)]
    if d > 0.3:   # no helmet is around it
        face += [(DOME, (x, y + h * 0.6, z - d * 0.04), (w * 1.08, h * 0.5, d * 1.08), hair),
                 (BALL, (x, y + h * 0.08, z - d * 0.14), (w * 1.06, h * 0.98, d * 0.8), hair)]
    if "long_hair" in looks or "bob_hair" in looks:
        face.append((BALL, (x, y - h * 0.5, z - d * 0.3), (w * 1.1, h * 1.3, d * 0.5), hair))
    if "beard" in looks:
        face.append((BALL, (x, y - h * 0.2, z + d * 0.2), (w * 0.72, h * 0.6, d * 0.6), hair))
    if "stubble" in looks:
        face.append((BALL, (x, y - h * 0.02, z + d * 0.06), (w * 0.84, h * 0.42, d * 0.9), hair))
    return [(*part[:3], skin if part[3] == SKIN else part[3], *part[4:]) for part in parts] + face


# Where bones turn: of somebody on two legs, so high.
def two_legs(height=1.7, wide=0.62):
    hip, shoulder = height * 0.38, height * 0.75
    return {"Torso": (0, hip, 0), "Head": (0, height * 0.77, 0), "ArmLeft": (-wide * 0.55, shoulder, 0),
            "ArmRight": (wide * 0.55, shoulder, 0), "LegLeft": (-0.14, hip, 0), "LegRight": (0.14, hip, 0)}


FOUR_LEGS = {"Torso": (0, 0.7, 0), "Head": (0, 1.35, -0.1), "LegLeft": (-0.34, 0.7, 0.6), "LegRight": (0.34, 0.7, 0.6),
             "HindLeft": (-0.34, 0.7, -0.6), "HindRight": (0.34, 0.7, -0.6), "ArmLeft": (0, 1, 0), "ArmRight": (0, 1, 0)}


def bone_of(part, bones):
    """Legs stand on the ground, things are held at the sides, hats and faces are above the neck."""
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
    return [(ROD, (-0.12, 0, 0), (0.12, 0.45, 0.12), WOOD), (ROD, (0.12, 0, 0), (0.12, 0.45, 0.12), WOOD),
            (BALL, (0, 0.35, 0), (0.72, 0.72, 0.72), SIDE), (ROD, (0, 0.62, 0), (0.75, 0.12, 0.75), "#F6F0DE"), *more]


def post(height, top):
    """A lamp on three legs, with the flags of its side."""
    legs = (0, 1), (0.87, -0.5), (-0.87, -0.5)
    return [(ROD, (0.55 * x, 0, 0.55 * z), (0.5, height, 0.5), WOOD) for x, z in legs] + \
           [(ROD, (0, 0, 0), (2.6, 0.3, 2.6), IRON), (ROD, (0, 0.3, 0), (2.1, 0.3, 2.1), "#B5AE9C"),
            (ROD, (0, height - 0.3, 0), (1.7, 0.3, 1.7), WOOD), (ROD, (0, height, 0), (2.1, 0.2, 2.1), SIDE), (ROD, (0, height + 0.2, 0), (1.6, 0.08, 1.6), "#B5AE9C"), (BALL, (0, height + 0.1, 0), (top, top, top), GLIM)] + \
           [(BOX, (x, height - 1.5, z), (0.72, 1.4, 0.08), SIDE, (0, turn, 0)) for x, z, turn in ((0, -0.95, 0), (0.9, 0.42, 65), (-0.9, 0.42, -65))]


UNITS = {
    4001: soldier((ROD, (0.42, 0.2, 0.1), (0.05, 1.2, 0.05), IRON)),
    4002: soldier((ROD, (0, 0.7, 0.2), (0.16, 0.7, 0.16), IRON, (70, 0, 0))),
    4003: soldier((BOX, (0, 0.2, 0.7), (0.8, 0.4, 0.8), WOOD), (CONE, (0, 0.4, 1.0), (0.3, 0.6, 0.3), IRON, (90, 0, 0))),
    4201: post(2.6, 0.8), 4202: post(3.1, 0.95), 4203: post(3.6, 1.1),
    1: [(ROD, (x, 0, z), (0.09, 0.3, 0.09), "#3B2A20") for x in (-0.13, 0.13) for z in (-0.24, 0.24)] +
       [(BALL, (0, 0.2, 0), (0.42, 0.42, 0.84), "#D9682B"), (BALL, (0, 0.42, 0.42), (0.38, 0.34, 0.4), "#D9682B"), (BALL, (0, 0.44, 0.62), (0.16, 0.14, 0.2), "#F6F0DE"),
        (CONE, (-0.12, 0.7, 0.42), (0.12, 0.22, 0.1), "#3B2A20"), (CONE, (0.12, 0.7, 0.42), (0.12, 0.22, 0.1), "#3B2A20"),
        (BALL, (0, 0.4, -0.62), (0.26, 0.26, 0.6), "#D9682B", (28, 0, 0)), (BALL, (0, 0.58, -0.86), (0.18, 0.18, 0.26), "#F6F0DE", (28, 0, 0))],
    2: [(BALL, (0, 0.05, 0), (0.56, 0.72, 0.5), "#7A5B3C"), (BALL, (0, 0.62, 0.02), (0.5, 0.44, 0.46), "#8A6B45"), (BALL, (0, 0.14, 0.12), (0.4, 0.5, 0.36), "#E8D8B4"),
        (BALL, (-0.12, 0.76, 0.2), (0.18, 0.18, 0.1), GLIM), (BALL, (0.12, 0.76, 0.2), (0.18, 0.18, 0.1), GLIM), (CONE, (0, 0.72, 0.26), (0.08, 0.14, 0.08), "#E8A020", (90, 0, 0)),
        (BALL, (-0.36, 0.1, -0.04), (0.2, 0.62, 0.4), "#5E452D"), (BALL, (0.36, 0.1, -0.04), (0.2, 0.62, 0.4), "#5E452D")],
    3: [(ROD, (x, 0, z), (0.14, 0.16, 0.14), "#6F8F4E") for x in (-0.28, 0.28) for z in (-0.28, 0.28)] +
       [(DOME, (0, 0.12, 0), (0.9, 0.84, 1.0), "#4F7A46"), (ROD, (0, 0.1, 0), (0.94, 0.08, 1.04), "#B08A4A"), (BALL, (0, 0.18, 0.58), (0.28, 0.28, 0.32), "#6F8F4E"),
        (BOX, (0, 0.34, 0), (0.96, 0.06, 0.12), "#7A3F1D")],
    # An anchor that walks on its flukes and drags its chain.
    4501: [(ROD, (0, 0.7, 0), (0.4, 2, 0.4), STEEL), (BOX, (0, 2.1, 0), (1.9, 0.24, 0.26), WOOD), (ROD, (0, 2.95, -0.08), (0.64, 0.16, 0.64), STEEL, (90, 0, 0)),
           (BALL, (0, 0.55, 0), (0.8, 0.7, 0.7), STEEL), (BALL, (0, 1.5, 0.16), (0.3, 0.34, 0.16), GLIM)] +
          [(ROD, (0, 0.9, 0), (0.36, 1.2, 0.36), STEEL, (0, 0, lean)) for lean in (-118, 118)] + [(DOME, (x, 0, 0), (0.8, 0.5, 0.8), RUST) for x in (-1.1, 1.1)] +
          [(BALL, (0.1 * (i % 2), 0, -0.6 - 0.3 * i), (0.24, 0.2, 0.34), RUST) for i in range(4)],
    # A white mountain with one eye.
    4502: [(CONE, (0, 0, 0), (3.6, 3.2, 3.6), BONE), (ROD, (0, 2.2, 0), (1.3, 0.3, 1.3), "#CFC4AE"), (BALL, (0, 0.75, 0.85), (1, 0.9, 0.6), "#E88AA8"), (BALL, (0, 1, 1.3), (0.36, 0.42, 0.24), "#22262E")] +
          [(CONE, (x, 0, z), (0.9, 0.9, 0.9), "#CFC4AE") for x, z in ((-1.5, 0.7), (1.5, 0.7), (-1.2, -1.2), (1.2, -1.2))],
    # A jointed figure with a target on its belly.
    4701: [part for x in (-1, 1) for part in ((ROD, (0.14 * x, 0, 0), (0.16, 0.64, 0.16), WOOD), (BALL, (0.14 * x, 0.26, 0), (0.21, 0.2, 0.21), "#5E452D"),
                                              (BALL, (0.36 * x, 1.14, 0), (0.22, 0.22, 0.22), "#5E452D"), (ROD, (0.4 * x, 0.62, 0), (0.14, 0.6, 0.14), WOOD, (0, 0, 12 * x)))] +
          [(ROD, (0, 0.6, 0), (0.56, 0.7, 0.42), WOOD), (BALL, (0, 1.36, 0), (0.42, 0.44, 0.42), "#A8835A"), (ROD, (0, 0.95, 0.2), (0.48, 0.03, 0.48), BONE, (90, 0, 0)),
           (ROD, (0, 0.95, 0.22), (0.3, 0.03, 0.3), "#C0392B", (90, 0, 0)), (ROD, (0, 0.95, 0.24), (0.12, 0.03, 0.12), BONE, (90, 0, 0))],
    # A piece of a sluice, alike from all sides: they stand in rows.
    4801: [(ROD, (x, 0, z), (0.3, 1.5, 0.3), IRON) for x in (-0.6, 0.6) for z in (-0.6, 0.6)] +
          [(BOX, (0, 0, 0), (1.2, 1.2, 1.2), WOOD), (BOX, (0, 0.5, 0), (1.26, 0.22, 1.26), SIDE), (BOX, (0, 1.2, 0), (1.4, 0.12, 1.4), IRON)] +
          [(BOX, (0, 1.3, z), (1.24, 0.06, 0.28), colour) for z, colour in ((-0.47, WOOD), (-0.16, "#8A6542"), (0.16, WOOD), (0.47, "#8A6542"))] +
          [(ROD, (0, 1.35, 0), (0.8, 0.08, 0.8), SIDE), (ROD, (0, 1.42, 0), (0.4, 0.08, 0.4), IRON)],
    4302: [(ROD, (0, 0, 0), (2.2, 0.2, 2.2), WOOD), (BALL, (0, 0.2, 0), (1.8, 1.5, 1.8), IRON), (ROD, (0, 0.8, 0), (1.86, 0.24, 1.86), SIDE), (ROD, (0, 1.55, 0), (1.0, 0.1, 1.0), "#2E3A46"), (BALL, (0, 1.6, 0), (0.2, 0.2, 0.2), GLIM)],
}
# What has no body of its own yet, by its kind.
KINDS = {
    # It stands where heroes come to life, and is so low that it doesn't hide them.
    "HOME": [(ROD, (0, 0, 0), (4, 0.8, 4), IRON), (ROD, (0, 0.8, 0), (1.9, 0.65, 1.9), WOOD), (CONE, (0, 1.4, 0), (2.5, 0.6, 2.5), SIDE), (BALL, (0, 1.85, 0), (0.6, 0.6, 0.6), GLIM)],
    "TOWER": post(3, 0.9),
    "BOSS": [(BALL, (0, 0, 0), (2.4, 2.2, 2.8), "#5E7A46"), (BALL, (0, 1.2, 1.3), (1.2, 1.1, 1.2), "#4F8FA3"), (CONE, (-0.4, 2.1, 1.4), (0.3, 0.8, 0.3), "#F6F0DE"), (CONE, (0.4, 2.1, 1.4), (0.3, 0.8, 0.3), "#F6F0DE")],
    "MONSTER": [(BALL, (0, 0, 0), (1.1, 1.0, 1.3), "#8A6B45"), (BALL, (0, 0.55, 0.6), (0.6, 0.6, 0.6), "#D9C79A"), (CONE, (-0.2, 1.0, 0.6), (0.14, 0.35, 0.14), "#F6F0DE"), (CONE, (0.2, 1.0, 0.6), (0.14, 0.35, 0.14), "#F6F0DE")],
    "PET": [(BALL, (0, 0.1, 0), (0.5, 0.5, 0.7), "#D2483F"), (BALL, (0, 0.45, 0.3), (0.34, 0.34, 0.34), "#F0C93C")],
    "EYE": [(ROD, (0, 0, 0), (0.08, 0.9, 0.08), WOOD), (BALL, (0, 0.85, 0), (0.36, 0.36, 0.36), GLIM)],
    "SHOP": [(BOX, (0, 0, 0), (2.6, 1.4, 1.8), WOOD), (CONE, (0, 1.4, 0), (3.6, 1.3, 3.0), "#3AA7A3"), (BALL, (1.6, 0, 0.8), (0.8, 0.8, 0.8), "#E8A13A")],
}
OTHER = [(BALL, (0, 0, 0), (0.8, 0.8, 0.8), IRON)]


def numbers(values):
    return ",".join(f"{v:g}" for v in values)


def template(name, parts, colours, moves="fighter", bones=None):
    """moves: a file of assets/actors/moves; people and mounts have an animator, all others play its clips."""
    top = max(place[1] + size[1] for _, place, size, *_ in parts)
    face = next((place[1] for shape, place, size, *_ in parts if shape == BALL and size[0] in (0.42, 0.4, 0.36)), None)
    bones = bones or two_legs(face / 0.78 if face else min(top, 1.9) * 0.85)
    player = "Animator fade=0.12" if moves in ("person", "rider", "mount") else "Animation clip=stand fade=0.1"
    lines = [f"{MARK} {name}", "Node Body", "    + Dummys", "    + ActorModelHelper", "    + AnimationSpeed",
             f"    + {player} moves=actors/moves/{moves}"]
    if player.startswith("Animator"):
        lines += ["    + MoveSpeed name=run", "    + AttackSpeed name=attack"]
    if moves == "person":
        lines.append("    + CasualStateMachineBehaviour name=stand")   # he looks around
    lines += [f"    Node Dummy_{point}_0 position=0,{height:g},0"
              for point, height in (("head", top), ("middle", top / 2), ("foot", 0))]
    lines += ["    Node Hips"]
    held = {bone: [part for part in parts if bone_of(part, bones) == bone] for bone in bones}
    for bone, pivot in bones.items():
        large = " scale=1.3,1.3,1.3" if bone == "Head" and moves in ("person", "rider") else ""   # seen from far above
        lines.append(f"        Node {bone} position={numbers(pivot)}{large}")
        for shape, place, size, colour, *lean in held[bone]:
            at = [place[i] - pivot[i] for i in range(3)]
            colour = colours[colour] if isinstance(colour, int) else colour
            lines.append(f"            + Shape kind={shape} size={numbers(size)} at={numbers(at)} color={colour}" +
                         (f" turn={numbers(lean[0])}" if lean else "") + (" side" if colour == SIDE else ""))
        if bone == "ArmRight":   # what it strikes with: the end of the longest thing in its hand
            tip = max((place[1] + size[1] for _, place, size, *_ in held[bone]), default=pivot[1])
            x = max((place[0] for _, place, *_ in held[bone]), default=pivot[0]) - pivot[0]
            lines += [f"            Node Dummy_hand_right_0 position={numbers((x, -0.45, 0.1))}",
                      f"            Node Dummy_attack_right position={numbers((x, tip - pivot[1], 0.1))}"]
            if moves == "person":
                lines.append("                + TrailRenderer time=0.16 width=0.5 color=#fff0c866")
    return "\n".join(lines) + "\n"


def cloth(hero, skin):
    """His colours in a skin: the same cut, where his usual card has cloth and trim with those of the skin's card."""
    other = dict(zip(map(str.upper, hero["skins"][0]["card"]), map(str.upper, skin["card"])))
    return [other.get(colour.upper(), colour) for colour in hero["colours"]]


def is_artists(path):
    return path.exists() and not path.read_text().startswith(MARK)


def make(heroes, units):
    """The bodies by the names of their files below assets/."""
    made = {}
    for hero in heroes:
        body, portrait = hero["body"], hero["portrait"]
        for number, skin in enumerate(hero["skins"]):
            colours = cloth(hero, skin)
            face = skin.get("skin", portrait["skin"]), skin.get("hair", portrait["hair"]), portrait["wears"] + skin.get("adds", [])
            name, own = skin["name"]["en"], hero_parts(body)
            if "mount" not in body:
                made[skin["id"]] = template(name, with_face(own, *face), colours, "person")
                continue
            # In the saddle, on foot, and the mount alone.
            mount, forms = shapes(body["mount"]), hero["forms"]
            made[skin["id"]] = template(name, with_face(mount + shapes(body["rider"]), *face), colours, "rider", FOUR_LEGS)
            on_foot = with_face(person(**body["person"]), *face) + shapes(body["parts"])
            made[forms["hero"] * 100 + number] = template(name + " on foot", on_foot, colours, "person")
            made[forms["vehicle"] * 100 + number] = template("The mount of " + name, mount, colours, "mount", FOUR_LEGS)
    for unit in units:
        parts = UNITS.get(unit["id"]) or next((body for kind, body in KINDS.items() if kind in unit["roleType"]), OTHER)
        still = any(kind in unit["roleType"] for kind in ("TOWER", "BASE", "HOME", "SHOP", "EYE", "WALL"))
        small = two_legs(0.8, 0.5) if unit["roleType"].endswith("PET") else None
        made[unit["id"] * 100] = template(unit["name"]["en"], parts, [], "building" if still else "fighter", small)
    return {f"actors/{skin}.prefab": text for skin, text in made.items()}
