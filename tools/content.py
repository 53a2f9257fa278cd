#!/usr/bin/env python3
"""Makes everything that the game knows of heroes, items, runes and units from the files in content/.

content.py           makes tables, texts and bodies, and then the pictures and sounds that are missing or have changed;
                     run it after each change in content/
content.py --check   lists the tables, texts and bodies that no longer match content/

A new hero is a file: see content/heroes/README.md. The texts of skills, items and states are made from the words in
content/words/, which has a file for each language.

The id of a skill is hero * 1000 + section * 100 + slot * 10 + level.
"""
import json
import re
import subprocess
import sys
from functools import reduce
from pathlib import Path

import bodies
import heroes as files_of_heroes
import schema
from effects import THINGS_MOVE, Effects
from made import REFUSED, by_hand, delete, write

ROOT = Path(__file__).resolve().parent.parent
ASSETS = "Assets/EditorResources/"
files = {}   # the files to write: name below assets/ -> text


def read(name):
    return json.loads((ROOT / "content" / name).read_text())


def read_texts(path):
    """The texts of a file, by their keys."""
    return dict(re.findall(r"^([^#\s]\S*)[ \t]+(.+)", path.read_text(), re.M))


# By language: the words of which texts are made, and all texts.
WORDS = {path.stem: read_texts(path) for path in sorted((ROOT / "content/words").glob("*.txt"))}
texts = {language: {} for language in WORDS}


def enumeration(file, name):
    """The names in an enumeration of a schema file, with their numbers."""
    return {key: value for key, (value, *_) in schema.read((ROOT / file).read_text())[1][name].values.items()}


def line(value):
    return json.dumps(value, ensure_ascii=False)


def layout(value, indent=""):
    """As JSON, with a line for each row of a list, and for each field beside such a list."""
    if isinstance(value, list) and any(isinstance(row, dict) for row in value):
        return "[\n" + ",\n".join(f"{indent}    {line(row)}" for row in value) + f"\n{indent}]"
    if isinstance(value, dict) and any("\n" in layout(field) for field in value.values()):
        fields = (f"{indent}    {line(key)}: {layout(field, indent + '    ')}" for key, field in value.items())
        return "{\n" + ",\n".join(fields) + f"\n{indent}}}"
    return line(value)


def table(name, rows, key="staticData"):
    files[f"configs/{name}.json"] = f"{{{line(key)}: {layout(rows)}}}\n"


def record(name, fields):
    """A table that is a record itself."""
    files[f"configs/{name}.json"] = layout(fields) + "\n"


def text(key, told={}):
    """Adds a text, and returns its key. Languages that aren't in `told` have the text in content/words/."""
    for language, words in WORDS.items():
        if found := told.get(language) or words.get(key):
            # Each line begins with a capital letter.
            texts[language][key] = re.sub(r"^.|(?<=\\n).", lambda first: first[0].upper(), found)
    return key


def picture(name):
    return f"{ASSETS}ui/{name}.png"


def skill_picture(id_):
    return picture(f"{'skills' if id_ > 1000000 else 'talents'}/{id_}")


# ---- Skills

# The caster's numbers that can add to the strength, with their signs in formulas.
FACTORS = {"attack": "G", "magic": "F", "ownLife": "Mh"}
ENHANCED_FROM = 12   # the hero's level from which a skill can be enhanced: Battle::Enhance
MOVES = ("dash", "blink", "leap")
PLACES = ("wall", "summon", "reveal")   # these need no target
# The badges of skills, and the effects that they stand for. The first that fits counts.
KINDS = {
    "Control": ("stun", "root", "taunt", "push", "pull"),
    "Silence": ("silence",),
    "Heal": ("heal", "drain"),
    "Defense": ("shield", "absorb", "armour"),
    "Immune": ("purify",),
    "Position": MOVES + ("ride", "hide", "haste"),
    "Slow": ("slow",),
    "Range": ("range", "rage", "edge"),
    "Physic": ("damage", "burn", "summon", "wall", "finish", "bounce", "weak", "mana", "travel", "home", "reveal")}
ROLES = enumeration("net/messages/battle_kinds.ids", "EACTORROLETYPE")
CREATURES = ROLES["EROLE_SOLIDERS"] | ROLES["EROLE_BEAST"]
POSTS = ROLES["EROLE_TOWER"] | ROLES["EROLE_EYE"] | ROLES["EROLE_EYE_TRUE"]   # to which talents can travel
STATES = enumeration("lobby/actors/skill_define.ids", "ConditionType")
ABNORMAL, HELD = STATES["Condition_Abnormal"], STATES["Condition_Attack"]   # prevent skills; prevent blows


def short(number):
    return f"{number:g}"


def steps(first, step, levels):
    """The values of all levels, or a single one if they are equal."""
    return "/".join(short(first + step * i) for i in range(levels if step else 1))


def strength(effect, skill, words):
    """An effect's strength as a formula. In the formula of a skill's first effect with a strength, [N] and Xg stand for
    the damage and the factor in the level's row."""
    main = "slot" in skill and effect is main_effect(skill)
    text_ = "[N]" if main else steps(effect.get("base", 0), effect.get("step", 0), skill["levels"])
    factors = [(sign, effect[key]) for key, sign in FACTORS.items() if key in effect]
    for i, (sign, percent) in enumerate(factors):
        text_ = words["plus"].format(text_, f"{sign}*{'Xg' if main and i == 0 else short(percent / 100)}")
    return text_


def main_effect(skill):
    return next((effect for effect in skill["effects"] if "base" in effect), None)


def phrase(template, effect, skill, words, **more):
    """Fills the effect's values into the template."""
    to = "there" if effect["to"] == "allies" and skill["operation"] == "ESOP_POSITION" else effect["to"]
    whom, blows = words.get(f"whom.{to}", ""), skill.get("blows", 1)
    return template.format(**{
        "n": strength(effect, skill, words), "whom": whom, "others": words.get(f"others.{to}", whom),
        "type": words["type." + ("Magic" if skill["damageType"] == "None" else skill["damageType"])],
        "blows": words["blows.one" if blows == 1 else "blows.more"].format(blows),
        "p": steps(effect.get("percent", 0), effect.get("step", 0), skill["levels"]),
        "s": short(effect.get("ms", 0) / 1000), "m": short(effect.get("mm", 0) / 1000), "c": effect.get("count", 0),
        **more})


def sentence(skill, words):
    parts = [phrase(words[f"does.{effect['kind']}"], effect, skill, words) for effect in skill["effects"]]
    if "channelMs" in skill:
        parts.append(words["walking"])
    return words["sentence"].format(reduce(words["both"].format, parts))


def whole_skill(skill, hero):
    """A skill as the battle needs it: completed from the few numbers in content/."""
    levels = 3 if skill["slot"] == 4 else 5
    id_ = hero * 1000 + skill.get("section", 0) * 100 + skill["slot"] * 10 + 1
    cost, (first, last) = skill["cost"], skill["cooldownMs"]
    step = 20 if skill["slot"] == 4 else 5
    known = ("sizeMm", "angle", "delayMs", "channelMs", "charges", "chargeMs", "blows", "form")
    return {
        "id": id_, "slot": skill["slot"], "section": skill.get("section", 0), "operation": skill["operation"],
        "show": skill.get("show", "ESST_NONE"), "levels": levels, "rangeMm": skill.get("rangeMm", 0),
        "damageType": skill.get("damageType", "None"), "effects": skill["effects"],
        "cost": cost if isinstance(cost, list) else [cost + step * i for i in range(levels)],
        "cooldownMs": [first + (last - first) * i // (levels - 1) for i in range(levels)],
        "levelIds": [id_ + i for i in range(levels)],
        "needsHeroLevel": [6, 11, 16] if levels == 3 else [1, 3, 5, 7, 9],
        "castMs": 150 if skill["operation"] == "ESOP_INST" else 300,
        **{key: skill[key] for key in known if key in skill}}


def advised():
    """The levels at which players should raise each skill, by its slot: each skill once, then the best ones. The
    computer does the same."""
    found = {4: [], 1: [], 3: [], 2: []}
    for level in range(1, 19):
        def can_rise(slot):
            needed = [6, 11, 16] if slot == 4 else [1, 3, 5, 7, 9]
            return len(found[slot]) < len(needed) and needed[len(found[slot])] <= level
        if rising := sorted(filter(can_rise, found), key=lambda slot: len(found[slot]) > 0):
            found[rising[0]].append(level)
    return found


def kind_of(effects):
    kinds = [effect["kind"] for effect in effects]
    return next(badge for badge, names_ in KINDS.items() if any(name in kinds for name in names_))


def skill_row(skill, type_, level_rows, **more):
    """A skill's row in the table of its role. `more` has the fields that only some skills need."""
    id_, effects = skill["id"], skill["effects"]
    aimed = [effect for effect in effects if effect["kind"] not in MOVES + PLACES]
    if skill["operation"] == "ESOP_TARGET":
        aimed = effects[:1]   # its first effect says whom it is for
    badge = kind_of(effects)
    for row in level_rows:
        row["description"] = f"Skill_{id_}.Text"
        row["mSkillTypeDes"] = text(f"SkillKind.{badge}")
    model = {
        "id": id_, "type": type_, "m_learnWay": "Learn_Server", "name": f"Skill_{id_}",
        "iconPath": skill_picture(id_), "description": f"Skill_{id_}.Text", "maxLevel": len(level_rows),
        "enemyMask": 0 if all(effect["to"] != "foes" for effect in aimed)
                     else CREATURES if skill.get("creaturesOnly") else ROLES["EROLE_ARMY"],
        "teamMask": POSTS if effects[0]["kind"] == "travel"
                    else ROLES["EROLE_HEROS"] if any(effect["to"] in ("ally", "allies") for effect in effects) else 0,
        "oprationType": skill["operation"], "eskillType": "ActorSkill",
        "showRangeType": skill.get("show", "ESST_NONE"), "damageType": skill.get("damageType", "None"),
        "damageEffect": badge, "mConditionMask": 0 if effects[0]["kind"] == "purify" else ABNORMAL}
    if any(effect["kind"] in MOVES for effect in effects):
        model |= {"shiftSkill": True, "directQuickCastType": "ESDT_FACE"}
    elif skill["operation"] == "ESOP_DIR":
        model["directQuickCastType"] = "ESDT_TARGET"
    return {"skill": model | more, "listLevel": level_rows}


def hero_skill_row(source, skill):
    name = text(f"Skill_{skill['id']}", source["name"])
    told = {}
    for language, words in WORDS.items():
        told[language] = sentence(skill, words)
        if skill["section"]:   # stands below the text of the skill that it takes turns with
            told[language] = words["named"].format(texts[language].get(name, ""), told[language])
    text(f"{name}.Text", told)
    main = main_effect(skill) or {}
    factor = next((main[key] / 100 for key in FACTORS if key in main), 0)
    rows = []
    for i, id_ in enumerate(skill["levelIds"]):
        damage = main.get("base", 0) + main.get("step", 0) * i
        row = {"id": id_, "level": i + 1, "cdTime": skill["cooldownMs"][i] / 1000, "expandMP": skill["cost"][i],
               "rangeLength": skill["rangeMm"] / 1000,
               "rangeAngle": skill.get("angle", skill.get("sizeMm", 0) / 1000),
               "cpTime": skill["castMs"], "castTime": skill.get("channelMs", 0), "cbsTime": skill.get("channelMs", 200),
               "damage": damage, "factor": factor, "recommendLevel": advised()[skill["slot"]][i]}
        if "charges" in skill:
            row |= {"m_MaxTierLevel": skill["charges"], "m_TierCD": skill["chargeMs"] / 1000}
        if "enhanceSteps" in source:
            row["m_MaxEnhanceNum"] = source["enhanceSteps"]
        rows.append(row)
    more = {"mSection": skill["section"], "skillEnableUpgradeLevel": skill["needsHeroLevel"]}
    if skill.get("form") == "enhanced":
        more |= {"m_learnWay": "Learn_Enhance", "skillEnableUpgradeLevel": [ENHANCED_FROM] * skill["levels"]}
    if source.get("minimap"):
        more["m_MinimapShowIDE"] = True
    return skill_row(skill, f"SK_SKILL_{skill['slot']}", rows, **more)


def attack_row(role, reach, frames):
    return {
        "skill": {"id": role * 1000 + 1, "type": "SK_ATTACK", "name": "Skill_Attack",
                  "iconPath": picture("skills/attack"), "description": "Skill_Attack.Text", "maxLevel": 1,
                  "enemyMask": ROLES["EROLE_CAN_USE_ATTACK"], "oprationType": "ESOP_TARGET", "eskillType": "ActorSkill",
                  "damageType": "Physic", "damageEffect": "Physic", "mConditionMask": HELD, "isCoolDownEffect": False},
        "listLevel": [{"id": role * 1000 + 1, "level": 1, "cdTime": frames * 0.05, "description": "Skill_Attack.Text",
                       "rangeLength": reach / 1000, "cpTime": frames * 50 // 4, "cbsTime": frames * 50 // 4}]}


def passive_row(hero):
    id_, passive = hero["id"] * 1000 + 51, hero["passive"]
    text(f"Skill_{id_}", passive["name"])
    text(f"Skill_{id_}.Text", {language: WORDS[language]["sentence"].format(does)
                               for language, does in passive["text"].items()})
    return {
        "skill": {"id": id_, "type": "SK_TALENT", "name": f"Skill_{id_}", "iconPath": skill_picture(id_),
                  "description": f"Skill_{id_}.Text", "maxLevel": 1, "eskillType": "ActorSkill", "mPassive": True},
        "listLevel": [{"id": id_, "level": 1, "description": f"Skill_{id_}.Text"}]}


effects = Effects(files, table)
SHOTS = {"Shooter": 9001, "Magic": 9002, "Assist": 9002}   # what ranged heroes shoot, by their roles
WATER, LIGHT = 9003, 9004   # what soldiers and towers shoot


def shot_of(role, values):
    return SHOTS.get(role) if values["rangeMm"] > 2600 else None


def skills_of(role, rows):
    table(f"skill/skill_{role}", {"roleID": role, "listSkillData": rows})


def lobby_skill(skill):
    """What the lobby shows of a skill: its strength, cooldown and cost at each level."""
    grows = []
    for effect in skill["effects"]:
        if effect.get("step") and len(grows) < 3:
            first = effect.get("base", effect.get("percent", 0))
            grows.append({"title": text(f"SkillKind.{kind_of([effect])}"),
                          "Values": [str(first + effect["step"] * i) for i in range(skill["levels"])]})
    if len(set(skill["cooldownMs"])) > 1:
        grows.append({"title": "SkillGrow.Cooldown", "Values": [short(ms / 1000) for ms in skill["cooldownMs"]]})
    if len(set(skill["cost"])) > 1:
        grows.append({"title": "SkillGrow.Cost", "Values": [str(cost) for cost in skill["cost"]]})
    return lobby_row(skill["id"], grows)


def lobby_row(id_, grows=()):
    icon = skill_picture(id_)
    return {"Id": id_, "name": f"Skill_{id_}", "IcoPath": icon, "PicPath": icon, "GrowPropertys": list(grows)}


# ---- Actors

MOTION = {"EROLE_HERO": 1, "EROLE_SOLIDER": 4, "EROLE_RIDER": 5, "EROLE_VEHICLE": 6, "EROLE_WOOD_HERO": 8}


def is_building(role):
    return role.startswith("EROLE_TOWER") or role in ("EROLE_BASE", "EROLE_HOME", "EROLE_SHOP")


def voice_of(hero, skin):
    """The name by which the sounds of a skin are found, if it has any."""
    return effects.sounds.get(skin, {}).get("skin") or effects.sounds.get(hero, {}).get("hero")


def actor(id_, role, name, radius, sight, skins, skills=True, reach=0, head=None, shows=(), shoots=(), **more):
    """Makes an actor with its skins, each with one model. Their ids are the actor's id * 100 + the skin's number."""
    building, hero = is_building(role), role in MOTION and role != "EROLE_SOLIDER"
    table(f"actor/actor_{id_}", {
        "m_iRoleID": id_, "m_strName": name, "m_eRoleType": role, "m_innerSight": sight / 1000,
        "m_outterSight": sight / 1000, "m_defaultSkinID": id_ * 100,
        "skinDataList": [{"relativeID": i, "skinID": id_ * 100 + i} for i in range(len(skins))],
        # Heroes and buildings are never removed, all others a while after their death.
        "m_deathDely": 2, "m_destroyDely": -1 if hero or building else 4,
        "m_armorType": "ARMOR_BUILDING" if building else "ARMOR_NORMAL", **more})
    for i, skin in enumerate(skins):
        skin_id = id_ * 100 + i
        icon = picture(f"heroes/{skin_id}_head" if hero and id_ < 2000 else head or f"units/{id_}")
        speaks = more.get("m_RiderRelateRiderID", id_)
        voice = voice_of(speaks, speaks * 100 + i)
        table(f"skin/skin_{skin_id}", {
            "skinID": skin_id, "skinName": skin, "defaultModelID": skin_id, **({"soundKey": voice} if voice else {}),
            "modelDataList": [{"relativeID": 0, "modelID": skin_id}]})
        model = {"m_modelID": skin_id, "m_strName": skin, "m_fRadius": radius / 1000, "m_fEffectScale": 1,
                 "m_iconPath": icon, "m_squareIconPath": icon,
                 "m_modelPath": f"{ASSETS}actors/{skin_id}.prefab",
                 "m_modelPath_TBA": f"{ASSETS}actors/{skin_id}.prefab", "m_shadowSize": radius / 500,
                 "motionStateType": MOTION.get(role, 7 if building else 3)}
        if role.startswith("EROLE_TOWER") or role == "EROLE_BASE":   # these show a ring as a warning
            model |= {"m_innerRange": reach / 1000, "m_outterRange": reach / 1000 + 2}
        table(f"model/model_{skin_id}", model, "staticModelData")
        forms = [more[key] * 100 + i for key in ("m_RiderRelateHeroID", "m_RiderRelateVehicleID") if key in more]
        table(f"ActorResLink/{skin_id}", {
            "Id": skin_id, "CharactorDataPath": f"{ASSETS}configs/actor/actor_{id_}.asset", "lstLinkActorSkin": forms,
            "lstSkillPath": [f"{ASSETS}configs/skill/skill_{id_}.asset"] if skills else [],
            **{key: [one * 100 for one in ids]
               for key, ids in (("lstFxActorSkin", shows), ("lstAiActorSkin", shoots)) if ids}})


def make_hero_actors(hero, values, skills):
    id_, skins = hero["id"], [f"Hero_{hero['id']}", f"Skin_{hero['id']}01"]
    build = {"Soldier": "Tank", "Tank": "Tank", "Magic": "APC", "Shooter": "ADC", "Assassin": "ADC",
             "Assist": "Support"}
    size = values["radiusMm"], values["sightMm"]
    more = {"m_ProfessionType": build[hero["role"]], "shows": [skill["id"] for skill in skills],
            "shoots": [shot_of(hero["role"], values)] if shot_of(hero["role"], values) else []}
    if "forms" not in hero:
        return actor(id_, "EROLE_HERO", skins[0], *size, skins, **more)
    # A rider has two more actors: the hero on foot, and the mount. The server says when the hero mounts.
    forms = hero["forms"]
    back = {"m_RiderRelateRiderID": id_}
    head = f"heroes/{id_}00_head"
    actor(id_, "EROLE_RIDER", skins[0], *size, skins, m_RiderRelateHeroID=forms["hero"],
          m_RiderRelateVehicleID=forms["vehicle"], m_DefaultRideState="Normal", **more)
    actor(forms["hero"], "EROLE_HERO", skins[0], *size, skins, skills=False, head=head, **more, **back)
    actor(forms["vehicle"], "EROLE_VEHICLE", skins[0], *size, skins, skills=False, head=head, **back)


# ---- The tables

def other_forms(hero):
    """Further actors of a hero who rides. They have the same face and name."""
    return [form for form in hero.get("forms", {}).values() if form != hero["id"]]


def make_hero(hero, role, battle):
    """Makes everything that belongs to this hero alone, and returns what the lobby shows of the hero's skills."""
    id_ = hero["id"]
    text(f"Hero_{id_}", hero["name"])
    text(f"ActorName.{id_}", hero["name"])
    text(f"Skin_{id_}01", hero["skins"][1]["name"])
    text(f"HeroSkill_{id_}", hero["trait"])
    text(f"HeroTechnique.{id_}", hero["trait"])
    text(f"HeroSlogan_{id_}", hero["slogan"])
    text(f"HeroStory_{id_}", hero["story"])

    values = {**role["values"], **hero["values"]}
    skills = [whole_skill(skill, id_) for skill in hero["skills"]]
    battle["heroes"].append({
        "id": id_, "role": hero["role"], "values": values, "build": role["build"], "talents": role["talents"],
        "lanes": hero["lanes"], "duel": hero.get("duel", 100), "oneLane": hero.get("oneLane", 100), "skills": skills,
        **({"passive": hero["passive"]["effects"]} if "passive" in hero else {})})

    light = hero.get("light", hero["colours"][1])
    art = {"colours": hero["colours"], "light": light, "pieces": hero.get("pieces", ["star", light])}
    rows = [attack_row(id_, values["rangeMm"], values["blowFrames"])]
    for source_, skill in zip(hero["skills"], skills):
        rows.append(hero_skill_row(source_, skill))
        effects.skill(skill, source_["name"]["en"], art | {"thing": source_.get("thing")})
    effects.blow(id_ * 1000 + 1, shot_of(hero["role"], values))
    lobby = [lobby_skill(skill) for skill in skills]
    if "passive" in hero:
        rows.append(passive_row(hero))
        lobby.append(lobby_row(id_ * 1000 + 51))
    skills_of(id_, rows)
    make_hero_actors(hero, values, skills)
    for form in other_forms(hero):
        text(f"ActorName.{form}", hero["name"])
    return lobby


def make_lobby_heroes(heroes):
    places = ["Soldier", "Shooter", "Tank", "Magic", "Assassin", "Assist"]
    ids, items = [], []
    for number, hero in enumerate(heroes, 1):
        id_, role, ratings = hero["id"], hero["role"], hero["ratings"]
        head, card = picture(f"heroes/{id_}00_head"), picture(f"heroes/{id_}00_card")
        ids.append({"heroId": id_, "isNew": hero.get("isNew", False), "defaultSkinId": id_ * 100,
                    "skinsId": [skin["id"] for skin in hero["skins"]], "talksId": [id_]})
        items.append({
            "heroID": id_, "name": f"Hero_{id_}", "locationType": places.index(role) + 1,
            "fixedPos1": f"UI.Heroes.{role}", "fixedPos2": f"HeroSkill_{id_}", "atkAttri": ratings["attack"],
            "magicAttri": ratings["magic"], "defenseAttri": ratings["defence"],
            "diffAttri": hero["difficulty"], "squareHeadPath": head, "roundHeadPath": head, "heroCardPath": card,
            "heroStory": f"HeroStory_{id_}", "jobIconPath": picture(f"heroes/{role.lower()}"),
            "heroSlogan": f"HeroSlogan_{id_}", "occupationType": role, "sortId": number, "ways": hero["lanes"]})
    talks = [{"id": hero["id"], "content": f"HeroSlogan_{hero['id']}"} for hero in heroes]
    table("Item/Hero/HeroIDData", {"heroData": ids})
    table("Item/Hero/heroitems", items)
    table("Item/HeroTalk/HeroTalk", {"heroTalkItems": talks})


def make_lobby_skins(heroes):
    screens = [1, 2, 3, 4, 5, 6, 7, 8, 9, 11, 13, 14]   # all screens that show cards
    sold = {"skinTab": 1, "tagImg": picture("heroes/tag"), "enviroment": screens,
            "skinTabPosType": [1] * len(screens), "skinTabSpecialPosType": [1] * len(screens)}
    skins, cards = [], []
    for hero in heroes:
        for i, skin in enumerate(hero["skins"]):
            id_, name = skin["id"], f"Skin_{skin['id']}" if i else f"Hero_{hero['id']}"
            head, card = picture(f"heroes/{id_}_head"), picture(f"heroes/{id_}_card")
            skins.append({
                "heroID": hero["id"], "id": id_, "name": name, "skinCardPath": card, "skinPicturePath": card,
                "headSquareIconPath": head, "skinSquareIconPath": head,
                "selectEvent": f"Select_{voice_of(hero['id'], id_) or ''}", **(sold if i else {})})
            cards.append({"m_iSkinID": id_, "cardPath": card, "cardDesc": name})
    table("Item/Skin/skinitems", skins)
    table("Loading/herocards", cards)


def make_minimap_heads(heroes):
    heads = {0: picture("person")}
    for hero in heroes:
        for id_ in (hero["id"], *other_forms(hero)):
            heads[id_] = picture(f"heroes/{hero['id']}00_head")
    for unit in read("units.json"):
        if unit["roleType"].endswith(("PET", "WOOD_HERO")):
            heads[unit["id"]] = picture(unit.get("picture", f"units/{unit['id']}"))
    for id_, head in heads.items():
        table(f"minimapHead/minimap_{id_}", {"m_iRoleID": id_, "m_headIconPath": head})
    table("minimapHead/minimapIdManifest", {"ids": list(heads)})


def make_heroes(roles, battle):
    heroes = files_of_heroes.heroes()
    lobby = [skill for hero in heroes for skill in make_hero(hero, roles[hero["role"]], battle)]
    make_lobby_heroes(heroes)
    make_lobby_skins(heroes)
    make_minimap_heads(heroes)
    return heroes, lobby


def item_skill(item):
    """The skill that a usable item gives to the hero who carries it."""
    name = f"Equipment_{item['id']}"
    icon = picture(f"equipment/{item.get('icon', item['id'])}")
    effects.item(item, item["id"] * 10, item["name"]["en"])
    return {
        "skill": {"id": item["id"] * 10, "type": "SK_ITEM", "name": name, "iconPath": icon,
                  "description": f"{name}.Text",
                  "maxLevel": 1, "oprationType": item.get("operation", "ESOP_INST"), "eskillType": "ItemSkill",
                  "mConditionMask": ABNORMAL},
        "listLevel": [{"id": item["id"] * 10, "level": 1, "description": f"{name}.Text",
                       "rangeLength": item.get("rangeMm", 0) / 1000, "rangeAngle": item.get("sizeMm", 0) / 1000,
                       "cdTime": item.get("cooldownMs", 0) / 1000}]}


def is_used(item):
    return any(effect["when"] == "used" for effect in item.get("effects", ()))


def item_sentence(item, words):
    """What an item does besides adding its values."""
    sight = {unit["id"]: unit["sightMm"] for unit in read("units.json")}
    parts = []
    for effect in item["effects"]:
        kind, more = effect["kind"], {"m": short(sight[effect["unit"]] / 1000)} if "unit" in effect else {}
        if effect["to"] == "allies":
            more["whom"] = words["whom.within"].format(short(item["rangeMm"] / 1000))
        does = phrase(words.get(f"item.{kind}") or words[f"does.{kind}"], effect,
                      {"effects": [], "levels": 1, "damageType": "None", "operation": ""}, words, **more)
        does = words.get(f"when.{effect['when']}", "{0}").format(does)
        parts.append(words["below"].format(effect["below"], does) if "below" in effect else does)
    does = reduce(words["both"].format, parts)
    return words["every"].format(does, short(item["cooldownMs"] / 1000)) if "cooldownMs" in item else does


def without(row, *fields):
    return {field: value for field, value in row.items() if field not in fields}


def make_common_skills(battle, lobby):
    """Makes the talents, of which each player chooses one, and the skills that everybody has."""
    rows = []
    for skill in read("common_skills.json"):
        id_ = skill["id"]
        text(f"Skill_{id_}", skill["name"])
        text(f"Skill_{id_}.Text", skill["text"])
        battle["talents"].append(without(skill, "name", "text", "slot", "show", "sizeMm", "colour"))
        level = {"id": id_, "level": 1, "cdTime": skill["cooldownMs"] / 1000,
                 "rangeLength": skill.get("rangeMm", 0) / 1000, "rangeAngle": skill.get("sizeMm", 0) / 1000,
                 "cpTime": skill.get("castMs", 150),
                 "castTime": skill.get("castMs", 0), "cbsTime": 200, "recommendLevel": skill.get("unlockLevel", 0)}
        rows.append(skill_row(skill, skill.get("slot", "SK_SUMMOR_1"), [level]))
        lobby.append(lobby_row(id_))
        if skill.get("castMs", 0) > 1000:
            effects.long_cast(id_, skill["name"]["en"])
        else:
            effects.common_skill(skill, skill["name"]["en"])
    for id_, type_ in ((100100, "SK_KILLBOSS"), (100101, "SK_LASTHIT"), (100102, "SK_HITTOWER")):
        row = attack_row(0, 0, 0)   # these only find a target for the blow
        row["skill"] |= {"id": id_, "type": type_, "name": f"Skill_{id_}", "iconPath": skill_picture(id_)}
        row["listLevel"][0]["id"] = id_
        rows.append(row)
    rows += [item_skill(item) for item in read("equipment.json") if is_used(item)]
    skills_of(1000, rows)
    table("lobbyskill/lobbyskills", lobby, "m_skill")
    talents = [skill["id"] for skill in battle["talents"] if "unlockLevel" in skill]
    # The talents for each kind of room. Those with one lane leave out the ferry.
    short_way = {4, 5, 10, 11}
    table("Common/TalentSkills",
          [{"type": i, "ids": [id_ for id_ in talents if i not in short_way or id_ != 701100]} for i in range(17)])
    # Each player level opens a rune slot, and some levels a talent.
    opened = {skill["unlockLevel"]: skill["id"] for skill in battle["talents"] if "unlockLevel" in skill}
    for level in range(1, 31):
        brings = {"id": level, "runeSlotId": level}
        if id_ := opened.get(level):
            brings |= {"talent": 1, "talentImage": skill_picture(id_), "talentName": f"Skill_{id_}",
                       "talentDes": f"Skill_{id_}.Text"}
        record(f"Item/SummonUpgrade/item_{level}", {"staticData": brings})


def tell_item(item):
    """Makes the texts of an item: its name, what it does in a few words, and all of it."""
    name, values, tips, whole = f"Equipment_{item['id']}", item.get("values", {}), {}, {}
    for language, words in WORDS.items():
        adds = {key: words[f"adds.{key}"].format(number) for key, number in values.items()}
        does = [item_sentence(item, words)] if "effects" in item else []
        tips[language] = reduce(words["list"].format, adds.values() or does)
        limited = [words.get(f"most.{key}", "{0}").format(line_) for key, line_ in adds.items()]
        whole[language] = "\\n".join(limited + does)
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
            "damagePath": icon, "type": item["type"], "level": item["level"], "maxStack": item.get("maxStack", 1),
            "price": item["price"], "parents": [parent["id"] for parent in items if id_ in parent.get("children", ())],
            "children": item.get("children", []), **({"skill": id_ * 10} if is_used(item) else {})})
        battle["items"].append({
            "id": id_, "type": item["type"], "level": item["level"], "price": item["price"],
            "values": item.get("values", {}), "children": item.get("children", []), "maxStack": item.get("maxStack", 1),
            **{key: item[key] for key in ("effects", "operation", "rangeMm", "cooldownMs") if key in item}})
    table("Item/BattleShop/battle_items", rows)
    make_shop_pages(items)


def make_shop_pages(items):
    """Each page has the items of a type with all their parts, each in the column of its level."""
    by_id = {item["id"]: item for item in items}
    pages = []
    for type_ in sorted({item["type"] for item in items}):
        shown = [item["id"] for item in items if item["type"] == type_]
        for id_ in shown:
            shown += [part for part in by_id[id_].get("children", ()) if part not in shown]
        columns = [[id_ for id_ in shown if by_id[id_]["level"] == level] for level in (1, 2, 3)]
        pages.append({"type": type_, "page": {"columns": columns}})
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


def make_units(battle):
    for unit in read("units.json"):
        id_, role = unit["id"], unit["roleType"]
        name = text(f"ActorName.{id_}", unit["name"])
        battle["units"].append(without(unit, "name", "look", "note", "picture"))
        fights = unit.get("attack", 0) > 0
        if fights:
            skills_of(id_, [attack_row(id_, unit["rangeMm"], unit["blowFrames"])])
            far = LIGHT if role.startswith("EROLE_TOWER") else WATER
            effects.blow(id_ * 1000 + 1, far if unit["rangeMm"] > 2600 else None)
        actor(id_, role, name, unit["radiusMm"], unit["sightMm"], [name], skills=fights, reach=unit.get("rangeMm", 0),
              head=unit.get("picture"))
        if "item" in unit:
            table(f"EyePreCache/{unit['item']}", {"listID": [id_ * 100]})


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
            "runeQuality": runes["quality"][i], "level": i + 1, "buyChip": runes["sellChips"][i]})
    return rows


def make_runes():
    runes = read("runes.json")
    adds = {language: read_texts(ROOT / f"assets/texts/{language}/runes.txt") for language in texts}
    items, relations = [], []
    for kind, group in enumerate(runes["kinds"]):
        queues = []
        for chain, rune in enumerate(group["chains"], 1):
            ids = [600000 + kind * 1000 + chain * 100 + level * 10 for level in range(1, 6)]
            items += rune_rows(rune, ids, kind, runes, adds)
            queues.append({"levelQueue": ids})
        relations.append({"attributes": [ATTRIBUTES.index(rune["attribute"]) for rune in group["chains"]],
                          "levelRuneInts": queues})
        for skill in group["skills"]:
            id_ = skill["id"]
            table(f"Item/RuneSkill/item_{id_}", {
                "skillName": text(f"RuneSkill_{id_}", skill["name"]), "id": id_,
                "runeDes": text(f"RuneSkill_{id_}.Text", skill["text"]), "typeName": f"UI.Rune.{RUNE_KINDS[kind]}",
                "openRuneSkillLevel": skill["opensAt"], "runeSkillType": kind + 1,
                "runeSkillIconPath": picture(f"runeskills/{id_}")})
    table("Item/Rune/runeitems", items)
    record("RuneUpgrade/UpgradeRelation", {"runeTypes": [0, 1, 2, 3], "relationLevelCollect": relations})
    chips = [(104080, runes["upgradeChips"]["common"])] * 3 + [(104090, runes["upgradeChips"]["essence"])]
    record("RuneUpgrade/RuleUpgradeLevelData", {
        "ruleTypeList": [0, 1, 2, 3],
        "runeUpgradeData": [{"topLevel": 5, "propID": prop, "showScale": 1, "upgradeCostChip": costs}
                            for prop, costs in chips]})
    for i, draw in enumerate(runes["draws"], 1):
        table(f"Item/RuneMaster/item_{i}", {"index": i, "name": text(f"RuneDraw_{i}", draw.pop("name")), **draw})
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
            for element, rune in zip(elements, roles[role]["runes"]):
                row[f"{element}RuneType{number}Id"] = rune
        table(f"Item/RuneRecommendItem/item_{hero['id']}", row)
    record("Item/RuneRecommendItem/RuneRecommendManifest", {
        "runeRecommendItemData": {"itemIds": [hero["id"] for hero in heroes]},
        "runeRecommendFixedsData": {"runeFixeds": [f"EquipPage.{role}" for role in roles],
                                    "runeFixedsId": list(range(1, len(roles) + 1))}})


# ---- Lasting states, in a battle

def make_states():
    """Makes a table for each state, under the number that the battle server has for it."""
    kinds = enumeration("battleserver/kinds.ids", "EffectKind")
    states = [key[6:] for key in WORDS["en"] if re.fullmatch(r"State\.\w+", key)]
    ids = [kinds[state.lower()] for state in states]
    for id_, state in zip(ids, states):
        record(f"Item/StateItem/State_{id_}", {"staticBuffData": {
            "m_ID": id_, "m_IconPath": picture(f"buffs/{state.lower()}"), "m_Name": text(f"State.{state}"),
            "m_Desc": text(f"State.{state}.Text"), "m_UnShowLevel": True,
            "m_isReversed": True}})   # bright at first, and darker as it runs out
    table("Map/Item/SKillBuff", {"ids": ids})   # loaded before each battle


def make_notices(rules, units):
    """Makes the notices that everybody gets at a fixed second of the battle. What a notice is about flashes on the
    minimap."""
    born = {unit["roleType"]: unit["bornSecond"] for unit in reversed(units) if "bornSecond" in unit}
    tide = rules["tideMinute"] * 60
    rows = [(born["EROLE_MONSTER"], "BeastsWake", "EROLE_MONSTER"),
            (born["EROLE_SMALL_BOSS"], "SmallBossWakes", "EROLE_SMALL_BOSS"),
            (born["EROLE_BOSS"], "BossWakes", "EROLE_BOSS"),
            (tide - rules["tideWarnsMinutes"] * 60, "TideComes", "EROLE_HOME"),
            (tide, "TideIsHere", "EROLE_HOME")]
    record("BattleNoticeByTime/BattleNoticeByTime", {"minTime": rows[0][0], "maxTime": tide, "m_datas": [
        {"m_time": time, "m_text": f"BattleNotice.{name}", "m_iconGlintType": ROLES[who]} for time, name, who in rows]})


# ---- What a battle loads before it begins

def urgency(role):
    """Buildings are seen first, then soldiers, then wild creatures. Each side has one byte of the number."""
    return 0x0101 * (3 if is_building(role) else 2 if role == "EROLE_SOLIDER" else 1)


def units_of(scene, rules, units):
    """How many of each unit, and of each shot, a scene has at once."""
    known, wave = {unit["id"]: unit for unit in units}, [*rules["wave"], rules["barrow"]]
    rows = (ROOT / "assets" / scene["MaskPath"]).read_text().splitlines()
    ways = sum(row.startswith("way") for row in rows)
    there = "".join(row for row in rows if not row.startswith("way"))
    if scene["Scene"] == "BattleHeroPractice":
        there += "cab"   # the server adds one creature of each kind
    count = {id_: 4 * ways * wave.count(id_) for id_ in wave}   # both sides, and the wave before
    shoot = sum(number for id_, number in count.items() if known[id_]["rangeMm"] > 2600)
    count |= {unit["id"]: there.count(unit["letter"]) * unit.get("count", 1)
              for unit in units if "letter" in unit and unit["letter"] in there}
    posts = sum(number for id_, number in count.items() if known[id_]["roleType"].startswith("EROLE_TOWER"))
    return count, {WATER: shoot, LIGHT: posts}


def make_ahead(rules, units):
    """Lists the units that stand on the map or appear by themselves, and how many there are at once. Players bring the
    rest."""
    roles = {unit["id"]: unit["roleType"] for unit in units}
    shared = {"SingleWay1v1Arena"}   # uses the lists of the other duels

    def counted(numbers):
        return [{"key": id_ * 100, "value": number} for id_, number in numbers.items()]

    for scene in json.loads((ROOT / "assets/configs/Terrain/terrains.json").read_text())["staticData"]:
        name = scene["Scene"]
        if "MaskPath" not in scene or name in shared:
            continue
        count, shots = units_of(scene, rules, units)
        record(f"Map/pre_{name}", {
            "Acotors": [{"Id": id_ * 100, "Priority": urgency(roles[id_]), "Important": 1} for id_ in count],
            "AiActors": [{"Id": id_ * 100, "Priority": 0x0101, "Important": 1} for id_ in shots],
            "FxActors": [], "UiFxs": []})
        if name == "BattleHeroPractice":
            continue   # uses the numbers of a normal battle
        record(f"Map/map_{name}", {"staticData": {"SpecificMapMarks": [], "lstGameObjcet": []}})
        record(f"Map/sta_{name}", {"statiActors": counted(count), "statiFXActors": [],
                                   "statiAiActors": counted(shots), "statiUIFxs": []})


# ---- Heroes in 3D

def make_exhibition(heroes):
    """Makes the 3D view of each skin: the hero greets, and does something else when touched."""
    def skill(key, number):
        return {"m_Key": key, "m_animaTrigger": f"SK_SKILL_{number}_0_0_SK_CP", "m_animaState": f"skill{number}",
                "m_interruptable": key != "start"}
    stage = "Assets/EditorResources/exhibition/"
    lights = [{"m_Rotation": "40,150,0", "m_Intensity": 0.85, "m_Color": "#fff4e0"},
              {"m_Rotation": "20,220,0", "m_Intensity": 0.35, "m_Color": "#a8c4ff"}]
    actors = [{"m_Id": skin["id"], "m_ResourcePath": f"Assets/EditorResources/actors/{skin['id']}.prefab",
               "m_lights": lights,
               "m_shadow": {"m_Position": "0,4,2.4", "m_Rotation": "60,180,0", "m_Color": "#8090b0"},
               "m_skills": [skill("start", 2), skill("head", 3), skill("body", 1)],
               "m_skTriggers": [{"m_dummy": f"Dummy_{place}_0", "m_skillKey": key,
                                 "m_triggerPath": stage + "touch.prefab"}
                                for place, key in (("head", "head"), ("middle", "body"))]}
              for hero in heroes for skin in hero["skins"]]
    record("Exhibition/exhibitionconfig",
           {"datas": actors, "scenes": [{"m_Id": 1, "m_ResourcePath": stage + "stage.prefab"}]})


def make():
    roles, rules = read("roles.json"), read("rules.json")
    battle = {"rules": rules, "heroes": [], "items": [], "units": [], "talents": [], "names": read("names.json")}
    heroes, lobby = make_heroes(roles, battle)
    make_common_skills(battle, lobby)
    make_equipment(battle)
    make_recommended_equipment(heroes, roles)
    make_units(battle)
    # What all battles have in common is loaded before they begin.
    table("ActorResLink/100000", {
        "Id": 100000, "CharactorDataPath": f"{ASSETS}configs/actor/actor_4001.asset",
        "lstSkillPath": [f"{ASSETS}configs/skill/skill_1000.asset"],
        "lstFxActorSkin": [effect["id"] * 100 for effect in read("effects.json")["common"]]})
    make_runes()
    make_recommended_runes(heroes, roles)
    make_states()
    make_notices(rules, read("units.json"))
    make_ahead(rules, read("units.json"))
    make_exhibition(heroes)
    effects.common(read("effects.json"))
    effects.finish()
    files.update({name: text_ for name, text_ in bodies.make(heroes, read("units.json")).items()
                  if not bodies.is_artists(ROOT / "assets" / name)})
    first, more = rules["nextLevel"]
    steps_ = [0, 0] + [first + more * level for level in range(17)]
    table("HeroEXP/heroEXP", {"expData": steps_, "levelExp": [sum(steps_[:i + 1]) for i in range(len(steps_))]})
    roles_with_skills = sorted(int(Path(name).stem[6:]) for name in files if name.startswith("configs/skill/"))
    table("skill/skill_IdManifest", {"ids": roles_with_skills})
    record("Battle/world", battle)
    for language, known in texts.items():
        width = max(map(len, known)) + 2
        files[f"texts/{language}/content.txt"] = "# Made by tools/content.py\n" + "".join(
            f"{key:{width}}{words}\n" for key, words in known.items())


# Folders that only this tool writes: files of removed heroes are deleted there.
OWN = ["actor", "skin", "model", "skill", "ActorResLink", "minimapHead", "EquipRecommend", "Item/RuneSkill",
       "Item/RuneRecommendItem", "Item/RuneAttributeItem", "Item/StateItem", "Effect/Effect", "Effect/EffectSkin",
       "Effect/EffectModel", "EyePreCache", "ai", "SkillBehaviour", "SkillSkinReactable"]


def names(file, begin):
    """The names behind `begin`, from the lines of a file that start with it."""
    return set(re.findall(rf"^{begin}(\w+)", (ROOT / "content" / file).read_text(), re.M))


def faults():
    """What is missing or wrong in the files of heroes and words, a sentence each."""
    sounds = "sounds/banks/Battle.txt"
    known = {
        "The hero": {"role": read("roles.json")},
        "Portrait": {"wears": names("pictures/parts.txt", "part ")},
        "Sounds": {"weapon": names(sounds, "blow_"), "plays": names("sounds/instruments.txt", ""),
                   "walks": names(sounds, "step_")},
        "Skins": {"adds": names("pictures/parts.txt", "part "), "finery": names(sounds, "finery_"),
                  "walks": names(sounds, "step_")},
        "Skills": {"operation": ["ESOP_INST", "ESOP_DIR", "ESOP_POSITION", "ESOP_TARGET"],
                   "damageType": names("words/en.txt", "type.")},
        "What comes with a skill": {"moves": THINGS_MOVE},
        "What skills do": {"kind": names("words/en.txt", "does."), "to": ["foes", "self", "ally", "allies"]},
        "Passive skill": {"sign": names("pictures/signs.txt", "")}}
    found = [f"{path.relative_to(ROOT)}: {fault}" for path in sorted(files_of_heroes.FOLDER.glob("*.json"))
             for fault in files_of_heroes.faults(path, known)]
    found += [f"content/words/{language}.txt: \"{key}\" is missing."
              for language, words in WORDS.items() for key in WORDS["en"] if key not in words]
    return found or files_of_heroes.namesakes()


def source(path):
    """The file in content/ that a made file comes from: the one with the id that its name begins with."""
    for number in re.findall(r"\d{4,}", path.name):
        for file in sorted((ROOT / "content").rglob("*.json")):
            if re.search(rf'"(id|hero|vehicle)": ({number}|{number[:4]})\b', file.read_text()):
                return file.relative_to(ROOT)
    return "content/"


def differences():
    """The files that have to be written, and those to delete."""
    wanted = {ROOT / "assets" / name: text_ for name, text_ in files.items()}
    old = [path for folder in OWN for path in (ROOT / "assets/configs" / folder).glob("*.*")]
    old += [path for path in (ROOT / "assets/actors").rglob("*.prefab") if not bodies.is_artists(path)]
    return ({path: text_ for path, text_ in wanted.items() if not path.exists() or path.read_text() != text_},
            [path for path in old if path not in wanted])


def complain(paths):
    """Says what is wrong with files that aren't as content/ wants them."""
    for path in paths:
        name = path.relative_to(ROOT)
        if str(path.relative_to(ROOT / "assets")) in files:
            print(f"{name} is made from {source(path)}: change it there, and run tools/content.py")
        else:
            print(f"{name} isn't made from content/: tools/content.py would delete it")


def draw_and_play():
    """Makes the pictures and sounds that are missing or have changed."""
    pythons = [name for name in (sys.executable, "/usr/bin/python3")
               if not subprocess.run([name, "-c", "import numpy"], capture_output=True).returncode]
    for python, tool in (sys.executable, "pictures"), ((pythons or [sys.executable])[0], "sounds"):
        if subprocess.run([python, ROOT / f"tools/{tool}.py"]).returncode:
            return 1
    return 0


def main():
    if sys.argv[1:] not in ([], ["--check"]):
        print(__doc__)
        return 2
    if found := faults():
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
