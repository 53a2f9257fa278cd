#!/usr/bin/env python3
"""Makes everything that the game knows of heroes, items, runes and units from the files in content/.

content.py           makes tables, texts and bodies, and then the pictures and sounds that are missing or have changed;
                     run it after each change in content/
content.py --check   lists the tables, texts and bodies that no longer match content/

A new hero is a file: see content/heroes/README.md. The texts of skills, items and states are made from the words in
content/words/, which has a file for each language.

tools/README.md says which part of it makes what.
"""
import os
import re
import subprocess
import sys
from pathlib import Path

ROOT = Path(__file__).resolve().parent.parent
sys.path.insert(0, str(ROOT / "tools/content"))   # first, as Debian has another module "tables"

import actors
import battles
import bodies
import checks
import items
import people
import runes
import shop
import skills
from fields import read
from heroes import gallery
from made import REFUSED, by_hand, delete, write
from tables import files, record, table, write_texts

# Folders that only this tool writes: files of removed heroes are deleted there.
OWN = ["actor", "skin", "model", "skill", "ActorResLink", "minimapHead", "EquipRecommend", "Item/RuneSkill",
       "Item/RuneRecommendItem", "Item/RuneAttributeItem", "Item/StateItem", "Effect/Effect", "Effect/EffectSkin",
       "Effect/EffectModel", "EyePreCache", "ai", "SkillBehaviour", "SkillSkinReactable"]


def make():
    """Makes the tables, texts and bodies."""
    roles, rules, units = read("roles.json"), read("rules.json"), read("units.json")
    battle = {"rules": rules, "heroes": [], "items": [], "units": [], "talents": [], "runeSkills": [],
              "names": read("names.json")}
    heroes, lobby = actors.make_heroes(roles, battle)
    rows = skills.make_common_skills(battle, lobby)
    skills.skills_of(1000, rows + items.skills_of_items())
    items.make_equipment(battle)
    items.make_recommended_equipment(heroes, roles)
    actors.make_units(battle)
    runes.make_runes(battle)
    runes.make_recommended_runes(heroes, roles)
    shop.make_shop()
    shop.make_prizes()
    battles.make_states()
    battles.make_notices(rules, units)
    battles.make_levels(rules)
    skills.effects.common(read("effects.json"))
    skills.effects.finish()
    battles.make_ahead(rules, units)
    files.update({name: text for name, text in (bodies.make(units) | people.make(heroes)).items()
                  if not bodies.is_artists(ROOT / "assets" / name)})
    with_skills = sorted(int(Path(name).stem[6:]) for name in files if name.startswith("configs/skill/"))
    table("skill/skill_IdManifest", {"ids": with_skills})
    record("Battle/world", battle)
    write_texts()
    files["../docs/heroes.md"] = gallery()


def source(path):
    """The file in content/ that a made file comes from: the one with the id that its name begins with."""
    for number in re.findall(r"\d{4,}", path.name):
        for file in sorted((ROOT / "content").rglob("*.json")):
            if re.search(rf'"(id|hero|vehicle)": ({number}|{number[:4]})\b', file.read_text()):
                return file.relative_to(ROOT)
    return "content/"


def differences():
    """The files that have to be written, and those to delete."""
    wanted = {(ROOT / "assets" / name).resolve(): text_ for name, text_ in files.items()}
    old = [path for folder in OWN for path in (ROOT / "assets/configs" / folder).glob("*.*")]
    old += [path for path in (ROOT / "assets/actors").rglob("*.prefab") if not bodies.is_artists(path)]
    return ({path: text_ for path, text_ in wanted.items() if not path.exists() or path.read_text() != text_},
            [path for path in old if path not in wanted])


def complain(paths):
    """Says what is wrong with files that aren't as content/ wants them."""
    for path in paths:
        name = path.relative_to(ROOT)
        if os.path.relpath(path, ROOT / "assets") in files:
            print(f"{name} is made from {source(path)}: change it there, and run tools/content.py")
        else:
            print(f"{name} isn't made from content/: tools/content.py would delete it")


def draw_and_play():
    """Makes the pictures and sounds that are missing or have changed. What can't be made is said at the end."""
    pythons = [name for name in (sys.executable, "/usr/bin/python3")
               if not subprocess.run([name, "-c", "import numpy"], capture_output=True).returncode]
    done = [subprocess.run([python, ROOT / f"tools/{tool}.py"], stderr=subprocess.PIPE, text=True)
            for python, tool in ((sys.executable, "pictures"), ((pythons or [sys.executable])[0], "sounds"))]
    print("".join(tool.stderr for tool in done), end="")
    return any(tool.returncode for tool in done)


def main():
    if sys.argv[1:] not in ([], ["--check"]):
        print(__doc__)
        return 2
    if found := checks.faults():
        print("\n".join(found))
        return 1
    make()
    new, gone = differences()
    if sys.argv[1:] == ["--check"]:
        complain([*new, *gone])
        return 1 if new or gone else 0
    if kept := by_hand([*new, *gone]):
        complain(kept)
        print(REFUSED)
        return 1
    for path, text_ in new.items():
        write(path, text_.encode())
    for path in gone:
        delete(path)
    return draw_and_play()


if __name__ == "__main__":
    sys.exit(main())
