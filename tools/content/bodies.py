"""Builds the bodies of all actors from simple shapes, into assets/actors/.

Part of tools/content.py. Bodies by artists stay: only files that this tool has made are written again. Heroes are built
in people.py; what all other actors look like is in content/bodies.json.

A part has its shape, the place of its foot, its size and color; then, if it leans, the degrees about x, y and z; and
its bone, unless that is the one at its place. The clips of assets/actors/moves/ move the bones. What makes a shape
rounder, narrower or bent stands behind its name, as in "Box round=0.5 top=0.6,1": see engine/render/shape.h.
"""
import re
from math import cos, dist, radians, sin

from fields import read

MARK = "# Made by tools/content.py:"
SKIN, WOOD, IRON = "#E8C39E", "#7A5B3C", "#8B8D8A"
SIDE = "side"   # parts of this color show the actor's side
FORMS = "top=", "belly=", "round=", "bend=", "arc=", "hole="   # what may stand behind a shape
# It rises from its place. Its size says how wide a cloud is, how high clouds rise, and how many there are a second.
SMOKE = "Smoke"
LARGE = 1.3   # the heads of people are larger, as players see them from far above
# What is seen on a building that has lost a third and two thirds of its life, in files of their own.
HURT = "Worn", "Breaking"


def mirrored(part):
    """The same on the other side."""
    shape, (x, *place), size, color, *more = part
    other = {"Left": "Right", "Right": "Left"}
    more = [(word[0], -word[1], -word[2]) if isinstance(word, tuple) else
            re.sub("Left|Right", lambda side: other[side[0]], word) for word in more]
    return (shape, (-x, *place), size, color, *more)


def shapes(told, ids={"skin": SKIN, "wood": WOOD, "iron": IRON} | {str(i): i for i in range(3)}):
    """Parts from lines such as "Box at=0,1,0 size=1,1,1 color=wood turn=0,0,45 round=0.5". Box* is on both sides."""
    parts = []
    for line in told:
        shape, *words = line.split()
        values = dict(word.split("=") for word in words)
        triples = {key: tuple(map(float, values[key].split(","))) for key in ("at", "size", "turn") if key in values}
        color = ids.get(values["color"], values["color"])
        parts.append((" ".join([shape.strip("*"), *(word for word in words if word.startswith(FORMS))]),
                      triples["at"], triples["size"], color,
                      *(triples[key] for key in ("turn",) if key in triples),
                      *(values[key] for key in ("bone",) if key in values)))
        if "*" in shape:
            parts.append(mirrored(parts[-1]))
    return parts


# The points about which the bones of somebody on two legs turn, by their height.
def two_legs(height=1.7, wide=0.62):
    hip, shoulder = height * 0.38, height * 0.75
    return {"Torso": (0, hip, 0), "Head": (0, height * 0.77, 0), "ArmLeft": (-wide * 0.55, shoulder, 0),
            "ArmRight": (wide * 0.55, shoulder, 0), "LegLeft": (-0.14, hip, 0), "LegRight": (0.14, hip, 0)}


# The same for a mount.
FOUR_LEGS = {"Torso": (0, 0.7, 0), "Head": (0, 1.35, -0.1), "LegLeft": (-0.34, 0.7, 0.6), "LegRight": (0.34, 0.7, 0.6),
             "HindLeft": (-0.34, 0.7, -0.6), "HindRight": (0.34, 0.7, -0.6), "ArmLeft": (0, 1, 0), "ArmRight": (0, 1, 0)}


def joints(told):
    """The same for a unit, which has only told where the right one of two limbs begins."""
    found = {}
    for bone, (x, y, z) in told.items():
        limbs = {bone + "Left": (-x, y, z), bone + "Right": (x, y, z)}
        found |= {bone: (x, y, z)} if bone in ("Torso", "Head") else limbs
    return found


def around(at, turn, degrees):
    """The place of a part, and how it leans, after it has gone around the middle by so many degrees."""
    ahead, aside = cos(radians(degrees)), sin(radians(degrees))
    return ((round(at[0] * ahead + at[2] * aside, 4), at[1], round(at[2] * ahead - at[0] * aside, 4)),
            (turn[0], turn[1] + degrees, turn[2]))


def unit_parts(told):
    """All parts of a unit. A line with around=8 stands for eight of them in a circle, each turned outwards."""
    parts = []
    for line in sum(told.values(), []):
        count, first = re.findall(r" around=(\d+),?(\S*)", line + " around=1")[0]
        for shape, at, size, color, *more in shapes([re.sub(r" around=\S+", "", line)]):
            turn = next((word for word in more if isinstance(word, tuple)), (0, 0, 0))
            bone = next((word for word in more if isinstance(word, str)), "Torso")
            for i in range(int(count)):
                place, lean = around(at, turn, float(first or 0) + 360 * i / int(count))
                parts.append((shape, place, size, color, *[lean] * any(lean), bone))
    return parts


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


def numbers(values):
    return ",".join(f"{v:g}" for v in values)


def product(a, b):
    """Of two matrices, which are lists of rows."""
    return [[sum(row[i] * b[i][k] for i in range(3)) for k in range(len(b[0]))] for row in a]


def matrix(turn):
    """Turns about z, then x, then y, as the engine does."""
    (a, b, c), (s, t, u) = ([function(radians(angle)) for angle in turn] for function in (cos, sin))
    return product([[b, 0, t], [0, 1, 0], [-t, 0, b]],
                   product([[1, 0, 0], [0, a, -s], [0, s, a]], [[c, -u, 0], [u, c, 0], [0, 0, 1]]))


def far_end(part):
    """The place of the end that isn't the part's foot, and the turn of the part."""
    _, place, (_, height, _), _, *more = part
    turn = next((word for word in more if isinstance(word, tuple)), (0, 0, 0))
    return [at + row[1] * height for at, row in zip(place, matrix(turn))], turn


def upper_end(part):
    kind, (_, y, _), (w, h, d), *more = part
    if kind == SMOKE:
        return y
    x, _, z = next((map(radians, word) for word in more if isinstance(word, tuple)), (0, 0, 0))
    return y + h * max(cos(x) * cos(z), 0) + w / 2 * abs(cos(x) * sin(z)) + d / 2 * abs(sin(x))


def smoke(at, size, color):
    wide, high, rate = size
    values = {"position": at, "texture": "ui/effects/puff", "additive": "false", "direction": 90, "spread": 26,
              "loop": "true", "rate": f"{rate:g}", "most": 12, "lifetime": "1.4,2.2",
              "speed": f"{high * 0.4:g},{high * 0.7:g}", "size": f"{wide * 0.7:g},{wide:g}", "endSize": 2.2,
              "spin": "-30,30", "area": f"{wide * 0.4:g},0.1", "color": color, "endColor": f"{color[:7]}00"}
    return ["ParticleSystem Smoke " + " ".join(f"{key}={value}" for key, value in values.items()),
            "    + Billboard type=Norm"]


def drawn(parts, pivot=(0, 0, 0)):
    """The lines of a bone's parts."""
    lines = []
    for shape, place, size, color, *more in sorted(parts, key=lambda part: part[0] == SMOKE):
        turn = next((f" turn={numbers(word)}" for word in more if isinstance(word, tuple)), "")
        at = numbers(place[i] - pivot[i] for i in range(3))
        side = " side" * (color == SIDE)
        color = "#E8A13A" if side else color
        if shape == SMOKE:
            lines += smoke(at, size, color)
        else:
            lines.append(f"+ Shape kind={shape} size={numbers(size)} at={at} color={color}{turn}{side}")
    return lines


def template(name, parts, moves, bones, room=0, height=0):
    """`moves` is a file of assets/actors/moves: people and mounts have an animator, all others play its clips. `room`
    is the space between the top and what hangs over the head. Without a `height`, the highest part is the top."""
    held = {bone: [part for part in parts if bone_of(part, bones) == bone] for bone in bones}
    large = LARGE if moves in ("person", "rider") else 1
    neck = bones["Head"][1]
    top = height or max(*map(upper_end, parts), *(neck + (upper_end(part) - neck) * large for part in held["Head"]))
    player = "Animator fade=0.12" if moves in ("person", "rider", "mount", "dummy") else "Animation clip=stand fade=0.1"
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
        lines += ["            " + line for line in drawn(held[bone], pivot)]
        if bone == "ArmRight":   # what it strikes with: the end of the longest thing in its hand
            tip = max((place[1] + size[1] for _, place, size, *_ in held[bone]), default=pivot[1])
            x = max((place[0] for _, place, *_ in held[bone]), default=pivot[0]) - pivot[0]
            end, trail = (x, tip - pivot[1], 0.1), []
            if moves == "person":   # what they hold leans, and leaves a trail
                x = 0.12
                place, turn = max(map(far_end, held[bone]), key=lambda end: dist(end[0], pivot))
                end = [a - b for a, b in zip(place, pivot)]
                trail = [f"                Node Trail rotation={numbers(turn)}",
                         "                    + TrailRenderer time=0.16 width=0.5 minTurn=450 color=#fff0c866"]
            lines += [f"            Node Dummy_hand_right_0 position={numbers((x, -0.45, 0.1))}",
                      f"            Node Dummy_attack_right position={numbers(end)}", *trail]
    return "\n".join(lines) + "\n"


def is_artists(path):
    return path.exists() and not path.read_text().startswith(MARK)


def make_unit(unit):
    """A unit's body, from content/bodies.json, and what is seen on it once it is damaged."""
    body = next(body for body in read("bodies.json") if body["id"] == unit["id"])
    id_, name, height, parts = unit["id"], unit["name"]["en"], body["height"], unit_parts(body["parts"])
    wild = "MONSTER" in unit["type"] or "BOSS" in unit["type"]   # they are wide, and seen from above
    made = {id_ * 100: template(name, [part for part in parts if part[-1] not in HURT], body["moves"],
                                joints(body["joints"]) if "joints" in body else two_legs(min(height, 1.9) * 0.85),
                                unit["radiusMm"] / 2500 if wild else 0, height)}
    for hurt in HURT:
        if found := [part for part in parts if part[-1] == hurt]:
            lines = [f"{MARK} {name}\nNode {hurt}", *drawn(found)]
            made[f"wear/{id_ * 100}_{hurt.lower()}"] = "\n    ".join(lines) + "\n"
    return made


def make(units):
    """Their bodies, by the names of their files below assets/."""
    return {f"actors/{skin}.prefab": text for unit in units for skin, text in make_unit(unit).items()}
