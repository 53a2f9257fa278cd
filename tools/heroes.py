"""The heroes and their skins, as their files in content/heroes describe them."""
from functools import cache

from fields import CONTENT, read


@cache
def heroes():
    return [read(f"heroes/{path.name}") for path in sorted((CONTENT / "heroes").glob("*.json"))]


@cache
def skins():
    """All skins by their ids, each with its hero."""
    return {skin["id"]: (skin, hero) for hero in heroes() for skin in hero["skins"]}


def called(hero):
    """The name by which sounds are found."""
    return hero["name"]["en"].replace(" ", "")


def sound_tables():
    """The rows for sounds: one for each hero, and one for each skin with sounds of its own."""
    return {"hero": [{"hero": called(hero), "id": str(hero["id"]), **hero["sounds"]} for hero in heroes()],
            "skin": [{"skin": called(hero) + skin["name"]["en"].split()[0], "id": str(id_), "of": called(hero),
                      "finery": skin["finery"], "walks": skin.get("walks", hero["sounds"]["walks"])}
                     for id_, (skin, hero) in skins().items() if "finery" in skin]}
