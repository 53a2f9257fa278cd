"""Makes the runes, and those that are recommended for each hero."""
from fields import ROOT, read
from skills import limited, phrase, short, without
from tables import picture, record, table, text, texts
from words import WORDS, read_texts

ATTRIBUTES = ["Attack_Power", "Armor_Penetration", "Attack_Speed", "Attack_Vampire", "HP_Limit", "HP_Replay",
              "Armor_Power", "Magic_Resistance", "Magic_Reply", "Spell_Peneration", "Spell_Power", "Cooling_Down",
              "Cri", "SpeedRate", "MaxMap"]
RUNE_KINDS = ["ItConcerns", "SoulIndia", "Printing", "Essence"]


def rune_rows(rune, ids, kind, runes, adds):
    """The rows of a rune, one for each level."""
    name, attribute, rows = text(f"Rune_{ids[0]}", rune["name"]), rune["attribute"], []
    for i, (id_, value) in enumerate(zip(ids, rune["values"])):
        told = {language: known[f"RuneAttr_{attribute}"].format(short(value / 100)) for language, known in adds.items()}
        rows.append({
            "id": id_, "name": name, "description": text(f"Rune_{id_}.Text", told),
            "iconPath": picture(f"runes/{id_}"), "runeType": kind,
            "runeMainAttribute": {"attributeType": ATTRIBUTES.index(attribute), "attributeValue": value},
            "runeQuality": runes["levelColors"][i], "level": i + 1, "buyChip": runes["saleFragments"][i]})
    return rows


def skill_text(skill, words):
    return limited(phrase(words[f"rune.{skill['id']}"], skill, words), skill, words)


def make_runes(battle):
    runes = read("runes.json")
    adds = {language: read_texts(ROOT / f"assets/texts/{language}/runes.txt") for language in texts}
    items, relations = [], []
    for kind, group in enumerate(runes["kinds"]):
        queues = []
        for chain, rune in enumerate(group["runes"], 1):
            ids = [600000 + kind * 1000 + chain * 100 + level * 10 for level in range(1, 6)]
            items += rune_rows(rune, ids, kind, runes, adds)
            queues.append({"levelQueue": ids})
        relations.append({"attributes": [ATTRIBUTES.index(rune["attribute"]) for rune in group["runes"]],
                          "levelRuneInts": queues})
        for skill in group["skills"]:
            id_ = skill["id"]
            table(f"Item/RuneSkill/item_{id_}", {
                "skillName": text(f"RuneSkill_{id_}", skill["name"]), "id": id_,
                "runeDes": text(f"RuneSkill_{id_}.Text",
                                {language: skill_text(skill, words) for language, words in WORDS.items()}),
                "typeName": f"UI.Rune.{RUNE_KINDS[kind]}",
                "openRuneSkillLevel": skill["opensAt"], "runeSkillType": kind + 1,
                "runeSkillIconPath": picture(f"runeskills/{id_}")})
            battle["runeSkills"].append(without(skill, "name", "opensAt"))
    table("Item/Rune/runeitems", items)
    record("RuneUpgrade/UpgradeRelation", {"runeTypes": [0, 1, 2, 3], "relationLevelCollect": relations})
    chips = [(104080, runes["upgradeFragments"]["others"])] * 3 + [(104090, runes["upgradeFragments"]["amber"])]
    record("RuneUpgrade/RuleUpgradeLevelData", {
        "ruleTypeList": [0, 1, 2, 3],
        "runeUpgradeData": [{"topLevel": 5, "propID": prop, "showScale": 1, "upgradeCostChip": costs}
                            for prop, costs in chips]})
    for i, draw in enumerate(runes["draws"], 1):
        table(f"Item/RuneMaster/item_{i}", {"index": i, **draw, "name": text(f"RuneDraw_{i}", draw["name"])})
    record("Item/RunePage/RunePage", {
        "runePageData": [{"id": i, "price": price} for i, price in enumerate(runes["pagePrices"])]})
    make_rune_attributes(items)


def make_rune_attributes(items):
    """By which players can search: those that runes have, and -1 for any."""
    used = [-1] + sorted({item["runeMainAttribute"]["attributeType"] for item in items})
    for place, attribute in enumerate(used):
        name = f"RuneAttrName_{ATTRIBUTES[attribute]}" if attribute >= 0 else "UI.Rune.AnyAttribute"
        table(f"Item/RuneAttributeItem/item_{attribute}", {"id": attribute, "des": name, "sortID": place})
    table("Item/RuneAttributeItem/Manifest", {"ids": used})


def make_recommended_runes(heroes, roles):
    """Five sets for each hero, that of its own role first."""
    numbers, elements = ["One", "Two", "Three", "Four", "Five"], ["fire", "wood", "water", "wind"]
    for hero in heroes:
        order = [hero["role"]] + [role for role in roles if role != hero["role"]]
        row = {"id": hero["id"], "heroName": f"Hero_{hero['id']}"}
        for number, role in zip(numbers, order):
            row[f"fixed{number}"] = f"EquipPage.{role}"
            for element, rune in zip(elements, roles[role]["recommendedRunes"]):
                row[f"{element}RuneType{number}Id"] = rune
        table(f"Item/RuneRecommendItem/item_{hero['id']}", row)
    record("Item/RuneRecommendItem/RuneRecommendManifest", {
        "runeRecommendItemData": {"itemIds": [hero["id"] for hero in heroes]},
        "runeRecommendFixedsData": {"runeFixeds": [f"EquipPage.{role}" for role in roles],
                                    "runeFixedsId": list(range(1, len(roles) + 1))}})
