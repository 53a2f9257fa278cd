"""The heroes and their skins, as their files in content/heroes describe them."""
from functools import cache

from fields import CONTENT, ROOT, read
from words import read_texts


@cache
def heroes():
    return [read(f"heroes/{path.name}") for path in sorted((CONTENT / "heroes").glob("*.json"))]


@cache
def skins():
    """All skins by their ids, each with its hero."""
    return {skin["id"]: (skin, hero) for hero in heroes() for skin in hero["skins"]}


def skill_id(hero, skill):
    """The number of its first level; the others follow."""
    return hero * 1000 + skill.get("isSecond", 0) * 100 + skill["slot"] * 10 + 1


def called(hero):
    """The name by which sounds are found."""
    return hero["name"]["en"].replace(" ", "")


def sound_tables():
    """The rows for sounds: one for each hero, and one for each skin with sounds of its own."""
    return {"hero": [{"hero": called(hero), "id": str(hero["id"]), **hero["sounds"]} for hero in heroes()],
            "skin": [{"skin": called(hero) + skin["name"]["en"].split()[0], "id": str(id_), "of": called(hero),
                      "finery": skin["finery"], "walks": skin.get("walks", hero["sounds"]["walks"])}
                     for id_, (skin, hero) in skins().items() if "finery" in skin]}


def gallery():
    """The page docs/heroes.md."""
    roles = read_texts(ROOT / "assets/texts/en/heroes.txt")

    def cell(hero):
        name, title, trait = (hero[field]["en"] for field in ("name", "title", "trait"))
        portrait = f'../assets/ui/heroes/{hero["skins"][0]["id"]}_card.png'
        return (f'<td width="25%" valign="top"><img src="{portrait}" width="200" alt=""><br>\n'
                f'<a href="../content/heroes/{hero["id"]}.json"><b>{name}</b></a><br>{title}<br><br>\n'
                f'{roles["UI.Heroes." + hero["role"]]}. {trait}.<br><br>\n'
                + "<br>\n".join(f'<img src="../assets/ui/skills/{skill_id(hero["id"], skill)}.png" width="32" alt=""> '
                                + skill["name"]["en"] for skill in hero["skills"]) + "</td>\n")

    rows = ("<tr>\n" + "".join(map(cell, heroes()[i:i + 4])) + "</tr>\n" for i in range(0, len(heroes()), 4))
    return ("<!-- Made by tools/content.py -->\n# Heroes\n\n"
            "Each name leads to the file that the hero is made from. The [README beside it]"
            "(../content/heroes/README.md) says how to change heroes, and how to add one.\n\n"
            "<table>\n" + "".join(rows) + "</table>\n")
