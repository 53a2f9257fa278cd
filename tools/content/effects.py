"""Makes the effects of skills, blows and states, and the behavior trees that play them.

Part of tools/content.py. content/effects.json has the effects that all actors share. What a hero's skill looks like
follows from its aim and shape, in the hero's colors. How effects come and go is in assets/effects/battle/shows.moves.
"""
import itertools
import math
from functools import cached_property

import bodies
from fields import ROOT
from sound_descriptions import rows_of_tables

ASSETS = "Assets/EditorResources/"
SIDES = "#2E9BFF", "#FF4030"   # of skills: the player's own side, and the other one
HEALING = "plus", "#6FE07A"


def shifted(keys, seconds):
    """The same keys, so many seconds later."""
    return " ".join(f"{float(time) + seconds:g}:{value}" for time, value in (key.split(":") for key in keys.split()))


def later(clip, seconds):
    """The keys of a shared clip, for a later beginning."""
    if not seconds:
        return clip
    lines = (ROOT / "assets/effects/battle/shows.moves").read_text().splitlines()
    first = lines.index(clip) + 1
    curves = (line.strip().removeprefix("Shape.").split(" ", 1) for line in itertools.takewhile(
        lambda line: line.startswith(" "), lines[first:]))
    moved = {what: shifted(keys, seconds) for what, keys in curves}
    return moved | {"opacity": f"0:0 {seconds - 0.01:g}:0 {moved['opacity']}"}


def tracks(keys):
    """The lines of a clip of its own."""
    return [f'    + AnimationTrack clip=own of=Shape.{what} keys="{values}"' for what, values in keys.items()]


def sprite(picture, color, width, height, moves, loop=False, flat=False, at="0,0,0", additive=False, way=0,
           covered=True):
    """A picture that comes and goes, upright or on the ground, by a shared clip or by keys of its own. If `way` is set,
    a move by one unit goes that many meters. A picture on the ground is covered by actors who stand there."""
    own = moves if isinstance(moves, dict) else {}
    how = "clip=own" if own else f"clip={moves} moves=effects/battle/shows" + (" loop=true" if loop else "")
    turned = " rotation=90,0,0" if flat else ""
    if way:
        turned, height = f"{turned} scale=1,{way:g},1", height / way
    return [f"Node Picture position={at}{turned}", f"    + Animation {how}", *tracks(own),
            *([] if flat else ["    + Billboard type=Norm"]),
            f"    SpriteRenderer Shape texture=ui/effects/{picture} color={color} size={width:g},{height:g}"
            + (" additive=true" if additive else "") + (" covered=true" if flat and covered else "")]


def sparks(color, at="0,0,0", flat=False, **values):
    known = {"texture": "ui/effects/star", "lifetime": "0.25,0.5", "size": "0.12,0.3", "endSize": 0.2,
             "color": color, "endColor": color + "00"} | values
    return ([f"ParticleSystem Sparks position={at} {'rotation=90,0,0 ' if flat else ''}"
             + " ".join(f"{key}={value}" for key, value in known.items())]
            + ([] if flat else ["    + Billboard type=Norm"]))


def pieces(picture, color, at="0,0.4,0", flat=False, **values):
    """Pieces that burst out of the ground or off somebody, and fall again: large enough to recognize."""
    return sparks(color, at, flat, **{
        "texture": f"ui/effects/{picture}", "additive": "false", "burst": 10, "rate": 0, "duration": 0.1,
        "lifetime": "0.5,0.85", "size": "0.35,0.7", "endSize": 0.3, "endColor": color, "speed": "3,6.5",
        "direction": 90, "spread": 80, "spin": "-260,260", "gravity": -11} | values)


def dust(far, spread=360, count=12, **values):
    """Dust that runs over the ground from where it was hit."""
    return sparks("#D9C29AC0", "0,0.15,0", True, **{
        "texture": "ui/effects/puff", "additive": "false", "burst": count, "rate": 0, "duration": 0.1,
        "lifetime": "0.35,0.6", "size": "0.5,1", "endSize": 2, "endColor": "#D9C29A00",
        "speed": f"{far:g},{far * 1.9:g}", "spread": spread} | values)


def thing_moves(how, reach):
    """The keys of a thing that comes with a skill."""
    takes = min(max(reach / 30, 0.25), 0.7)   # seconds, for things that fly or run
    flies = {"position": f"0:0,0,0 {takes:g}:0,0,{reach:g}",
             "scale": f"0:0.5,0.5,0.5 0.06:1,1,1 {takes:g}:1,1,1 {takes + 0.08:g}:0.01,0.01,0.01"}
    return {
        "springs": {"scale": "0:1,0.01,1 0.1:1,1.2,1 0.17:1,1,1 0.75:1,1,1 0.94:1,0.01,1 0.95:0.01,0.01,0.01"},
        "falls": {"position": "0:0,5,0 0.16:0,0,0",
                  "scale": "0:1,1,1 0.16:1,1,1 0.2:1.1,0.85,1.1 0.27:1,1,1 0.7:1,1,1 0.85:0.01,0.01,0.01"},
        "rises": {"position": "0:0,0,0 0.7:0,2.6,0",
                  "scale": "0:0.2,0.2,0.2 0.2:1.1,1.1,1.1 0.6:1,1,1 0.8:0.01,0.01,0.01"},
        "swells": {"scale": "0:0.1,0.1,0.1 0.18:1.1,1.1,1.1 0.26:1,1,1 0.6:1,1,1 0.75:0.01,0.01,0.01"},
        "topples": {"rotation": "0:0,0,0 0.18:88,0,0 0.24:84,0,0 0.3:88,0,0",
                    "scale": "0:1,1,1 0.7:1,1,1 0.9:0.01,1,0.01"},
        "flies": flies,
        "spins": flies | {"rotation": " ".join(f"{takes * i / 8:g}:0,{i * 120},0" for i in range(9))},
        "returns": {"position": f"0:0,0,0 0.25:0,0,{reach:g} 0.5:0,0,0.5",
                    "scale": "0:0.5,0.5,0.5 0.06:1,1,1 0.45:1,1,1 0.55:0.01,0.01,0.01"},
    }[how]


def thing(told, colors, reach, edge, waits):
    """The bodies that come with a skill: `reach` is how far it goes, `edge` how far from the middle it hits."""
    copies = told.get("copies", 1)
    if copies == 1:
        places = [(0, 0, 0)]
    elif isinstance(copies, int):   # in a circle around the place
        turns = [2 * math.pi * i / copies for i in range(copies)]
        places = [(edge * math.sin(turn), edge * math.cos(turn), 360 * i / copies) for i, turn in enumerate(turns)]
    else:
        places = [(x, z, 0) for x, z in copies]
    lines = []
    for x, z, angle in places:
        for kind, at, size, color, *turn in bodies.shapes(told["parts"]):
            at, turn = bodies.around(at, turn[0] if turn else (0, 0, 0), angle)
            place = bodies.numbers((round(x + at[0], 3), at[1], round(z + at[2], 3)))
            color = colors[color] if isinstance(color, int) else color
            lines.append(f"        + Shape kind={kind} size={bodies.numbers(size)} at={place} color={color}"
                         + (f" turn={bodies.numbers(turn)}" if any(turn) else ""))
    keys = thing_moves(told["moves"], reach)
    if waits:   # it comes with the hit
        keys = {what: "0:" + values.split()[0].split(":")[1] + " " + shifted(values, waits)
                for what, values in keys.items()}
        keys["scale"] = f"0:0.01,0.01,0.01 {waits - 0.01:g}:0.01,0.01,0.01 " + keys["scale"].split(" ", 1)[1]
    return ["Node Thing", "    + Animation clip=own", *tracks(keys), "    Node Shape", *lines]


def stars_around(color, size):
    """Five of them circle around the head."""
    shapes = []
    for turn in range(0, 360, 72):
        (x, _, z), _ = bodies.around((0, 0, 0.8), (0, 0, 0), turn)
        shapes += [f"        + Shape kind=Box size={size * 0.6:g},{size * 0.8:g},0.1 top=0,1 at={x:g},0,{z:g} "
                   f"color={color} turn=90,{turn + point},0" for point in range(0, 360, 72)]
    return ["Node Picture position=0,1.9,0", "    + Animation clip=circle moves=effects/battle/shows loop=true",
            "    Node Shape", *shapes]


def collapse(color, size):
    """Stones fly, and dust hides the ruin for a moment."""
    cloud = sparks("#D9C29AE0", "0,0.8,0", texture="ui/effects/puff", additive="false", burst=14, rate=10, duration=0.5,
                   lifetime="0.6,1.2", size="1.2,2.4", endSize=1.8, endColor="#D9C29A00", speed="0.6,2.6",
                   area=f"{size:g},{size:g}", direction=90, spread=120)
    stones = pieces("chip", color, "0,2,0", burst=26, size="0.5,1.1", speed="4,9", spread=150,
                    area=f"{size / 2:g},{size / 2:g}", lifetime="0.6,1.1")
    return (sprite("shock", "#FFFFFFC0", 3 * size, 3 * size, "burst", at="0,0.12,0", flat=True)
            + dust(size, count=18, size="1,2", lifetime="0.6,1.1") + cloud + stones)


def look(kind, color, size, tall, picture, loop, high=3.6):
    """The parts of an effect. It is at its actor's foot, unless it is one of those above the head."""
    up = {"direction": 90, "spread": 50, "gravity": 1}
    flat = {"flat": True, "at": "0,0.07,0"}
    if kind == "disc":
        return sprite("disc", color, 2 * size, 2 * size, "stay" if loop else "flash", loop, **flat)
    if kind == "ring":
        return sprite("ring", color, 2 * size, 2 * size, "turn" if loop else "flash", loop, **flat)
    if kind == "ripples":   # one runs out while the next begins
        return [line for clip in ("ripple", "ripple2")
                for line in sprite("ring", color, 2 * size, 2 * size, clip, True, **flat)]
    if kind == "goal":
        return (sprite("ring", color, 2 * size, 2 * size, "closes", **flat)
                + sprite("disc", color, size, size, "flash", **flat))
    if kind == "bubble":
        return sprite("bubble", color, 2.2, 2.4, "stay" if loop else "flash", loop, at="0,1,0")
    if kind == "above":
        return sprite(picture, color, size, tall or size, "stay", loop, at=f"0,{high:g},0")
    if kind == "circling":
        return stars_around(color, size)
    if kind == "sign":
        return sprite(picture, color, size, tall or size, "sign", at="0,2.4,0")
    solid = {}
    if picture:
        solid = {"texture": f"ui/effects/{picture}", "additive": "false", "size": "0.35,0.65", "endSize": 0.6}
    if picture == "puff":
        solid |= {"size": "0.6,1", "endSize": 2}
    if kind == "rise":
        rises = {"burst": 12, "rate": 0, "duration": 0.2, "lifetime": "0.6,1.1", "speed": "1,2.4", "area": "1,0.4"}
        return sparks(color, "0,0.3,0", **(rises | up | solid))
    if kind == "burn":
        burns = {"loop": "true", "rate": 10, "lifetime": "0.4,0.8", "speed": "0.8,1.8", "area": "0.9,0.3"}
        return sparks(color, "0,0.4,0", **(burns | up | solid))
    if kind == "column":
        return (sprite("beam", color, 1.6, 5, "flash", at="0,2.4,0", additive=True)
                + sprite("ring", color, 3, 3, "flash", **flat)
                + sparks(color, "0,0.3,0", burst=22, rate=0, duration=0.2, lifetime="0.6,1.2", speed="2,4.5",
                         area="1.2,0.4", **up))
    if kind == "collapse":
        return collapse(color, size)
    if kind == "hit":
        return (sprite("star", color, 1.2 * size, 1.2 * size, "hit", additive=True)
                + sparks(color, burst=7, rate=0, duration=0.1, speed="2,4"))
    if kind == "blade":
        return sprite("slash", color, 2 * size, 2 * size, "sweep", flat=True, at="0,1,0", additive=True)
    if kind == "line":   # one meter along z, which is stretched to the length needed
        return sprite("beam", color, 1, 1, "stay" if loop else "fade", loop, flat=True, at="0,0,0.5", additive=True)
    raise ValueError(kind)


class Ground:
    """A hero's skill on the ground: in front of the hero, around them or where they aimed.

    Where it hits is drawn in the color of their side, what happens there in their own."""
    def __init__(self, skill, art, side):
        self.skill, self.art, self.side, self.light = skill, art, side, art["light"]
        self.reach, self.wide = skill["rangeMm"] / 1000, skill.get("sizeMm", 0) / 1000
        self.waits = skill.get("delayMs", 0) / 1000
        self.great, self.magic = skill.get("slot") == 4, skill["damageType"] == "Magic"
        self.kinds = [effect["kind"] for effect in skill["effects"]]
        self.pieces = HEALING if "heal" in self.kinds else art["pieces"]

    def parts(self):
        aim, shape = self.skill["aim"], self.skill["shape"]
        if aim == "ESOP_DIR":
            if shape == "ESST_SECTOR":
                return self.fan()
            return self.path() if "dash" in self.kinds or "blink" in self.kinds else self.strip()
        if aim in ("ESOP_TARGET", "ESOP_RANGE_TARGET"):
            return self.on_target()
        if aim == "ESOP_INST" and not self.reach:
            return self.on_caster()
        size = max(self.wide if aim == "ESOP_POSITION" else min(self.reach, 9), 1)
        return self.cross(size) if shape == "ESST_CROSS" else self.area(size)

    # The parts of which skills are put together

    def lying(self, picture, color, width, height, moves, at="0,0.08,0", **more):
        return sprite(picture, color, width, height, moves, at=at, flat=True, **more)

    def hits(self, picture, width, height, moves, at="0,0.08,0"):
        """Where it hits. This also shines faintly through weeds and bodies."""
        return (self.lying(picture, self.side, width, height, moves, at)
                + self.lying(picture, self.side + "60", width, height, moves, at, covered=False))

    def bursting(self, size, count=6, at="0,0.3,0", **more):
        """Out of a piece of ground. They are few enough that heroes stay visible where several skills hit."""
        great = {"speed": "4,8.5", "size": "0.45,0.9"} if self.great else {}
        return pieces(*self.pieces, at, burst=int(count * (1.7 if self.great else 1)),
                      area=f"{size:g},{size * 0.6:g}", **(great | more))

    def running(self, spread, count):
        """Over the ground, as far as the skill reaches."""
        return pieces(*self.pieces, "0,0.35,0", burst=count, lifetime="0.28,0.4", spread=spread,
                      speed=f"{self.reach:g},{self.reach * 2.4:g}", gravity=0, flat=True)

    def comes(self, edge, wait=0):
        """The thing that comes with the skill, if there is one."""
        return thing(self.art["thing"], self.art["colors"], self.reach, edge, wait) if self.art.get("thing") else []

    # The skills, by their shapes

    def fan(self):
        reach, angle = self.reach, self.skill.get("angle", 60)
        # The picture spans 60 degrees.
        fan = self.hits("fan", reach * angle / 60, reach, "area", f"0,0.08,{reach / 2:g}")
        front = 2 * reach * math.sin(math.radians(angle / 2))
        blow = self.lying("wave", self.light, front, front / (2 if self.magic else 3), "front", "0,0.5,0",
                          way=reach * 0.85)
        if not self.magic:
            blow += self.lying("slash", "#FFFFFF", 1.1 * front, 1.1 * front, "front", "0,0.9,0",
                               way=max(reach - front / 2, 0.4), additive=True)
        return fan + self.running(angle, 12) + blow + self.comes(reach)

    def path(self):
        """The hero leaves it behind."""
        reach, wide, takes = self.reach, max(self.wide, 1), self.reach / 14
        path = self.lying("strip", self.side, wide, reach, {
            "position": f"0:0,{reach / 2:g},0 {takes:g}:0,0,0", "scale": f"0:1,0.05,1 {takes:g}:1,1,1",
            "opacity": "0:1 0.45:0.9 0.8:0"}, f"0,0.08,{-reach / 2:g}")
        wave = self.lying("wave", self.light, wide * 1.3, wide * 1.3, "flash", "0,0.4,0.5")
        return path + wave + dust(2) + self.bursting(wide, 5)

    def strip(self):
        reach, wide, arrow = self.reach, max(self.wide, 1), self.skill["shape"] == "ESST_ARROW"
        length = min(reach * 0.4, 3.5) if arrow else wide * 1.2
        return (self.hits("strip", wide, reach, "area", f"0,0.08,{reach / 2:g}")
                + self.lying("bolt" if arrow else "wave", self.light, wide * 1.2, length, "fly", "0,0.8,0", way=reach)
                + self.comes(reach) + self.running(8 if arrow else 20, 12 if self.great else 7))

    def on_caster(self):
        return (self.lying("ring", self.side, 2.8, 2.8, "burst") + self.bursting(1.2)
                + sprite("bubble", self.light, 2.2, 2.4, "flash", at="0,1,0") + self.comes(1.2))

    def on_target(self):
        if "finish" in self.kinds:
            strokes = [line for turn in (40, -40) for line in sprite("streak", self.light, 4.4, 0.9, {
                "rotation": f"0:0,0,{turn} 1:0,0,{turn}", "scale": "0:0.1,1,1 0.08:1,1,1 0.3:1.15,0.2,1",
                "opacity": "0:1 0.2:1 0.32:0"}, at="0,1.2,0")]
        else:
            strokes = sprite("star", self.light, 2, 2, "hit", at="0,1.2,0", additive=True)
        width = 2 * max(self.wide, 1.3)
        return strokes + self.hits("disc", width, width, "area") + self.bursting(1, at="0,1,0") + self.comes(1)

    def cross(self, size):
        return (self.hits("disc", 2 * size, 2 * size, "area")
                + self.lying("strip", self.light, size / 2, 2 * size, "flash", "0,0.1,0")
                + self.lying("strip", self.light, 2 * size, size / 2, "flash", "0,0.11,0")
                + self.bursting(size, 9) + self.comes(size))

    def area(self, size):
        light, waits = self.light, self.waits
        breaks = not self.magic and "damage" in self.kinds
        late = {"delay": waits, "duration": waits + 0.1} if waits else {}
        if waits:   # fills until the hit
            parts = self.hits("disc", 2 * size, 2 * size, {"opacity": f"0:0 0.1:1 {waits:g}:1 {waits + 0.3:g}:0"})
            parts += self.lying("disc", self.side, 2 * size, 2 * size, {
                "scale": f"0:0.1,0.1,1 {waits:g}:1,1,1", "opacity": f"0:0.5 {waits:g}:1 {waits + 0.4:g}:0"})
        elif any(effect["to"] == "foes" for effect in self.skill["effects"]):
            parts = self.hits("disc", 2 * size, 2 * size, "area")
        else:
            parts = self.lying("disc", self.side + "50", 2 * size, 2 * size, "area")
        if breaks:
            width = min(2 * size, 7)
            parts += self.lying("crack", "#3E2818", width, width, later("breaks", waits), "0,0.1,0")
        else:
            width = min(1.8 * size, 7)
            parts += self.lying("rune", light + "B0", width, width, later("turned", waits), "0,0.1,0")
        parts += self.lying("shock", light, 1.9 * size, 1.9 * size, later("burst", waits), "0,0.12,0")
        if self.great:   # and a second one
            parts += self.lying("shock", "#FFFFFFB0", 1.9 * size, 1.9 * size, later("burst", waits + 0.12), "0,0.13,0")
        if "root" in self.kinds:   # closes around the targets
            parts += sprite("bubble", light, 2 * size, 2 * size, later("flash", waits), at=f"0,{size * 0.4:g},0")
        return (parts + self.comes(size - 0.3, waits) + self.bursting(size, 8, **late)
                + (dust(size * 1.1, **late) if breaks else []))


# What a skill sounds like: the sound of the first of these effects that it has, or else of its shape. See
# content/sounds/.
SOUNDS = {"wall": "wall", "summon": "summon", "ride": "ride", "blink": "blink", "taunt": "taunt", "pull": "pull",
          "dash": "dash", "leap": "dash", "bounce": "chain", "silence": "silence", "heal": "heal", "push": "push",
          "stun": "stun", "burn": "burn", "purify": "purify", "shield": "shield", "absorb": "shield", "hide": "hide",
          "haste": "haste", "rage": "haste", "edge": "haste", "mana": "heal", "weak": "silence"}
SHAPES = {"ESST_ARROW": "arrow", "ESST_SECTOR": "fan", "ESST_TTT": "strip", "ESST_RECT": "strip"}


def sound(skill):
    kinds = [effect["kind"] for effect in skill["effects"]]
    if known := next((SOUNDS[kind] for kind in SOUNDS if kind in kinds), None) or SHAPES.get(skill["shape"]):
        return known
    if skill["aim"] in ("ESOP_POSITION", "ESOP_INST"):
        return "ground"
    return "bolt" if skill["damageType"] == "Magic" else "strike"


def heard(*events, self=True):
    return "  ".join(f"PlayAudio {'' if self else 'self=false '}eventName={event}" for event in events)


def stage(name, *tasks):
    """What a tree does at a stage of a cast or of a lasting state."""
    return f"Sequence {{ SkillStageConditionals stage={name}  {'  '.join(tasks)} }}"


def sounds():
    """The sounds of heroes, skins and units, by their ids."""
    return {int(row["id"]): row for table in ("hero", "skin", "unit") for row in rows_of_tables()[table]}


class Effects:
    def __init__(self, files, table):
        self.files, self.table = files, table
        self.ids, self.trees, self.shots = [], [], {}

    @cached_property
    def sounds(self):
        return sounds()

    def template(self, name, parts, what):
        self.files[f"effects/battle/{name}.prefab"] = (
            f"# Made by tools/content.py: {what}\nNode Effect\n" + "".join(f"    {part}\n" for part in parts))
        return f"{ASSETS}effects/battle/{name}.prefab"

    def effect(self, id_, what, parts, type_="EFX_CHARACTOR", loop=False, dummy="Dummy_foot_0", more=None, first=0,
               always=False, **model):
        """Makes an effect with a skin and a model. `more` has further models by their keys. With `first` 1, the one of
        key -1 is shown when the other side has made the effect."""
        self.ids.append(id_)
        self.table(f"Effect/Effect/effect_{id_}", {
            "id": id_, "defaultSkinID": id_, "fXActorType": type_, "listSkin": [{"relativeID": 0, "skinID": id_}],
            "limitEffectMaxNumber": 0 if loop else 4, **({"isAlwasVisible": True} if always else {})})
        models = {first: (id_, parts)} | {int(key): (id_ * 1000 + abs(int(key)), parts_)
                                          for key, parts_ in (more or {}).items()}
        self.table(f"Effect/EffectSkin/skin_{id_}", {
            "id": id_, "defaultModelKey": first,
            "listModel": [{"key": key, "modelID": model_id} for key, (model_id, _) in models.items()]})
        for key, (model_id, parts_) in models.items():
            self.table(f"Effect/EffectModel/effect_{key}_{model_id}", {
                "id": model_id, "effectId": id_, "skinId": id_, "filePath": self.template(model_id, parts_, what),
                "startDummy": dummy, "isLoop": loop, "isFadeOut": loop} | model)

    def tree(self, name, ids, what, *parts, states=False):
        """Makes a tree for these skills or states. Each of its parts says itself when it is played."""
        text = parts[0] if len(parts) == 1 else "\n    ".join(["Selector {", *parts]) + "\n}"
        self.files[f"configs/SkillBehaviour/{name}.tree"] = f"# Made by tools/content.py: {what}\n{text}\n"
        self.trees.append((states, ids, f"{ASSETS}configs/SkillBehaviour/{name}.asset"))

    def common(self, content):
        for row in content["common"]:
            self.common_effect(row)
        for shot in content["shots"]:
            self.shot(shot)
        for state in content["states"]:
            self.state(state)
        self.tree("death", [1], "death", "PlayEffect id=304")
        self.tree("return", [2], "revival", "PlayEffect id=305")

    def common_effect(self, row):
        loop, kind = row.get("loop", False), row["look"]

        def shape(size, color=row["color"]):
            return look(kind, color, size, row.get("tall"), row.get("picture"), loop, row.get("high", 3.6))

        values = {"scale": row["size"]} if kind == "line" else {}
        if "sound" in row:
            values["playSoundEvent"] = row["sound"]
        self.effect(row["id"], row["name"], shape(row.get("size", 1)), row.get("where", "EFX_CHARACTOR"), loop,
                    row.get("start", "Dummy_middle_0" if kind == "hit" else "Dummy_foot_0"),
                    {key: shape(**one) for key, one in row.get("models", {}).items()}, **values)

    def shot(self, shot):
        """A small body, whose front is at +z, with light around and behind it."""
        id_, skin, light, glow = shot["id"], shot["id"] * 100, shot["light"], shot["glow"]
        body = bodies.drawn(bodies.shapes(shot["parts"]))
        path = self.template(id_, ["Node Shape", *(f"    {line}" for line in body),
                                   f"    + TrailRenderer time=0.2 width={glow / 2:g} color={light}",
                                   *sprite("glow", light, glow, glow, "stay", True, additive=True)], shot["name"])
        self.table(f"model/model_{skin}", {
            "m_modelID": skin, "m_fEffectScale": 1, "m_modelPath": path, "m_birthType": "Target",
            "m_birthDummy": shot.get("from", "Dummy_middle_0")}, "staticModelData")
        self.table(f"skin/skin_{skin}", {
            "skinID": skin, "defaultModelID": skin, "modelDataList": [{"relativeID": 0, "modelID": skin}]})
        self.table(f"ai/ai_{id_}", {
            "m_iRoleID": id_, "m_defaultSkinID": skin, "m_type": "TraceAIObject", "m_fSpeed": 16,
            "skinDataList": [{"relativeID": 0, "skinID": skin}]}, "Data")

    def state(self, state):
        """Shows a state on its actor from its beginning to its end, which are the two parts of its tree."""
        kind, begin, end = state["effect"], [], []
        if "look" in state:
            parts = look(state["look"], state["color"], state.get("size", 1), state.get("tall"),
                         state.get("picture"), loop=True)
            self.effect(kind + 400, state["name"], parts, loop=True)
            begin.append(f"PlayEffect self=false id={kind + 400}")
            end.append(f"PlayEffect self=false id={kind + 400} play=false")
        if "state" in state:
            begin.insert(0, f"SetActorState self=false actorStateType={state['state']}")
            end.insert(0, f"SetActorState self=false actorStateType={state['state']} play=false")
        if "begins" in state:
            begin.append(state["begins"] + " self=false")
            end.append(state["ends"] + " self=false")
        if "secondSkills" in state:   # of the skills that the actor has meanwhile
            for type_ in ("SK_SKILL_1", "SK_SKILL_2"):
                begin.append(f"ChangeSkill self=false type={type_} section={state['secondSkills']}")
                end.append(f"ChangeSkill self=false type={type_}")
        if "sound" in state:
            begin.append(heard(state["sound"], self=False))
        if state.get("fades"):
            begin.append("SetActorTransparent self=false")
            end.append("SetActorTransparent self=false")
        each = ("state" in state) + ("look" in state)   # these end separately for each actor that has caused the state
        if end[each:]:   # the others last as long as anybody's
            end.insert(each, f"CheckIDStateExist self=false stateID={kind} exist=false")
        again = [stage("SK_RESET", begin[0])] if "state" in state else []
        self.tree(f"state_{kind}", [kind], f'the state "{state["name"]}"',
                  stage("SK_DEL", *end), *again, stage("SK_ADD", *begin), states=True)

    def weapon(self, actor):
        return self.sounds.get(actor, {}).get("weapon", "sword")

    def cast(self, skill, name, art):
        """Makes the effect of the cast, and returns the task that plays it."""
        id_, aim = skill["id"], skill["aim"]
        sides = [Ground(skill, art, side).parts() for side in SIDES]
        if "TARGET" in aim and skill["effects"][0]["to"] == "foes":   # shown on the target, and counts as the target's
            sides.reverse()
        far = aim == "ESOP_DIR" and skill["rangeMm"] > 16000   # those who are hit don't see the caster
        self.effect(id_, name, sides[0],
                    "EFX_MAP" if aim == "ESOP_POSITION" else "EFX_ALWAYSPLAY" if far else "EFX_CHARACTOR",
                    first=1, more={-1: sides[1]}, always=far, **({"m_IsRotate": "FromFace"} if far else {}))
        if aim == "ESOP_POSITION":
            return f"PlayEffectMap play=true id={id_}"
        if "TARGET" in aim:
            return f"PlayEffect self=false id={id_}  PlayLinkEffect self=false id=307"
        return f"PlayEffect id={id_}"

    def common_skill(self, skill, name):
        """A skill that everybody can have: the caster goes on with what they do, and no weapon sounds."""
        skill = {"shape": "ESST_NONE", "rangeMm": 0, "damageType": "None"} | skill
        place = self.cast(skill, name, {"light": skill["color"], "pieces": ("star", skill["color"])})
        self.tree(f"skill_{skill['id']}", [skill["id"]], name,
                  stage("SK_CAST", place, heard("skill_" + sound(skill))),
                  stage("SK_DAMAGE", "PlayEffect self=false id=302"))

    def item(self, item, id_, name):
        """The use of an item is only heard; its effects are visible anyway."""
        used = {"shape": "ESST_NONE", "damageType": "None", "aim": "ESOP_INST"} | item
        self.tree(f"skill_{id_}", [id_], name, stage("SK_CP", heard("skill_" + sound(used))))

    def skill(self, skill, name, art):
        """The tree of a hero's skill, from the cast to its hits."""
        id_, place = skill["id"], self.cast(skill, name, art)
        motion = f"ActorAnimationTrigger skill=SK_SKILL_{skill['slot']} section={skill['isSecond']}"
        hit = 302 if skill["damageType"] == "Magic" else 301
        weapon = self.weapon(id_ // 1000)
        hurts = any(effect["to"] == "foes" for effect in skill["effects"])
        hits = [heard("hit_" + weapon, self=False)] if hurts else []
        cast = heard("skill_" + sound(skill), "cast_" + weapon, *["skill_great"] * (skill["slot"] == 4))
        charges = "RefreshSkillTierLevel self=false TierLevel=true TierTime=true"
        self.tree(f"skill_{id_}", skill["levelIds"], name,
                  stage("SK_CP", "SetSkillState state=CP", motion),
                  stage("SK_CAST", place, cast),
                  stage("SK_CBS", "SetSkillState state=CBS"),
                  stage("SK_DAMAGE", f"PlayEffect self=false id={hit}", *hits),
                  stage("SK_FINISH", "SetSkillState state=FINISH"),
                  stage("SK_FAIL", "SetSkillState state=IDLE"),
                  *([stage("SK_ADD", charges), stage("SK_RESET", charges)] if "charges" in skill else []))

    def long_cast(self, id_, name):
        """A cast that takes some seconds has a bar, which closes when the cast is over or interrupted."""
        bar = f"ShowMagicSingingPanel skillID={id_}"
        self.tree(f"skill_{id_}", [id_], name,
                  stage("SK_CP", bar),
                  stage("SK_CAST", f"{bar} play=false", "PlayEffect id=305"),
                  stage("SK_FAIL", f"{bar} play=false"))

    def blow(self, id_, shot):
        """Blows of one kind share a tree. Without `shot` they are struck."""
        self.shots.setdefault((shot, self.weapon(id_ // 1000)), []).append(id_)

    def finish(self):
        for (shot, weapon), ids in self.shots.items():
            cast = f"AddAIObject id={shot}" if shot else "PlayEffect id=306"
            self.tree(f"blow_{weapon}", ids, f"blows ({weapon})",
                      stage("SK_CP", "ActorAnimationTrigger skill=SK_ATTACK"),
                      stage("SK_CAST", cast, heard("blow_" + weapon)),
                      stage("SK_DAMAGE", f"PlayEffect self=false id={303 if shot else 301}",
                            heard("hit_" + weapon, self=False)))
        lists = {False: [], True: []}
        for states, ids, path in self.trees:
            entry = {"listID": ids, "externalBehaviorTreePath": path}
            lists[states] += [{"skillID": id_, "listReactable": [entry]}
                              for id_ in (ids[:1] if states or len(ids) < 6 else ids)]
        self.table("SkillSkinReactable/actor1000_skin0", {"actorID": 1000, "reactableData": {
            "relativeSkinID": 0, "listSkillActionReactable": lists[True], "listSkillReactable": lists[False]}})
        self.table("SkillSkinReactable/ReactableIdManifest", {"ids": [100000]})
