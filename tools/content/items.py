"""Makes the items that players buy in a battle, and the pages of the shop."""
from functools import reduce

from fields import read
from skills import ABNORMAL, effects, limited, phrase, short
from tables import picture, table, text
from words import WORDS


def item_skill(item):
    """The skill that a usable item gives to the hero who carries it."""
    name = f"Equipment_{item['id']}"
    icon = picture(f"equipment/{item.get('icon', item['id'])}")
    effects.item(item, item["id"] * 10, item["name"]["en"])
    return {
        "skill": {"id": item["id"] * 10, "type": "SK_ITEM", "name": name, "iconPath": icon,
                  "description": f"{name}.Text",
                  "maxLevel": 1, "oprationType": item.get("aim", "ESOP_INST"), "eskillType": "ItemSkill",
                  "mConditionMask": ABNORMAL, "isCoolDownEffect": False},
        "listLevel": [{"id": item["id"] * 10, "level": 1, "description": f"{name}.Text",
                       "rangeLength": item.get("rangeMm", 0) / 1000, "rangeAngle": item.get("sizeMm", 0) / 1000,
                       "cdTime": item.get("cooldownMs", 0) / 1000}]}


def skills_of_items():
    return [item_skill(item) for item in read("equipment.json") if is_used(item)]


def is_used(item):
    return any(effect["when"] == "used" for effect in item.get("effects", ()))


def item_sentence(item, words):
    """What an item does besides adding its values."""
    parts = []
    for effect in item["effects"]:
        kind, more = effect["kind"], {}
        if effect["to"] == "allies":
            more["whom"] = words["whom.within"].format(short(item["rangeMm"] / 1000))
        does = phrase(words.get(f"item.{kind}") or words[f"does.{kind}"], effect, words, **more)
        parts.append(limited(words.get(f"when.{effect['when']}", "{0}").format(does), effect, words))
    return limited(reduce(words["both"].format, parts), item, words)


def tell_item(item):
    """Makes the texts of an item: its name, what it does in a few words, and all of it."""
    name, values, tips, whole = f"Equipment_{item['id']}", item.get("values", {}), {}, {}
    most_cooldown = read("rules.json")["fighting"]["maxCooldownPercent"]
    for language, words in WORDS.items():
        adds = {key: words[f"adds.{key}"].format(number) for key, number in values.items()}
        does = [item_sentence(item, words)] if "effects" in item else []
        tips[language] = reduce(words["list"].format, adds.values() or does)
        limits = [words.get(f"most.{key}", "{0}").format(line_, most_cooldown) for key, line_ in adds.items()]
        whole[language] = "\\n".join(limits + does)
    text(name, item["name"])
    text(f"{name}.Tips", tips)
    text(f"{name}.Text", whole)


def make_equipment(battle):
    items, rows = read("equipment.json"), []
    for item in items:
        tell_item(item)
        id_, name = item["id"], f"Equipment_{item['id']}"
        icon = picture(f"equipment/{item.get('icon', id_)}")
        rows.append({
            "id": id_, "name": name, "description": f"{name}.Text", "tips": f"{name}.Tips", "iconPath": icon,
            "damagePath": icon, "type": item["page"], "level": item["level"], "maxStack": item.get("maxStack", 1),
            "price": item["price"], "parents": [parent["id"] for parent in items if id_ in parent.get("madeOf", ())],
            "children": item.get("madeOf", []), **({"skill": id_ * 10} if is_used(item) else {})})
        battle["items"].append({
            "id": id_, "page": item["page"], "level": item["level"], "price": item["price"],
            "values": item.get("values", {}), "madeOf": item.get("madeOf", []), "maxStack": item.get("maxStack", 1),
            **{key: item[key] for key in ("effects", "aim", "rangeMm", "cooldownMs") if key in item}})
    table("Item/BattleShop/battle_items", rows)
    make_shop_pages(items)


def make_shop_pages(items):
    """Each page has its items with all their parts, each in the column of its level."""
    by_id = {item["id"]: item for item in items}
    pages = []
    for page in sorted({item["page"] for item in items}):
        shown = [item["id"] for item in items if item["page"] == page]
        for id_ in shown:
            shown += [part for part in by_id[id_].get("madeOf", ()) if part not in shown]
        columns = [[id_ for id_ in shown if by_id[id_]["level"] == level] for level in (1, 2, 3)]
        pages.append({"type": page, "page": {"columns": columns}})
    table("Map/Item/BattleScene5V5", pages)


def make_recommended_equipment(heroes, roles):
    """First the set of the hero's role, then a tougher one and a stronger one."""
    def pages(role):
        others = {"Tank": "Assist", "Assist": "Tank"}.get(role, "Tank"), "Magic" if role == "Assist" else "Soldier"
        return [{"name": f"EquipPage.{name}", "desc": f"EquipPage.{name}.Text", "equips": roles[name]["build"]}
                for name in (role, *(other for other in others if other != role))]

    recommended = [{"heroId": 1000, "recommes": pages("Soldier")}]
    recommended += [{"heroId": hero["id"], "recommes": pages(hero["role"])} for hero in heroes]
    for name in ("herorecomequip_normal5v5", "herorecomequip_singleway"):
        table(f"EquipRecommend/{name}", recommended, "AllHeroEquips")
