"""The heroes: each is a file in content/heroes, whose README.md tells what stands in it.

What a file lacks, or has too much, is told by that page's tables: a field is needed unless the table says that it may
be left out.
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
    """Each with its hero."""
    return {skin["id"]: (skin, hero) for hero in heroes() for skin in hero["skins"]}


def sound_tables():
    """Heroes and their other skins by the names that their sounds have."""
    def called(hero):
        return hero["name"]["en"].replace(" ", "")
    return {"hero": [{"hero": called(hero), "id": str(hero["id"]), **hero["sounds"]} for hero in heroes()],
            "skin": [{"skin": called(hero) + skin["name"]["en"].split()[0], "id": str(id_), "of": called(hero),
                      "finery": skin["finery"], "walks": skin.get("walks", hero["sounds"]["walks"])}
                     for id_, (skin, hero) in skins().items() if "finery" in skin]}


def namesakes():
    """In a sentence each, as sounds go by names."""
    first = {}
    return [f"content/heroes/{hero['id']}.json: his name is that of {first[name]}: he needs one of his own."
            for hero in heroes() if first.setdefault(name := hero["name"]["en"], hero["id"]) != hero["id"]]


def fields():
    """What the page tells of each field, by the heading of its table."""
    found = {}
    for line in (FOLDER / "README.md").read_text().splitlines():
        if line.startswith("## "):
            table = found.setdefault(line[3:], {})
        elif told := re.match(r"\| `(\w+)` \| (.*) \|", line):
            table[told[1]] = told[2]
    return found


def faults(path, known):
    """In a sentence each; `known` has the words that may stand in a field."""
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
        found.extend(f"nobody knows \"{field}\" in {name}." for field in part if field not in told[table])
        for field, words in known.get(table, {}).items():
            for word in part.get(field, []) if isinstance(part.get(field), list) else [part.get(field)]:
                if word is not None and word not in words:
                    found.append(f"nobody knows the {field} \"{word}\" in {name}, but {', '.join(sorted(words))}.")

    check(hero, "The hero", "him")
    for field, table in (("portrait", "His portrait"), ("body", "His body"), ("sounds", "His sounds"), ("values", "His values")):
        if field in hero:
            check(hero[field], table, f"his {field}")
    for skin in hero.get("skins", []):
        check(skin, "His skins", f"skin {skin.get('id', '')}")
    for skill in hero.get("skills", []):
        check(skill, "His skills", f"skill {skill.get('slot', '')}")
        if "thing" in skill:
            check(skill["thing"], "What comes with a skill", f"the thing of skill {skill.get('slot', '')}")
        for effect in skill.get("effects", []):
            check(effect, "What skills do", f"an effect of skill {skill.get('slot', '')}")
    if "passive" in hero:
        check(hero["passive"], "His passive", "his passive")
    id_ = hero.get("id")
    if str(id_) != path.stem or not 1000 < id_ < 2000:
        found.append(f"his id is {id_}: it has to be his file's name, from 1001 to 1999.")
    elif [skin.get("id") for skin in hero.get("skins", [])] != [id_ * 100 + i for i in range(len(hero.get("skins", [])))]:
        found.append(f"his skins' ids have to be {id_}00, {id_}01 and so on.")
    if len(hero.get("skins", [])) < 2:
        found.append("he needs two skins: his usual one, and one that the shop sells.")
    if not {1, 2, 3, 4} <= {skill.get("slot") for skill in hero.get("skills", [])}:
        found.append("he needs a skill for each of the slots 1 to 4.")
    return found
