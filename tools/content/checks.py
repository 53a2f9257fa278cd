"""Checks how the entries of content/ fit together, which no table of a README can say.

fields.py comes first, so entries have all their fields here. Each function gives a sentence for each fault.
"""
import re

import fields
import people
import picture_descriptions
import shop as shops
import sound_descriptions
import words
from fields import CONTENT, ROOT, duplicates, joined, tables, written
from heroes import heroes, skins
from words import WORDS

# The fields of an effect, one of which is needed if its text has this value.
NEEDED = {"n": ("base", "attackPercent", "magicPercent", "ownLifePercent"), "p": ("percent",), "s": ("ms",),
          "m": ("mm", "unit"), "c": ("count",), "step": ("perLevel",), "cast": ("castMs",)}
WILD = "creature", "strong creature", "small boss", "boss"


def check_numbers(entry, text, place):
    """What an effect, a talent or a skill of a rune lacks for its text."""
    for value, needed in NEEDED.items():
        if f"{{{value}}}" in text and not entry.keys() & set(needed):
            yield f"{place} needs {joined(needed)}, as its text is \"{text}\"."


def check_effects(entry, place, own="does"):
    """What the effects of a skill, a passive skill, a talent or an item lack. `own` begins the keys of their texts."""
    for effect in entry.get("effects", []):
        kind = effect["kind"]
        text = WORDS["en"].get(f"{own}.{kind}") or WORDS["en"].get(f"does.{kind}", "")
        yield from check_numbers(effect, text, f"the effect {kind} of {place}")
        if kind == "summon" and "unit" not in effect:
            yield f"the effect {kind} of {place} needs a unit."


# ---- Heroes

def check_hero(hero, file):
    id_, skins, skills = hero["id"], hero["skins"], hero["skills"]
    if f"{id_}.json" != file:
        yield f"the id is {id_}: it has to be the name of the file."
        return
    if len(skins) < 2:
        yield "two skins are needed: the usual one, and one that the shop sells."
    if [skin["id"] for skin in skins] != [id_ * 100 + i for i in range(len(skins))]:
        yield f"the ids of the skins have to be {id_}00, {id_}01 and so on."
    values = written("roles.json")[hero["role"]]["values"] | hero["values"]
    for field in sorted(tables()["Values"].keys() - values):
        yield f"\"{field}\" is missing in the values, and the role {hero['role']} doesn't have it either."
    slots = [(skill["slot"], skill.get("isSecond", False)) for skill in skills]
    for slot in {1, 2, 3, 4} - {slot for slot, is_second in slots if not is_second}:
        yield f"a skill is needed for slot {slot}."
    for slot, _ in duplicates(slots):
        yield f"two skills have slot {slot}: the one of another form needs \"isSecond\": true."
    for skill in skills:
        yield from check_skill(skill, f"skill {skill['name']['en']}", "forms" in hero)
    yield from check_effects(hero.get("passive", {}), "the passive", "passive")
    yield from check_body(hero)
    yield from check_sale(hero)
    for other in (other for other in heroes() if other["id"] < id_):
        if other["name"]["en"] == hero["name"]["en"]:   # sounds are found by it
            yield f"the name {hero['name']['en']} is taken by {other['id']}: choose another one."
        if other.get("access") == hero.get("access") == "ladder":
            yield f"{other['id']} is the ladder's highest reward already: another hero can't have that access."


def check_sale(hero):
    if hero.get("access") == "ladder" and hero["shop"].keys() - {"gold", "diamonds"}:
        yield "the \"shop\" can only have gold and diamonds, as a hero with the access ladder isn't for sale."
    yield from check_price(hero["shop"], "the \"shop\" of the hero")
    for number, skin in enumerate(hero["skins"]):
        if number == 1 and not skin.get("shop", {}).get("diamonds"):
            yield "the second skin needs a \"shop\" with its price in diamonds, as it is for sale."
        elif number != 1 and "shop" in skin:
            yield "only the second skin can have a \"shop\", as no other is for sale."


def check_price(sold, place):
    if not sold.get("gold") and not sold.get("diamonds"):
        yield f"{place} needs a price in gold or diamonds."
    elif not sold.get("diamonds"):
        if sold.get("takesCoupon"):
            yield f"{place} needs a price in diamonds, as coupons count for these."
        if sold.get("isGift"):
            yield f"{place} needs a price in diamonds, as gifts are paid with these."


def check_skill(skill, place, rides):
    levels = 3 if skill["slot"] == 4 else 5
    if isinstance(skill["cost"], list) and len(skill["cost"]) != levels:
        yield f"the cost of {place} has {len(skill['cost'])} numbers, but needs {levels} in slot {skill['slot']}."
    for one, other in ("charges", "chargeMs"), ("isSecond", "form"):
        if (one in skill) != (other in skill):
            yield f"{place} needs both {one} and {other}, or neither."
    if skill.get("form") == "ridden" and not rides:
        yield f"the form of {place} can't be ridden, as the hero has no \"forms\"."
    if skill["aim"] != "none" and not skill.get("rangeMm"):
        yield f"{place} needs rangeMm, as it is aimed."
    if skill.get("shape") == "fan" and "angle" not in skill:
        yield f"{place} needs an angle, as its shape is a fan."
    yield from check_effects(skill, place)


def check_body(hero):
    id_, body = hero["id"], hero["body"]
    if "forms" in hero:
        if missing := {"mount", "rider"} - body.keys():
            yield f"the body needs {joined(sorted(missing), 'and')}, as the hero rides."
        if hero["forms"] != {"rider": id_, "hero": id_ + 1000, "vehicle": id_ + 2000}:
            yield f"the forms have to be rider {id_}, hero {id_ + 1000} and vehicle {id_ + 2000}."
    elif "mount" in body or "rider" in body:
        yield "the body can't have a mount or a rider without \"forms\"."


# ---- Everything else, by its file

def check_items(items):
    by_id = {item["id"]: item for item in items}
    for item in items:
        place, parts = f"item {item['id']}", [by_id[part] for part in item.get("madeOf", [])]
        cost = sum(part["price"] for part in parts)
        if item["id"] // 100 != 10 + item["level"]:
            yield f"the id of {place} has to begin with 1{item['level']}, as its level is {item['level']}."
        if any(part["level"] >= item["level"] for part in parts):
            yield f"what {place} is made of has to be of a lower level."
        if cost > item["price"]:
            yield f"the price of {place} has to be at least {cost}, as its parts cost that."
        if not item.get("values") and "effects" not in item:
            yield f"{place} needs values or effects."
        if any(effect["to"] == "allies" for effect in item.get("effects", [])) and "rangeMm" not in item:
            yield f"{place} needs rangeMm, as it is also for allies."
        yield from check_effects(item, place, "item")


def letters():
    """The letters on the maps, which stand for units."""
    for path in sorted((ROOT / "assets/LocalConfigs/Maps").glob("*.map")):
        for row in path.read_text().splitlines():
            if not row.startswith("way"):
                yield from re.findall("[A-Za-z]", row)


def check_units(units):
    marks = [unit["letter"] for unit in units if "letter" in unit]
    armed = {row.get("id") for row in sound_descriptions.rows_of_tables()["unit"]}
    for letter in duplicates(marks):
        yield f"two units have the letter {letter}: one of them needs another one."
    for letter in sorted(set(letters()) - set(marks)):
        yield f"no unit has the letter {letter}, which stands on the maps."
    for unit in units:
        if unit.get("attack") and not (unit.get("rangeMm") and unit.get("blowFrames")):
            yield f"unit {unit['id']} needs rangeMm and blowFrames, as it fights."
        if unit.get("attack") and str(unit["id"]) not in armed:
            yield f"unit {unit['id']} needs a weapon in content/sounds/tables/unit.txt, as it fights."
        if unit["type"] in WILD and not {"appearsAtSecond", "returnsAfterSeconds"} <= unit.keys():
            yield f"unit {unit['id']} needs appearsAtSecond and returnsAfterSeconds, as it is wild."
        if all(body["id"] != unit["id"] for body in written("bodies.json")):
            yield f"unit {unit['id']} needs a body in content/bodies.json."
    for type_ in WILD:
        if all(unit["type"] != type_ for unit in units):
            yield f"no unit has the type {type_}: one of each wild type is needed."


def check_talents(talents):
    for talent in talents:
        if "color" not in talent and talent.get("castMs", 0) <= 1000:
            yield f"talent {talent['id']} needs a color, as it has no bar."
        yield from check_effects(talent, f"talent {talent['id']}")
        yield from check_numbers(talent | talent["effects"][0], WORDS["en"][f"talent.{talent['id']}"],
                                 f"talent {talent['id']}")


def check_roles(roles):
    chains = [len(kind["runes"]) for kind in written("runes.json")["kinds"]]
    chosen = [talent["id"] for talent in written("common_skills.json") if "unlockLevel" in talent]
    for name, role in roles.items():
        for kind, rune in enumerate(role["recommendedRunes"]):
            known = [600010 + kind * 1000 + chain * 100 for chain in range(1, chains[kind] + 1)]
            if rune not in known:
                yield f"the runes of {name} can't have {rune} at place {kind + 1}, only {joined(known)}."
        for talent in sorted(set(role["talents"]) - set(chosen)):
            yield f"the talents of {name} can't have {talent}, only {joined(chosen)}."


def check_runes(runes):
    skills = [skill for kind in runes["kinds"] for skill in kind["skills"]]
    for id_ in duplicates(skill["id"] for skill in skills):
        yield f"two skills have the id {id_}: one of them needs another number."
    for skill in skills:
        key = f"rune.{skill['id']}"
        yield from check_numbers(skill, WORDS["en"].get(key, ""), f"skill {skill['id']}")
        if key not in WORDS["en"]:
            yield f"skill {skill['id']} needs a text behind {key} in content/words/en.txt."


def check_names(names):
    for language, known in names.items():
        for name in duplicates(known):
            yield f"{name} stands twice: nobody could tell these players apart."
        if len(known) < 9:
            yield f"\"{language}\" needs at least 9 names, for all others in a battle with one player."


def check_looks(looks):
    for state in looks["states"]:
        place = f"state {state['name']}"
        if "look" in state and "color" not in state:
            yield f"{place} needs a color for its look."
        if ("begins" in state) != ("ends" in state):
            yield f"{place} needs both begins and ends, or neither."
    for look in looks["common"] + looks["states"]:
        if look.get("look") in ("above", "sign") and "picture" not in look:
            yield f"{look['name']} needs a picture, as its look is {look['look']}."
    for shot in looks["shots"]:
        if any(re.search(r"color=\d", part) for part in shot["parts"]):
            yield f"the parts of shot {shot['name']} can't have the colors 0 to 2, which only heroes have."


def check_shop(shop):
    for page, goods in shop.items():
        if isinstance(goods, list):
            names = [sold.get("item") or sold.get("pet") or sold.get("announcer") for sold in goods]
            for name in duplicates(names):
                yield f"{name} stands twice in {page}."
            for name, sold in zip(names, goods):
                yield from check_price(sold, f"{name} in {page}")
                yield from check_limits(sold, f"{name} in {page}")


def check_limits(sold, place):
    if len(limits := [limit for limit in shops.PERIODS if limit in sold]) > 1:
        yield f"{place} can't have both {joined(limits, 'and')}."


def check_prizes(prizes):
    for place, value in prizes.items():
        for entry in entries([value]):
            yield from check_goods(entry, place)
    for place, money in ("drawsForPebbles", "pebbles"), ("drawsForDiamonds", "diamonds"):
        if any(money in prize for prize in prizes[place]["prizes"]):   # clients show one change of it, after the draw
            yield f"{place} can't have {money} as a prize, as players also pay with them."
    if prizes["luckyShot"]["places"][0].get("onlyOnce"):
        yield "the first place of luckyShot can't have onlyOnce, as players get it in place of what they already have."
    for place, field in ("ladder", "rank"), ("keyMarket", "item"), ("legionShop", "item"):
        for value in duplicates(entry[field] for entry in prizes[place]):
            yield f"{place} has two entries with {field} {value}: players would only get the first one."
    # The server ignores spaces and capitals in codes.
    for code in duplicates(entry["code"].replace(" ", "").upper() for entry in prizes["giftCodes"]):
        yield f"giftCodes has two entries with code {code}: players would only get the first one."
    for place in "keyMarket", "lanternFair", "smithy":
        for offer in prizes[place]:
            yield from check_limits(offer, f"an entry of {place}")
    if len(prizes["legionShop"]) < 6:
        yield "legionShop needs at least six items, as players see six at a time."
    yield from check_goods({"skin": prizes["reputationSkin"]}, "reputationSkin")
    yield from check_goods({"hero": prizes["vipHero"]}, "vipHero")


def entries(value):
    """All entries with goods: they have no lists or entries of their own."""
    parts = [part for part in (value.values() if isinstance(value, dict) else value) if isinstance(part, (dict, list))]
    if isinstance(value, dict) and not parts:
        yield value
    for part in parts:
        yield from entries(part)


def check_goods(entry, place):
    kinds = [kind for kind in shops.KINDS if entry.get(kind)]
    if len(kinds) != 1:
        yield f"an entry of {place} needs one kind of goods, such as gold or an item, but has {joined(kinds, 'and')}."
    if "count" in entry and not {"item", "rune"} & entry.keys():
        yield f"the count in {place} needs an item or a rune."
    known = {"hero": [hero["id"] for hero in heroes()], "skin": [id_ for id_ in skins() if id_ % 100],
             "rune": list(shops.runes())}
    for kind in known.keys() & entry.keys():
        if entry[kind] not in known[kind]:
            yield f"{place} has {kind} {entry[kind]}, which doesn't exist: choose another one."


def check_entries():
    for path in sorted((CONTENT / "heroes").glob("*.json")):
        for fault in check_hero(written(f"heroes/{path.name}"), path.name):
            yield f"content/heroes/{path.name}: {fault}"
    for file, check in (("equipment", check_items), ("units", check_units), ("common_skills", check_talents),
                        ("roles", check_roles), ("runes", check_runes), ("names", check_names),
                        ("effects", check_looks), ("shop", check_shop), ("prizes", check_prizes)):
        for fault in check(written(f"{file}.json")):
            yield f"content/{file}.json: {fault}"


def faults():
    """What is wrong in content/, a sentence each. Each check needs what those before it have checked."""
    found = (words.faults() or fields.faults() or list(check_entries())
             or picture_descriptions.faults() + people.faults() + sound_descriptions.faults())
    return found[:10] + [f"There are {len(found) - 10} more."] * (len(found) > 10)
