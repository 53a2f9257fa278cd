"""Makes the effects of skills, blows and states, and the behavior trees that play them.

Part of tools/content.py. content/effects.json has the effects that all actors share. What a hero's skill looks like
follows from its aim and shape, in the hero's colors. How effects come and go is in assets/effects/battle/shows.moves.
"""
import itertools
import math
from functools import cached_property
from pathlib import Path

import bodies
from heroes import sound_tables

ASSETS = "Assets/EditorResources/"
ROOT = Path(__file__).resolve().parent.parent
SIDES = "#2E9BFF", "#FF4030"   # of skills: the player's own side, and the other one
HEALING = "plus", "#6FE07A"
THINGS_MOVE = "springs", "falls", "rises", "swells", "topples", "flies", "spins", "returns"   # of things that come with a skill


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


def sprite(picture, colour, width, height, moves, loop=False, flat=False, at="0,0,0", additive=False, way=0, covered=True):
    """A picture that comes and goes, upright or on the ground, by a shared clip or by keys of its own. If `way` is set,
    a move by one unit goes that many meters. A picture on the ground is covered by actors who stand there."""
    own = moves if isinstance(moves, dict) else {}
    how = "clip=own" if own else f"clip={moves} moves=effects/battle/shows" + (" loop=true" if loop else "")
    turned = " rotation=90,0,0" if flat else ""
    if way:
        turned, height = f"{turned} scale=1,{way:g},1", height / way
    return [f"Node Picture position={at}{turned}", f"    + Animation {how}"] + [
            f'    + AnimationTrack clip=own of=Shape.{what} keys="{keys}"' for what, keys in own.items()] + ([] if flat else ["    + Billboard type=Norm"]) + [
            f"    SpriteRenderer Shape texture=ui/effects/{picture} color={colour} size={width:g},{height:g}"
            + (" additive=true" if additive else "") + (" covered=true" if flat and covered else "")]


def sparks(colour, at="0,0,0", flat=False, **values):
    known = {"texture": "ui/effects/star", "lifetime": "0.25,0.5", "size": "0.12,0.3", "endSize": 0.2,
             "color": colour, "endColor": colour + "00"} | values
    return ([f"ParticleSystem Sparks position={at} {'rotation=90,0,0 ' if flat else ''}"
             + " ".join(f"{key}={value}" for key, value in known.items())]
            + ([] if flat else ["    + Billboard type=Norm"]))


def pieces(picture, colour, at="0,0.4,0", flat=False, **values):
    """Pieces that burst out of the ground or off somebody, and fall again: large enough to recognize."""
    return sparks(colour, at, flat, **{
        "texture": f"ui/effects/{picture}", "additive": "false", "burst": 10, "rate": 0, "duration": 0.1, "lifetime": "0.5,0.85",
        "size": "0.35,0.7", "endSize": 0.3, "endColor": colour, "speed": "3,6.5", "direction": 90, "spread": 80,
        "spin": "-260,260", "gravity": -11} | values)


def dust(far, spread=360, count=12, **values):
    """Dust that runs over the ground from where it was hit."""
    return sparks("#D9C29AC0", "0,0.15,0", True, **{
        "texture": "ui/effects/puff", "additive": "false", "burst": count, "rate": 0, "duration": 0.1, "lifetime": "0.35,0.6",
        "size": "0.5,1", "endSize": 2, "endColor": "#D9C29A00", "speed": f"{far:g},{far * 1.9:g}", "spread": spread} | values)


def thing(told, colours, reach, edge, waits):
    """The bodies that come with a skill: `reach` is how far it goes, `edge` how far from the middle it hits."""
    copies, moves = told.get("copies", 1), told["moves"]
    if isinstance(copies, int):   # in a circle around the place
        places = [(edge * math.sin(2 * math.pi * i / copies), edge * math.cos(2 * math.pi * i / copies), 360 * i / copies)
                  for i in range(copies)] if copies > 1 else [(0, 0, 0)]
    else:
        places = [(x, z, 0) for x, z in copies]
    lines = []
    for x, z, angle in places:
        a = math.radians(angle)
        for kind, at, size, colour, *turn in bodies.shapes(told["parts"]):
            place = x + at[0] * math.cos(a) + at[2] * math.sin(a), at[1], z - at[0] * math.sin(a) + at[2] * math.cos(a)
            lean = turn[0] if turn else (0, 0, 0)
            lean = lean[0], lean[1] + angle, lean[2]
            colour = colours[colour] if isinstance(colour, int) else colour
            lines.append(f"        + Shape kind={kind} size={bodies.numbers(size)} at={bodies.numbers(round(v, 3) for v in place)}"
                         f" color={colour}" + (f" turn={bodies.numbers(lean)}" if any(lean) else ""))
    takes = min(max(reach / 30, 0.25), 0.7)   # seconds, for things that fly or run
    keys = {
        "springs": {"scale": "0:1,0.01,1 0.1:1,1.2,1 0.17:1,1,1 0.75:1,1,1 0.94:1,0.01,1 0.95:0.01,0.01,0.01"},
        "falls": {"position": "0:0,5,0 0.16:0,0,0", "scale": "0:1,1,1 0.16:1,1,1 0.2:1.1,0.85,1.1 0.27:1,1,1 0.7:1,1,1 0.85:0.01,0.01,0.01"},
        "rises": {"position": "0:0,0,0 0.7:0,2.6,0", "scale": "0:0.2,0.2,0.2 0.2:1.1,1.1,1.1 0.6:1,1,1 0.8:0.01,0.01,0.01"},
        "swells": {"scale": "0:0.1,0.1,0.1 0.18:1.1,1.1,1.1 0.26:1,1,1 0.6:1,1,1 0.75:0.01,0.01,0.01"},
        "topples": {"rotation": "0:0,0,0 0.18:88,0,0 0.24:84,0,0 0.3:88,0,0", "scale": "0:1,1,1 0.7:1,1,1 0.9:0.01,1,0.01"},
        "flies": {"position": f"0:0,0,0 {takes:g}:0,0,{reach:g}", "scale": f"0:0.5,0.5,0.5 0.06:1,1,1 {takes:g}:1,1,1 {takes + 0.08:g}:0.01,0.01,0.01"},
        "spins": {"position": f"0:0,0,0 {takes:g}:0,0,{reach:g}", "scale": f"0:0.5,0.5,0.5 0.06:1,1,1 {takes:g}:1,1,1 {takes + 0.08:g}:0.01,0.01,0.01",
                  "rotation": " ".join(f"{takes * i / 8:g}:0,{i * 120},0" for i in range(9))},
        "returns": {"position": f"0:0,0,0 0.25:0,0,{reach:g} 0.5:0,0,0.5", "scale": "0:0.5,0.5,0.5 0.06:1,1,1 0.45:1,1,1 0.55:0.01,0.01,0.01"},
    }[moves]
    if waits:   # it comes with the hit
        keys = {what: "0:" + keys_.split()[0].split(":")[1] + " " + shifted(keys_, waits) for what, keys_ in keys.items()}
        keys["scale"] = f"0:0.01,0.01,0.01 {waits - 0.01:g}:0.01,0.01,0.01 " + keys["scale"].split(" ", 1)[1]
    return (["Node Thing", "    + Animation clip=own"]
            + [f'    + AnimationTrack clip=own of=Shape.{what} keys="{keys_}"' for what, keys_ in keys.items()]
            + ["    Node Shape"] + lines)


def look(kind, colour, size, tall, picture, loop, high=3.6):
    """The parts of an effect. It is at its actor's foot, unless it is one of those above the head."""
    up = {"direction": 90, "spread": 50, "gravity": 1}
    flat = {"flat": True, "at": "0,0.07,0"}
    if kind == "disc":
        return sprite("disc", colour, 2 * size, 2 * size, "stay" if loop else "flash", loop, **flat)
    if kind == "ring":
        return sprite("ring", colour, 2 * size, 2 * size, "turn" if loop else "flash", loop, **flat)
    if kind == "goal":
        return (sprite("ring", colour, 2 * size, 2 * size, "closes", **flat) + sprite("disc", colour, size, size, "flash", **flat))
    if kind == "bubble":
        return sprite("bubble", colour, 2.2, 2.4, "stay" if loop else "flash", loop, at="0,1,0")
    if kind == "above":
        return sprite(picture, colour, size, tall or size, "stay", loop, at=f"0,{high:g},0")
    if kind == "circling":   # stars, around the head
        return ["Node Picture position=0,1.9,0", "    + Animation clip=circle moves=effects/battle/shows loop=true", "    Node Shape"] + [
            f"        + Shape kind=Box size={size:g},0.1,{size:g} at={0.8 * math.sin(math.radians(turn)):.3f},0,"
            f"{0.8 * math.cos(math.radians(turn)):.3f} color={colour} turn=0,{turn + more},0" for turn in range(0, 360, 72) for more in (0, 45)]
    if kind == "sign":
        return sprite(picture, colour, size, tall or size, "sign", at="0,2.4,0")
    solid = {"texture": f"ui/effects/{picture}", "additive": "false", "size": "0.35,0.65", "endSize": 0.6} if picture else {}
    if picture == "puff":
        solid |= {"size": "0.6,1", "endSize": 2}
    if kind == "rise":
        return sparks(colour, "0,0.3,0", **{"burst": 12, "rate": 0, "duration": 0.2, "lifetime": "0.6,1.1", "speed": "1,2.4", "area": "1,0.4"} | up | solid)
    if kind == "burn":
        return sparks(colour, "0,0.4,0", **{"loop": "true", "rate": 10, "lifetime": "0.4,0.8", "speed": "0.8,1.8", "area": "0.9,0.3"} | up | solid)
    if kind == "column":
        return (sprite("beam", colour, 1.6, 5, "flash", at="0,2.4,0", additive=True)
                + sprite("ring", colour, 3, 3, "flash", **flat)
                + sparks(colour, "0,0.3,0", burst=22, rate=0, duration=0.2, lifetime="0.6,1.2", speed="2,4.5", area="1.2,0.4", **up))
    if kind == "collapse":   # stones fly, and dust hides the ruin for a moment
        return (sprite("shock", "#FFFFFFC0", 3 * size, 3 * size, "burst", at="0,0.12,0", flat=True) + dust(size, count=18, size="1,2", lifetime="0.6,1.1")
                + sparks("#D9C29AE0", "0,0.8,0", texture="ui/effects/puff", additive="false", burst=14, rate=10, duration=0.5, lifetime="0.6,1.2",
                         size="1.2,2.4", endSize=1.8, endColor="#D9C29A00", speed="0.6,2.6", area=f"{size:g},{size:g}", direction=90, spread=120)
                + pieces("chip", colour, "0,2,0", burst=26, size="0.5,1.1", speed="4,9", spread=150, area=f"{size / 2:g},{size / 2:g}", lifetime="0.6,1.1"))
    if kind == "hit":
        return (sprite("star", colour, 1.2 * size, 1.2 * size, "hit", additive=True)
                + sparks(colour, burst=7, rate=0, duration=0.1, speed="2,4"))
    if kind == "blade":
        return sprite("slash", colour, 2 * size, 2 * size, "sweep", flat=True, at="0,1,0", additive=True)
    if kind == "line":   # one meter along z, which is stretched to the length needed
        return sprite("beam", colour, 1, 1, "stay" if loop else "fade", loop, flat=True, at="0,0,0.5", additive=True)
    raise ValueError(kind)


def ground(skill, art, side):
    """A hero's skill on the ground: in front of the hero, around them or where they aimed. Where it hits is drawn in
    the color of their side, what happens there in their own."""
    light, great = art["light"], skill.get("slot") == 4
    reach, wide, waits = skill["rangeMm"] / 1000, skill.get("sizeMm", 0) / 1000, skill.get("delayMs", 0) / 1000
    show, aim, magic = skill["show"], skill["operation"], skill["damageType"] == "Magic"
    kinds = [effect["kind"] for effect in skill["effects"]]
    picture, tint = HEALING if "heal" in kinds else art["pieces"]

    def lying(picture, tint, width, height, moves, at="0,0.08,0", **more):
        return sprite(picture, tint, width, height, moves, at=at, flat=True, **more)

    def hits(picture, width, height, moves, at="0,0.08,0"):   # where it hits; also shines faintly through weeds and bodies
        return lying(picture, side, width, height, moves, at) + lying(picture, side + "60", width, height, moves, at, covered=False)

    def bursting(size, count=6, at="0,0.3,0", **more):   # out of a piece of ground; few enough that heroes stay visible where several skills hit
        return pieces(picture, tint, at, burst=int(count * (1.7 if great else 1)), area=f"{size:g},{size * 0.6:g}",
                      **({"speed": "4,8.5", "size": "0.45,0.9"} if great else {}) | more)

    def running(size, spread, count):   # over the ground, as far as the skill reaches
        return pieces(picture, tint, "0,0.35,0", burst=count, lifetime="0.28,0.4", spread=spread, speed=f"{size:g},{size * 2.4:g}",
                      gravity=0, flat=True)

    def comes(edge, wait=0):
        return thing(art["thing"], art["colours"], reach, edge, wait) if art.get("thing") else []

    if aim == "ESOP_DIR":
        if show == "ESST_SECTOR":
            angle = skill.get("angle", 60)
            # The picture spans 60 degrees.
            fan = hits("fan", reach * angle / 60, reach, "area", f"0,0.08,{reach / 2:g}")
            front = 2 * reach * math.sin(math.radians(angle / 2))
            blow = (lying("wave", light, front, front / 2, "front", "0,0.5,0", way=reach * 0.85) if magic else
                    lying("wave", light, front, front / 3, "front", "0,0.5,0", way=reach * 0.85)
                    + lying("slash", "#FFFFFF", 1.1 * front, 1.1 * front, "front", "0,0.9,0", way=max(reach - front / 2, 0.4), additive=True))
            return fan + running(reach, angle, 12) + blow + comes(reach)
        wide = max(wide, 1)
        if any(kind in ("dash", "blink") for kind in kinds):   # the hero leaves it behind
            takes = reach / 14
            path = lying("strip", side, wide, reach, {
                "position": f"0:0,{reach / 2:g},0 {takes:g}:0,0,0", "scale": f"0:1,0.05,1 {takes:g}:1,1,1",
                "opacity": "0:1 0.45:0.9 0.8:0"}, f"0,0.08,{-reach / 2:g}")
            return path + lying("wave", light, wide * 1.3, wide * 1.3, "flash", "0,0.4,0.5") + dust(2) + bursting(wide, 5)
        strip = hits("strip", wide, reach, "area", f"0,0.08,{reach / 2:g}")
        flies = "bolt" if show == "ESST_ARROW" else "wave"
        length = min(reach * 0.4, 3.5) if show == "ESST_ARROW" else wide * 1.2
        return (strip + lying(flies, light, wide * 1.2, length, "fly", "0,0.8,0", way=reach) + comes(reach)
                + running(reach, 8 if show == "ESST_ARROW" else 20, 12 if great else 7))
    size = wide if aim == "ESOP_POSITION" else min(reach, 9)
    if aim == "ESOP_INST" and not reach:
        return lying("ring", side, 2.8, 2.8, "burst") + bursting(1.2) + sprite("bubble", light, 2.2, 2.4, "flash", at="0,1,0") + comes(1.2)
    if aim in ("ESOP_TARGET", "ESOP_RANGE_TARGET"):
        strokes = [line for turn in (40, -40) for line in sprite("streak", light, 4.4, 0.9, {
            "rotation": f"0:0,0,{turn} 1:0,0,{turn}", "scale": "0:0.1,1,1 0.08:1,1,1 0.3:1.15,0.2,1", "opacity": "0:1 0.2:1 0.32:0"},
            at="0,1.2,0")] if "finish" in kinds else sprite("star", light, 2, 2, "hit", at="0,1.2,0", additive=True)
        return (strokes + hits("disc", 2 * max(wide, 1.3), 2 * max(wide, 1.3), "area") + bursting(1, at="0,1,0") + comes(1))
    size = max(size, 1)
    if show == "ESST_CROSS":
        return (hits("disc", 2 * size, 2 * size, "area")
                + lying("strip", light, size / 2, 2 * size, "flash", "0,0.1,0")
                + lying("strip", light, 2 * size, size / 2, "flash", "0,0.11,0") + bursting(size, 9) + comes(size))
    breaks = not magic and "damage" in kinds
    mark = (lying("crack", "#3E2818", min(2 * size, 7), min(2 * size, 7), later("breaks", waits), "0,0.1,0") if breaks else
            lying("rune", light + "B0", min(1.8 * size, 7), min(1.8 * size, 7), later("turned", waits), "0,0.1,0"))
    hurts = any(effect["to"] == "foes" for effect in skill["effects"])
    area = hits("disc", 2 * size, 2 * size, "area") if hurts else lying("disc", side + "50", 2 * size, 2 * size, "area")
    if waits:   # fills until the hit
        area = (hits("disc", 2 * size, 2 * size, {"opacity": f"0:0 0.1:1 {waits:g}:1 {waits + 0.3:g}:0"})
                + lying("disc", side, 2 * size, 2 * size, {
                    "scale": f"0:0.1,0.1,1 {waits:g}:1,1,1", "opacity": f"0:0.5 {waits:g}:1 {waits + 0.4:g}:0"}))
    ring = lying("shock", light, 1.9 * size, 1.9 * size, later("burst", waits), "0,0.12,0")
    if great:   # and a second one
        ring += lying("shock", "#FFFFFFB0", 1.9 * size, 1.9 * size, later("burst", waits + 0.12), "0,0.13,0")
    if "root" in kinds:   # closes around the targets
        ring += sprite("bubble", light, 2 * size, 2 * size, later("flash", waits), at=f"0,{size * 0.4:g},0")
    late = {"delay": waits, "duration": waits + 0.1} if waits else {}
    return area + mark + ring + comes(size - 0.3, waits) + bursting(size, 8, **late) + (dust(size * 1.1, **late) if breaks else [])


# What a skill sounds like: the sound of the first of these effects that it has, or else of its shape. See
# content/sounds/.
SOUNDS = {"wall": "wall", "summon": "summon", "ride": "ride", "blink": "blink", "taunt": "taunt", "pull": "pull",
          "dash": "dash", "leap": "dash", "bounce": "chain", "silence": "silence", "heal": "heal", "push": "push",
          "stun": "stun", "burn": "burn", "purify": "purify", "shield": "shield", "absorb": "shield", "hide": "hide",
          "haste": "haste", "rage": "haste", "edge": "haste", "mana": "heal", "weak": "silence"}
SHAPES = {"ESST_ARROW": "arrow", "ESST_SECTOR": "fan", "ESST_TTT": "fan", "ESST_RECT": "strip"}


def sound(skill):
    kinds = [effect["kind"] for effect in skill["effects"]]
    known = next((SOUNDS[kind] for kind in SOUNDS if kind in kinds), None) or SHAPES.get(skill["show"])
    magic = skill["damageType"] == "Magic"
    return known or {"ESOP_POSITION": "ground", "ESOP_INST": "ground"}.get(skill["operation"], "bolt" if magic else "strike")


def heard(*events, self=True):
    return "  ".join(f"PlayAudio {'' if self else 'self=false '}eventName={event}" for event in events)


def sounds():
    """The sounds of heroes, skins and units, by their ids."""
    lines = (ROOT / "content/sounds/tables/unit.txt").read_text().splitlines()
    columns, *rows = (line.split() for line in lines if line and line[0] != "#")
    tables = sound_tables()
    return {int(row["id"]): row for row in tables["hero"] + tables["skin"] + [dict(zip(columns, row)) for row in rows]}


class Effects:
    def __init__(self, files, table):
        self.files, self.table = files, table
        self.trees, self.shots = [], {}

    @cached_property
    def sounds(self):
        return sounds()

    def template(self, name, parts, what):
        self.files[f"effects/battle/{name}.prefab"] = (
            f"# Made by tools/content.py: {what}\nNode Effect\n" + "".join(f"    {part}\n" for part in parts))
        return f"{ASSETS}effects/battle/{name}.prefab"

    def effect(self, id_, what, parts, type_="EFX_CHARACTOR", loop=False, dummy="Dummy_foot_0", more=None, first=0, always=False, **model):
        """Makes an effect with a skin and a model. `more` has further models by their keys. With `first` 1, the one of
        key -1 is shown when the other side has made the effect."""
        self.table(f"Effect/Effect/effect_{id_}", {
            "id": id_, "defaultSkinID": id_, "fXActorType": type_, "listSkin": [{"relativeID": 0, "skinID": id_}],
            "limitEffectMaxNumber": 0 if loop else 4, **({"isAlwasVisible": True} if always else {})})
        models = {first: (id_, parts)} | {int(key): (id_ * 1000 + abs(int(key)), parts_) for key, parts_ in (more or {}).items()}
        self.table(f"Effect/EffectSkin/skin_{id_}", {
            "id": id_, "defaultModelKey": first,
            "listModel": [{"key": key, "modelID": model_id} for key, (model_id, _) in models.items()]})
        for key, (model_id, parts_) in models.items():
            self.table(f"Effect/EffectModel/effect_{key}_{model_id}", {
                "id": model_id, "effectId": id_, "skinId": id_, "filePath": self.template(model_id, parts_, what),
                "startDummy": dummy, "isLoop": loop, "isFadeOut": loop} | model)

    def tree(self, name, ids, what, text, states=False):
        self.files[f"configs/SkillBehaviour/{name}.tree"] = f"# Made by tools/content.py: {what}\n{text}"
        self.trees.append((states, ids, f"{ASSETS}configs/SkillBehaviour/{name}.asset"))

    def common(self, content):
        for row in content["common"]:
            loop = row.get("loop", False)
            shape = lambda size, colour=row["colour"]: look(row["look"], colour, size, row.get("tall"), row.get("picture"), loop, row.get("high", 3.6))
            line = row["look"] == "line"
            values = {"scale": row["size"]} if line else {}
            if "sound" in row:
                values["playSoundEvent"] = row["sound"]
            dummy = row.get("start", "Dummy_middle_0" if row["look"] == "hit" else "Dummy_foot_0")
            self.effect(row["id"], row["name"], shape(row.get("size", 1)), row.get("type", "EFX_CHARACTOR"), loop, dummy,
                        {key: shape(**one) for key, one in row.get("models", {}).items()}, **values)
        for shot in content["shots"]:
            self.shot(shot)
        for state in content["states"]:
            self.state(state)
        self.tree("death", [1], "death", "PlayEffect id=304\n")
        self.tree("return", [2], "revival", "PlayEffect id=305\n")

    def shot(self, shot):
        """A small body, whose front is at +z, with light around and behind it."""
        id_, skin, light = shot["id"], shot["id"] * 100, shot["light"]
        path = self.template(id_, ["Node Shape", *("    " + line for line in bodies.drawn(bodies.shapes(shot["parts"]), (0, 0, 0), [])),
                                   f"    + TrailRenderer time=0.2 width={shot['glow'] / 2:g} color={light}",
                                   *sprite("glow", light, shot["glow"], shot["glow"], "stay", True, additive=True)], shot["name"])
        self.table(f"model/model_{skin}", {"m_modelID": skin, "m_fEffectScale": 1, "m_modelPath": path,
                                           "m_birthType": "Target", "m_birthDummy": shot.get("from", "Dummy_middle_0")}, "staticModelData")
        self.table(f"skin/skin_{skin}", {"skinID": skin, "defaultModelID": skin,
                                         "modelDataList": [{"relativeID": 0, "modelID": skin}]})
        self.table(f"ai/ai_{id_}", {"m_iRoleID": id_, "m_defaultSkinID": skin, "m_type": "TraceAIObject", "m_fSpeed": 16,
                                    "skinDataList": [{"relativeID": 0, "skinID": skin}]}, "Data")

    def state(self, state):
        """Shows a state on its actor from its beginning to its end, which are the two parts of its tree."""
        kind, begin, end = state["kind"], [], []
        if "look" in state:
            self.effect(kind + 400, state["name"], look(state["look"], state["colour"], state.get("size", 1), state.get("tall"),
                                                        state.get("picture"), True), loop=True)
            begin.append(f"PlayEffect self=false id={kind + 400}")
            end.append(f"PlayEffect self=false id={kind + 400} play=false")
        if "state" in state:
            begin.insert(0, f"SetActorState self=false actorStateType={state['state']}")
            end.insert(0, f"SetActorState self=false actorStateType={state['state']} play=false")
        if "begins" in state:
            begin.append(state["begins"] + " self=false")
            end.append(state["ends"] + " self=false")
        if "section" in state:   # of the skills that the actor has meanwhile
            for type_ in ("SK_SKILL_1", "SK_SKILL_2"):
                begin.append(f"ChangeSkill self=false type={type_} section={state['section']}")
                end.append(f"ChangeSkill self=false type={type_}")
        if "sound" in state:
            begin.append(heard(state["sound"], self=False))
        if state.get("fades"):
            begin.append("SetActorTransparent self=false")
            end.append("SetActorTransparent self=false")
        each = ("state" in state) + ("look" in state)   # how many parts end separately for each actor that has caused the state
        if end[each:]:   # the others last as long as anybody's
            end.insert(each, f"CheckIDStateExist self=false stateID={kind} exist=false")
        again = f"    Sequence {{ SkillStageConditionals stage=SK_RESET  {begin[0]} }}\n" if "state" in state else ""
        self.tree(f"state_{kind}", [kind], f'the state "{state["name"]}"',
                  f"Selector {{\n"
                  f"    Sequence {{ SkillStageConditionals stage=SK_DEL  {'  '.join(end)} }}\n" +
                  again +
                  f"    Sequence {{ SkillStageConditionals stage=SK_ADD  {'  '.join(begin)} }}\n}}\n", True)

    def weapon(self, actor):
        return self.sounds.get(actor, {}).get("weapon", "sword")

    def cast(self, skill, name, art):
        """Makes the effect of the cast, and returns the task that plays it."""
        id_, aim = skill["id"], skill["operation"]
        sides = [ground(skill, art, side) for side in SIDES]
        if "TARGET" in aim and skill["effects"][0]["to"] == "foes":   # it is shown on the target, and counts as the target's
            sides.reverse()
        far = aim == "ESOP_DIR" and skill["rangeMm"] > 16000   # those who are hit don't see the caster
        self.effect(id_, name, sides[0], "EFX_MAP" if aim == "ESOP_POSITION" else "EFX_ALWAYSPLAY" if far else "EFX_CHARACTOR",
                    first=1, more={-1: sides[1]}, always=far, **({"m_IsRotate": "FromFace"} if far else {}))
        return f"PlayEffectMap play=true id={id_}" if aim == "ESOP_POSITION" else \
               f"PlayEffect self=false id={id_}  PlayLinkEffect self=false id=307" if "TARGET" in aim else f"PlayEffect id={id_}"

    def common_skill(self, skill, name):
        """A skill that everybody can have: the caster goes on with what they do, and no weapon sounds."""
        skill = {"show": "ESST_NONE", "rangeMm": 0, "damageType": "None"} | skill
        place = self.cast(skill, name, {"light": skill["colour"], "pieces": ("star", skill["colour"])})
        self.tree(f"skill_{skill['id']}", [skill["id"]], name, f"""Selector {{
    Sequence {{ SkillStageConditionals stage=SK_CAST  {place}  {heard("skill_" + sound(skill))} }}
    Sequence {{ SkillStageConditionals stage=SK_DAMAGE  PlayEffect self=false id=302 }}
}}
""")

    def item(self, item, id_, name):
        """The use of an item is only heard; its effects are visible anyway."""
        used = {"show": "ESST_NONE", "damageType": "None", "operation": "ESOP_INST"} | item
        self.tree(f"skill_{id_}", [id_], name, f"Sequence {{ SkillStageConditionals stage=SK_CP  {heard('skill_' + sound(used))} }}\n")

    def skill(self, skill, name, art):
        """The tree of a hero's skill, from the cast to its hits."""
        id_, place = skill["id"], self.cast(skill, name, art)
        motion = f"ActorAnimationTrigger skill=SK_SKILL_{skill['slot']} section={skill['section']}"
        hit = 302 if skill["damageType"] == "Magic" else 301
        weapon = self.weapon(id_ // 1000)
        hurts = any(effect["to"] == "foes" for effect in skill["effects"])
        hits = "  " + heard("hit_" + weapon, self=False) if hurts else ""
        cast = heard("skill_" + sound(skill), "cast_" + weapon, *["skill_great"] * (skill["slot"] == 4))
        charges = "".join(f"""
    Sequence {{ SkillStageConditionals stage={stage}  RefreshSkillTierLevel self=false TierLevel=true TierTime=true }}"""
                          for stage in ("SK_ADD", "SK_RESET")) if "charges" in skill else ""
        self.tree(f"skill_{id_}", skill["levelIds"], name, f"""Selector {{
    Sequence {{ SkillStageConditionals stage=SK_CP  SetSkillState state=CP  {motion} }}
    Sequence {{ SkillStageConditionals stage=SK_CAST  {place}  {cast} }}
    Sequence {{ SkillStageConditionals stage=SK_CBS  SetSkillState state=CBS }}
    Sequence {{ SkillStageConditionals stage=SK_DAMAGE  PlayEffect self=false id={hit}{hits} }}
    Sequence {{ SkillStageConditionals stage=SK_FINISH  SetSkillState state=FINISH }}
    Sequence {{ SkillStageConditionals stage=SK_FAIL  SetSkillState state=IDLE }}{charges}
}}
""")

    def long_cast(self, id_, name):
        """A cast that takes some seconds has a bar, which closes when the cast is over or interrupted."""
        bar = f"ShowMagicSingingPanel skillID={id_}"
        self.tree(f"skill_{id_}", [id_], name, f"""Selector {{
    Sequence {{ SkillStageConditionals stage=SK_CP  {bar} }}
    Sequence {{ SkillStageConditionals stage=SK_CAST  {bar} play=false  PlayEffect id=305 }}
    Sequence {{ SkillStageConditionals stage=SK_FAIL  {bar} play=false }}
}}
""")

    def blow(self, id_, shot):
        """Blows of one kind share a tree. Without `shot` they are struck."""
        self.shots.setdefault((shot, self.weapon(id_ // 1000)), []).append(id_)

    def finish(self):
        for (shot, weapon), ids in self.shots.items():
            cast = f"AddAIObject id={shot}" if shot else "PlayEffect id=306"
            self.tree(f"blow_{weapon}", ids, f"blows ({weapon})", f"""Selector {{
    Sequence {{ SkillStageConditionals stage=SK_CP  ActorAnimationTrigger skill=SK_ATTACK }}
    Sequence {{ SkillStageConditionals stage=SK_CAST  {cast}  {heard("blow_" + weapon)} }}
    Sequence {{ SkillStageConditionals stage=SK_DAMAGE  PlayEffect self=false id={303 if shot else 301}  {heard("hit_" + weapon, self=False)} }}
}}
""")
        lists = {False: [], True: []}
        for states, ids, path in self.trees:
            entry = {"listID": ids, "externalBehaviorTreePath": path}
            lists[states] += [{"skillID": id_, "listReactable": [entry]} for id_ in (ids[:1] if states or len(ids) < 6 else ids)]
        self.table("SkillSkinReactable/actor1000_skin0", {"actorID": 1000, "reactableData": {
            "relativeSkinID": 0, "listSkillActionReactable": lists[True], "listSkillReactable": lists[False]}})
        self.table("SkillSkinReactable/ReactableIdManifest", {"ids": [100000]})
