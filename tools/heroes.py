"""Reads the heroes, each a file in content/heroes, and checks them against the tables of the README.md there.

A field is required unless its row says "May be left out", and every field needs a row.
"""
import json
import re
from functools import cache
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent
FOLDER = ROOT / "content/heroes"


@cache
def heroes():
    return [json.loads(path.read_text()) for path in sorted(FOLDER.glob("*.json"))]


@cache
def skins():
    """All skins by their ids, each with its hero."""
    return {skin["id"]: (skin, hero) for hero in heroes() for skin in hero["skins"]}


def sound_tables():
    """The rows for sounds: one for each hero, and one for each skin with sounds of its own."""
    def called(hero):
        return hero["name"]["en"].replace(" ", "")
    return {"hero": [{"hero": called(hero), "id": str(hero["id"]), **hero["sounds"]} for hero in heroes()],
            "skin": [{"skin": called(hero) + skin["name"]["en"].split()[0], "id": str(id_), "of": called(hero),
                      "finery": skin["finery"], "walks": skin.get("walks", hero["sounds"]["walks"])}
                     for id_, (skin, hero) in skins().items() if "finery" in skin]}


def namesakes():
    """Heroes with the name of another hero, a sentence each: sounds are found by the name."""
    first = {}
    return [f"content/heroes/{hero['id']}.json: the name is taken by {first[name]}: choose another one."
            for hero in heroes() if first.setdefault(name := hero["name"]["en"], hero["id"]) != hero["id"]]


def fields():
    """What the README says of each field, by the heading of its table."""
    found = {}
    for line in (FOLDER / "README.md").read_text().splitlines():
        if line.startswith("## "):
            table = found.setdefault(line[3:], {})
        elif told := re.match(r"\| `(\w+)` \| (.*) \|", line):
            table[told[1]] = told[2]
    return found


def faults(path, known):
    """What is wrong in a hero's file, a sentence each. `known` has the words that a field may contain."""
    try:
        hero = json.loads(path.read_text())
    except ValueError as error:
        return [f"isn't JSON: {error}."]
    told, found = fields(), []

    def check(part, table, name):
        if not isinstance(part, dict):
            return found.append(f"{name} has to be between braces.")
        found.extend(f"\"{field}\" is missing in {name}. {means}" for field, means in told[table].items()
                     if field not in part and "May be left out" not in means)
        found.extend(f"there is no field \"{field}\" in {name}." for field in part if field not in told[table])
        for field, words in known.get(table, {}).items():
            for word in part.get(field, []) if isinstance(part.get(field), list) else [part.get(field)]:
                if word is not None and word not in words:
                    found.append(f"the {field} \"{word}\" in {name} is unknown. Known are {', '.join(sorted(words))}.")

    check(hero, "The hero", "the file")
    for field, table in (("portrait", "Portrait"), ("body", "Body"), ("sounds", "Sounds"), ("values", "Values")):
        if field in hero:
            check(hero[field], table, f"its {field}")
    for skin in hero.get("skins", []):
        check(skin, "Skins", f"skin {skin.get('id', '')}")
    for skill in hero.get("skills", []):
        check(skill, "Skills", f"skill {skill.get('slot', '')}")
        if "thing" in skill:
            check(skill["thing"], "What comes with a skill", f"the thing of skill {skill.get('slot', '')}")
        for effect in skill.get("effects", []):
            check(effect, "What skills do", f"an effect of skill {skill.get('slot', '')}")
    if "passive" in hero:
        check(hero["passive"], "Passive skill", "its passive")
    id_, skins_ = hero.get("id"), [skin.get("id") for skin in hero.get("skins", [])]
    if str(id_) != path.stem or not 1000 < id_ < 2000:
        found.append(f"the id is {id_}: it has to be the file's name, from 1001 to 1999.")
    elif skins_ != [id_ * 100 + i for i in range(len(skins_))]:
        found.append(f"the ids of the skins have to be {id_}00, {id_}01 and so on.")
    if len(skins_) < 2:
        found.append("two skins are needed: the usual one, and one that the shop sells.")
    if not {1, 2, 3, 4} <= {skill.get("slot") for skill in hero.get("skills", [])}:
        found.append("a skill is needed for each of the slots 1 to 4.")
    return found
