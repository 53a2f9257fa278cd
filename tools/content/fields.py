"""Reads the JSON files in content/, translates their plain words, and checks them against the tables of the READMEs.

Each row of such a table has a field, what it may be, and what it means. The second column says it like this:

    number, text, color …            the words of SIMPLE
    list of numbers, two colors      between square brackets
    1 to 10                          a whole number from 1 to 10
    `foes`, `self`                   one of these words
    `step_…` in `sounds/steps.txt`   one of the names that this file has in place of …; see names()
    [Skill](#skill)                  an entry with the fields of the table below that heading
    text for each language           between braces, after the keys "en" and "zh"
    text for each name               between braces, after names that only help readers
    number or two numbers            either of them
    text and color                   a list of both
    text, optional                   the field may be left out
"""
import json
import re
import sys
from collections import Counter
from difflib import get_close_matches
from functools import cache
from pathlib import Path
from typing import Callable, NamedTuple

import schema

ROOT = Path(__file__).resolve().parents[2]
CONTENT = ROOT / "content"
# What the files contain, said in the same way.
FILES = {"heroes/*.json": "[Hero]", "equipment.json": "list of [Item]", "units.json": "list of [Unit]",
         "bodies.json": "list of [Unit body]",
         "common_skills.json": "list of [Talent]", "runes.json": "[Runes]", "roles.json": "[Roles]",
         "rules.json": "[Rules]", "names.json": "[Names]", "effects.json": "[Effects]",
         "shop.json": "[Goods for sale]", "prizes.json": "[Prizes]"}


# ---- Reading

def duplicates(values):
    return [value for value, count in Counter(values).items() if count > 1]


def without_duplicates(pairs):
    """The fields of an entry. JSON itself would allow the same one twice."""
    for name in duplicates(name for name, _ in pairs):
        raise ValueError(f"\"{name}\" stands twice in the entry that begins with \"{pairs[0][0]}\": {pairs[0][1]}")
    return dict(pairs)


@cache
def written(name):
    """What a JSON file in content/ has, in its own words. Don't change it."""
    return json.loads((CONTENT / name).read_text(), object_pairs_hook=without_duplicates)


@cache
def read(name):
    """The same with the fixed names of the game's tables. Don't change it."""
    return fixed(written(name))


@cache
def enumeration(file, name):
    """The names in an enumeration of a schema file, with their numbers."""
    return {key: value for key, (value, *_) in schema.read((ROOT / file).read_text())[1][name].values.items()}


@cache
def tables():
    """The tables of all READMEs by their headings. Each has its fields, with what they may be and what they mean."""
    found = {}
    for readme in sorted(CONTENT.rglob("README.md"), reverse=True):
        for line in readme.read_text().splitlines():
            if line.startswith("#"):
                table = found.setdefault(line.strip("# "), {})
            elif row := re.fullmatch(r"\| `([\w.]+)` \| (.+?) \| (.+) \|", line):
                table[row[1]] = row[2], row[3]
            elif other := re.match(r"\| \[(.+?)\]", line):   # all fields of that table
                table |= found[other[1]]
    return found


@cache
def names(pattern, file):
    """The names that stand in place of … in the lines of a text, or in the names of a folder's files. For schema
    files and tables, the pattern is the name of an enumeration or a field."""
    path = next((folder / file for folder in (CONTENT, ROOT) if (folder / file).exists()), None)
    if not path:
        readmes = [str(readme.relative_to(ROOT)) for readme in sorted(CONTENT.rglob("README.md"))
                   if f"in `{file}`" in readme.read_text()]
        sys.exit(f"{joined(readmes, 'and')}: a table names {file}, which doesn't exist.")
    if path.is_dir():
        files = sorted(path.glob(pattern.replace("…", "*")))
        return [str(found.relative_to(path).with_suffix("")) for found in files]
    if path.suffix == ".ids":
        return list(enumeration(file, pattern))
    if path.suffix == ".json":
        return [row[pattern] for row in written(file) if isinstance(row, dict) and pattern in row]
    found = dict.fromkeys(re.findall("^" + pattern.replace("…", r"(\w+)"), path.read_text(), re.M))
    return [int(name) if name.isdigit() else name for name in found]


# ---- Plain words

# The files have plain words where the game's tables have fixed names. What isn't here has the same name everywhere.
ROLES = {"fighter": "Soldier", "shooter": "Shooter", "tank": "Tank", "mage": "Magic", "assassin": "Assassin",
         "support": "Assist"}
FIELDS = ROLES | {
    # Draws of runes
    "pebblePrice": "goldCost", "goldPrice": "moneyCost", "goodRuneWithin": "mustGet", "freeEverySeconds": "freeTime",
    "drawsPerDay": "dayLimit",
    # The shop's pages
    "popular": "HotSell", "beginners": "PropNewHand", "cards": "Prop", "frames": "HeadBox", "nameplates": "Nameplate",
    "otherItems": "OtherProp", "vipLevels": "VIP", "lamps": "EyeSkin", "pets": "Pet", "announcers": "VoicePackage"}
GOODS = "protocol/messages/named_goods.ids"
PLACES = {"head": "Dummy_head_0", "middle": "Dummy_middle_0", "foot": "Dummy_foot_0"}
VALUES = {   # of fields, by their plain names
    "role": ROLES,
    "lanes": {"top": 1, "middle": 2, "bottom": 3, "jungle": 4, "support": 5},
    "aim": {"none": "ESOP_INST", "direction": "ESOP_DIR", "place": "ESOP_POSITION", "target": "ESOP_TARGET"},
    "shape": {"fan": "ESST_SECTOR", "arrow": "ESST_ARROW", "wide arrow": "ESST_TTT", "strip": "ESST_RECT",
              "cross": "ESST_CROSS", "wall": "ESST_WALL", "far circle": "ESST_CIRCLECAMERA"},
    "damageType": {"physical": "Physic", "magic": "Magic", "true": "Real"},
    "isSecond": {True: 1, False: 0}, "secondSkills": {True: 1, False: 0},
    "button": {"home": "SK_TOWN_PORTAL", "lamp": "SK_EYE"},
    "type": {"soldier": "EROLE_SOLIDER", "outer tower": "EROLE_TOWER_OUTTER", "inner tower": "EROLE_TOWER_MIDDLE",
             "base tower": "EROLE_TOWER_HOME", "base": "EROLE_HOME", "kettle": "EROLE_BASE", "shop": "EROLE_SHOP",
             "creature": "EROLE_MONSTER", "strong creature": "EROLE_MONSTER_LEADER", "small boss": "EROLE_SMALL_BOSS",
             "boss": "EROLE_BOSS", "helper": "EROLE_SUMMON_MONSTER", "lamp": "EROLE_EYE",
             "bought lamp": "EROLE_EYE_TRUE", "practice dummy": "EROLE_WOOD_HERO", "wall": "EROLE_FXWALL",
             "walking pet": "EROLE_GROUNDPET", "flying pet": "EROLE_FLYPET"},
    "page": {"attack": 0, "magic": 1, "defence": 2, "support": 3, "movement": 4, "other": 5, "consumable": 6},
    "levelColors": {"white": 1, "green": 2, "blue": 3, "purple": 4},
    "attribute": {"attack": "Attack_Power", "attackSpeed": "Attack_Speed", "criticalHits": "Cri",
                  "armourPenetration": "Armor_Penetration", "lifeSteal": "Attack_Vampire", "magic": "Spell_Power",
                  "magicPenetration": "Spell_Peneration", "cooldownReduction": "Cooling_Down", "life": "HP_Limit",
                  "lifeRegeneration": "HP_Replay", "mana": "MaxMap", "manaRegeneration": "Magic_Reply",
                  "armour": "Armor_Power", "magicResistance": "Magic_Resistance", "speed": "SpeedRate"},
    "where": {"place": "EFX_MAP", "between actors": "FEX_LINKLINE"}, "start": PLACES, "from": PLACES,
    "effect": enumeration("battleserver/kinds.ids", "EffectKind"),
    "state": {"stunned": "STATE_STUN", "rooted": "STATE_IMPRISONMENT", "silenced": "STATE_SILENCE",
              "taunted": "STATE_TAUNT", "seen": "STATE_PROBED", "hidden": "STATE_INVISIBLE",
              "immune": "STATE_ANTIMAGIC", "sheltered": "STATE_GOD"},
    "item": enumeration(GOODS, "Item"), "pet": enumeration(GOODS, "Pet"), "announcer": enumeration(GOODS, "Announcer"),
    "jackpot": {True: enumeration(GOODS, "MoneyItem")["JackpotItem"]}}


def fixed(value, field=""):
    """The value of a field, with the fixed names in place of the plain words."""
    if isinstance(value, dict):
        return {FIELDS.get(name, name): fixed(part, name) for name, part in value.items()}
    if isinstance(value, list):
        return [fixed(part, field) for part in value]
    return VALUES.get(field, {}).get(value, value)


# ---- What is wrong with a value

class Kind(NamedTuple):
    """What a field may be."""
    description: str   # in messages
    faults: Callable   # takes a value, the name of its field and the place of that; returns a sentence for each fault


def joined(words, last="or"):
    *others, end = map(str, words or ["nothing"])
    return f"{', '.join(others)} {last} {end}" if others else end


def wrong(value, description, field, place):
    shown = json.dumps(value, ensure_ascii=False)
    return [f"\"{field}\" in {place} can't be {shown if len(shown) < 80 else shown[:77] + '…'}, only {description}."]


def simple(description, is_valid):
    return Kind(description, lambda value, *where: [] if is_valid(value) else wrong(value, description, *where))


def either(kinds):
    first, last = " or ".join(one.description for one in kinds).rsplit(" or ", 1)
    return simple(f"{first.replace(' or ', ', ')} or {last}",
                  lambda value: any(not one.faults(value, "", "") for one in kinds))


def both(kinds):
    return simple(f"a list of {joined([one.description for one in kinds], 'and')}",
                  lambda value: isinstance(value, list) and len(value) == len(kinds)
                  and not any(one.faults(part, "", "") for part, one in zip(value, kinds)))


def list_of(one, count):
    description = f"a list, each {one.description}" if count is None else f"a list of {count}, each {one.description}"

    def faults(value, *where):
        if not isinstance(value, list) or not value or count not in (None, len(value)):
            return wrong(value, description, *where)
        if twice := duplicates(str(part["id"]) for part in value if isinstance(part, dict) and "id" in part):
            return [f"two entries have the id {id_}: one of them needs another number." for id_ in twice]
        return [fault for part in value for fault in one.faults(part, *where)]
    return Kind(description, faults)


def keyed(one, examples, are_valid):
    """Values between braces, behind keys such as the examples."""
    description = f"{{{', '.join(f'{json.dumps(key)}: …' for key in examples)}}}, each {one.description}"

    def faults(value, *where):
        if not isinstance(value, dict) or not are_valid(value.keys()):
            return wrong(value, description, *where)
        return [fault for part in value.values() for fault in one.faults(part, *where)]
    return Kind(description, faults)


def entry(heading):
    """An entry with the fields of a table."""
    description = "{" + ", ".join(f"\"{field}\": …" for field in list(tables()[heading])[:2]) + ", …}"

    def faults(value, field, place):
        if not isinstance(value, dict):
            return wrong(value, description, field, place)
        name = next((value[key] for key in ("id", "name", "kind") if key in value), None)
        name = name.get("en") if isinstance(name, dict) else name
        goods = next((value[key] for key in ("item", "pet", "announcer") if key in value), None)
        here = (f"{heading.lower().split()[-1]} {name}" if name else
                f"the entry for {goods} in {field}" if goods else f"the {field}")
        return check_fields(value, heading, here if place in ("", "the file") else f"{here} of {place}")
    return Kind(description, faults)


def check_fields(value, heading, place):
    fields = tables()[heading]
    missing, found = [field for field in fields if field not in value], []
    for field in value:
        if field in fields:
            found += kind(fields[field][0].removesuffix(", optional")).faults(value[field], field, place)
        elif meant := [name for name in missing if FIELDS.get(name) == field] or get_close_matches(field, missing, 1):
            found.append(f"there is no field \"{field}\" in {place}, but \"{meant[0]}\".")
            missing.remove(meant[0])
        else:
            found.append(f"there is no field \"{field}\" in {place}, only {joined(fields)}.")
    for field in missing:
        text, means = fields[field][0], fields[field][1].replace("`", "")
        if not text.endswith(", optional"):
            found.append(f"\"{field}\" is missing in {place}. {means} It has to be {kind(text).description}.")
    return found


# ---- The second column of the tables

NUMBER = r"-?(\d+|\d*\.\d+)"
COLOR = r"([012]|skin|wood|iron|#[\da-fA-F]{6})"
SHAPE = (r"(Box|Sphere|Cylinder|Cone|Dome)\*? at=N,N,N size=N,N,N color=" + COLOR +
         r"( turn=N,N,N| top=N,N| (belly|round|bend|arc|hole)=N)*")
BONE = r"( bone=(Torso|Head|(Arm|Leg)(Left|Right)))?"
UNIT_PART = (SHAPE.replace("[012]", "side") + r"( around=\d+(,N)?)?"
             r"( bone=(Torso|Head|(Arm|Leg|Hind)(Left|Right)|Worn|Breaking))?"
             r"|Smoke at=N,N,N size=N,N,N color=#[\da-fA-F]{8}( bone=Breaking)?")
COUNTS = {"list of": None, "two": 2, "three": 3, "four": 4, "five": 5, "six": 6, "seven": 7, "ten": 10,
          "twelve": 12}


def like(pattern):
    """Tests texts. N is a number."""
    pattern = pattern.replace("N", NUMBER)
    return lambda value: isinstance(value, str) and re.fullmatch(pattern, value)


SIMPLE = {
    "number": simple("a whole number from 0 up", lambda value: type(value) is int and value >= 0),
    "decimal": simple("a number", lambda value: type(value) in (int, float)),
    "true": simple("true or false", lambda value: type(value) is bool),
    "text": simple("a text between quotes", like(r".*\S.*")),
    "color": simple("a color such as #b9694a", like(r"#[\da-fA-F]{6}")),
    "light": simple("a color such as #b9694a, or #b9694a80 to shine through", like(r"#[\da-fA-F]{6}([\da-fA-F]{2})?")),
    "note": simple("notes such as d4,f#4,d5", like(r"[a-g][#b]?\d(,[a-g][#b]?\d)*")),
    "series": simple("numbers such as 1,2.5,4", lambda value: type(value) in (int, float) or like("N(,N)*")(value)),
    "unit part": simple("a line such as Box at=0.5,0.7,0 size=0.1,1.3,0.2 color=side bone=Torso", like(UNIT_PART)),
    "pair": simple("two numbers such as 5,14", like("N,N")),
    "triple": simple("three numbers such as 900,0.2,0", like("N,N,N")),
    "shape": simple("a line such as Box at=0.5,0.7,0 size=0.1,1.3,0.2 color=wood turn=38,0,0", like(SHAPE)),
    "part": simple("a line such as Box at=0.5,0.7,0 size=0.1,1.3,0.2 color=wood turn=38,0,0 bone=ArmRight",
                   like(SHAPE.replace("[012]", "[012]|cloth|trim|dark|fur|hair") + BONE))}


@cache
def kind(text):
    """Turns the words of a table into what they mean."""
    if " or " in text:
        return either([kind(one) for one in text.split(" or ")])
    if " and " in text:
        return both([kind(one) for one in text.split(" and ")])
    if text.endswith(" for each language"):   # further languages have these texts in content/words/
        known = {path.stem for path in (CONTENT / "words").glob("*.txt")}
        return keyed(kind(text[:-18]), ["en", "zh"], lambda keys: {"en", "zh"} <= keys <= known)
    if text.endswith(" for each number"):
        return keyed(kind(text[:-16]), ["1", "2"], lambda keys: all(map(str.isdigit, keys)))
    if text.endswith(" for each name"):
        return keyed(kind(text[:-14]), ["hat", "boots"], bool)
    if found := re.fullmatch(f"({'|'.join(COUNTS)}) (.+)", text):
        return list_of(kind(found[2]), COUNTS[found[1]])
    if found := re.match(r"\[(.+?)\]", text):
        return entry(found[1])
    return SIMPLE.get(text) or SIMPLE.get(text.removesuffix("s")) or one_of(text)


def one_of(text):
    """A number from a range, or a name."""
    if found := re.fullmatch(r"(\d+) to (\d+)", text):
        first, last = map(int, found.groups())
        return simple(f"a whole number from {first} to {last}",
                      lambda value: type(value) is int and first <= value <= last)
    found = re.fullmatch("`(.+)` in `(.+)`", text)
    known = names(*found.groups()) if found else re.findall("`(.+?)`", text)
    description = f"an id in {found[2]}" if found and found[1] == "id" else joined([json.dumps(one) for one in known])
    return simple(description, lambda value: type(value) in (int, str) and value in known)


# ---- Files

def check_notation(name):
    try:
        written(name)
    except json.JSONDecodeError as error:
        before = " ".join(error.doc[:error.pos].split())[-30:] or "its beginning"
        return [f"content/{name}: line {error.lineno} isn't JSON behind {before} ({error.msg})."]
    except ValueError as error:
        return [f"content/{name}: {error}."]
    return []


def check_spelling(name):
    """Parts have a color=, as in layouts, though players read "colour". check_fields() finds such fields."""
    return [f"content/{name}: line {number} has to say color=, not colour=."
            for number, line in enumerate((CONTENT / name).read_text().splitlines(), 1) if " colour=" in line]


def faults():
    """What is wrong in the files, a sentence each."""
    files = {str(path.relative_to(CONTENT)): text for pattern, text in FILES.items()
             for path in sorted(CONTENT.glob(pattern))}
    return [fault for name in files for fault in check_notation(name)] or [
        fault for name in [*files, "heroes/clothes.txt"] for fault in check_spelling(name)] or [
        f"content/{name}: {fault}" for name, text in files.items()
        for fault in dict.fromkeys(kind(text).faults(written(name), "file", ""))]
