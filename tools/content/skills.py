"""Makes the skills of heroes, and the talents: their tables and texts, and through effects.py what they look like."""
from functools import reduce

from effects import Effects
from fields import enumeration, read
from heroes import skill_id
from tables import files, picture, record, skill_picture, table, text, texts
from words import WORDS

# The caster's numbers that can add to the strength, with their signs in formulas.
FACTORS = {"attackPercent": "G", "magicPercent": "F", "ownLifePercent": "Mh"}
MOVES = ("dash", "blink", "leap")
PLACES = ("wall", "summon", "reveal")   # these need no target
FRAME_MS = 50   # VirtualTime::ONE_FRAME_TIME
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
ROLES = enumeration("protocol/messages/battle_kinds.ids", "EACTORROLETYPE")
CREATURES = ROLES["EROLE_SOLIDERS"] | ROLES["EROLE_BEAST"]
POSTS = ROLES["EROLE_TOWER"] | ROLES["EROLE_EYE"] | ROLES["EROLE_EYE_TRUE"]   # to which talents can travel
STATES = enumeration("lobby/actors/skill_define.ids", "ConditionType")
ABNORMAL, HELD = STATES["Condition_Abnormal"], STATES["Condition_Attack"]   # prevent skills; prevent blows
effects = Effects(files, table)
SHOTS = {"Shooter": 9001, "Magic": 9002, "Assist": 9002}   # what ranged heroes shoot, by their roles
WATER, LIGHT = 9003, 9004   # what soldiers and towers shoot


# ---- Texts

def short(number):
    return f"{number:g}"


def steps(first, step, levels):
    """The values of all levels, or a single one if they are equal."""
    return "/".join(short(first + step * i) for i in range(levels if step else 1))


def strength(effect, skill, words):
    """An effect's strength as a formula. In the formula of a skill's first effect with a strength, [N] and Xg stand for
    the damage and the factor in the level's row."""
    main = "slot" in skill and effect is main_effect(skill)
    text_ = "[N]" if main else steps(effect.get("base", 0), effect.get("perLevel", 0), skill["levels"])
    factors = [(sign, effect[key]) for key, sign in FACTORS.items() if key in effect]
    for i, (sign, percent) in enumerate(factors):
        text_ = words["plus"].format(text_, f"{sign}*{'Xg' if main and i == 0 else short(percent / 100)}")
    return text_


def main_effect(skill):
    return next((effect for effect in skill["effects"] if "base" in effect), None)


def reach(effect):
    """How far an effect moves somebody, or how far the lamp sees that it places."""
    if "unit" not in effect:
        return effect.get("mm", 0)
    return next(unit["sightMm"] for unit in read("units.json") if unit["id"] == effect["unit"])


NO_SKILL = {"effects": [], "levels": 1, "damageType": "None", "aim": ""}


def phrase(template, effect, words, skill=NO_SKILL, **more):
    """Fills the effect's values into the template."""
    to = effect.get("to")
    if to == "allies" and skill["aim"] == "ESOP_POSITION":
        to = "there"
    whom, blows = words.get(f"whom.{to}", ""), skill.get("blows", 1)
    return template.format(**{
        "n": strength(effect, skill, words), "whom": whom, "others": words.get(f"others.{to}", whom),
        "type": words["type." + ("Magic" if skill["damageType"] == "None" else skill["damageType"])],
        "blows": words["blows.one" if blows == 1 else "blows.more"].format(blows),
        "p": steps(effect.get("percent", 0), effect.get("perLevel", 0), skill["levels"]),
        "s": short(effect.get("ms", 0) / 1000), "m": short(reach(effect) / 1000),
        "cast": short(effect.get("castMs", 0) / 1000), "c": effect.get("count", 0), "step": effect.get("perLevel", 0),
        **more})


def limited(does, entry, words):
    """Adds to what an effect, an item or a skill of a rune does: only with little life, or only now and then."""
    if "belowLifePercent" in entry:
        does = words["below"].format(entry["belowLifePercent"], does)
    return words["every"].format(does, short(entry["cooldownMs"] / 1000)) if "cooldownMs" in entry else does


def sentence(skill, words):
    parts = [phrase(words[f"does.{effect['kind']}"], effect, words, skill) for effect in skill["effects"]]
    if "channelMs" in skill:
        parts.append(words["walking"])
    return words["sentence"].format(reduce(words["both"].format, parts))


# ---- Rows of the tables

def whole_skill(skill, hero):
    """A skill as the battle needs it: completed from the few numbers in content/."""
    levels = 3 if skill["slot"] == 4 else 5
    id_ = skill_id(hero, skill)
    cost, (first, last) = skill["cost"], skill["cooldownMs"]
    step = 20 if skill["slot"] == 4 else 5
    known = ("sizeMm", "angle", "delayMs", "channelMs", "charges", "chargeMs", "blows", "form")
    return {
        "id": id_, "slot": skill["slot"], "isSecond": skill.get("isSecond", 0), "aim": skill["aim"],
        "shape": skill.get("shape", "ESST_NONE"), "levels": levels, "rangeMm": skill.get("rangeMm", 0),
        "damageType": skill.get("damageType", "None"), "effects": skill["effects"],
        "cost": cost if isinstance(cost, list) else [cost + step * i for i in range(levels)],
        "cooldownMs": [first + (last - first) * i // (levels - 1) for i in range(levels)],
        "levelIds": [id_ + i for i in range(levels)],
        "needsHeroLevel": [6, 11, 16] if levels == 3 else [1, 3, 5, 7, 9],
        "castMs": 150 if skill["aim"] == "ESOP_INST" else 300,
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
    if skill["aim"] == "ESOP_TARGET":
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
        "oprationType": skill["aim"], "eskillType": "ActorSkill",
        "showRangeType": skill.get("shape", "ESST_NONE"), "damageType": skill.get("damageType", "None"),
        "damageEffect": badge, "mConditionMask": 0 if effects[0]["kind"] == "purify" else ABNORMAL}
    if any(effect["kind"] in MOVES for effect in effects):
        model |= {"shiftSkill": True, "directQuickCastType": "ESDT_FACE"}
    elif skill["aim"] == "ESOP_DIR":
        model["directQuickCastType"] = "ESDT_TARGET"
    return {"skill": model | more, "listLevel": level_rows}


def hero_skill_row(source, skill):
    name = text(f"Skill_{skill['id']}", source["name"])
    told = {}
    for language, words in WORDS.items():
        told[language] = sentence(skill, words)
        if skill["isSecond"]:   # stands below the text of the skill that it takes turns with
            told[language] = words["named"].format(texts[language].get(name, ""), told[language])
    text(f"{name}.Text", told)
    main = main_effect(skill) or {}
    factor = next((main[key] / 100 for key in FACTORS if key in main), 0)
    rows = []
    for i, id_ in enumerate(skill["levelIds"]):
        damage = main.get("base", 0) + main.get("perLevel", 0) * i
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
    more = {"mSection": skill["isSecond"], "skillEnableUpgradeLevel": skill["needsHeroLevel"]}
    if skill.get("form") == "enhanced":
        needed = read("rules.json")["heroes"]["enhanceLevel"]
        more |= {"m_learnWay": "Learn_Enhance", "skillEnableUpgradeLevel": [needed] * skill["levels"]}
    if source.get("aimsOnMinimap"):
        more["m_MinimapShowIDE"] = True
    return skill_row(skill, f"SK_SKILL_{skill['slot']}", rows, **more)


def attack_row(role, reach, frames):
    return {
        "skill": {"id": role * 1000 + 1, "type": "SK_ATTACK", "name": "Skill_Attack",
                  "iconPath": picture("skills/attack"), "description": "Skill_Attack.Text", "maxLevel": 1,
                  "enemyMask": ROLES["EROLE_CAN_USE_ATTACK"], "oprationType": "ESOP_TARGET", "eskillType": "ActorSkill",
                  "damageType": "Physic", "damageEffect": "Physic", "mConditionMask": HELD, "isCoolDownEffect": False},
        "listLevel": [{"id": role * 1000 + 1, "level": 1, "cdTime": frames * (FRAME_MS / 1000),
                       "description": "Skill_Attack.Text", "rangeLength": reach / 1000,
                       "cpTime": frames * FRAME_MS // 4, "cbsTime": frames * FRAME_MS // 4}]}


def passive_sentence(passive, words):
    parts = [limited(phrase(words[f"passive.{effect['kind']}"], effect, words), effect, words)
             for effect in passive["effects"]]
    return words["sentence"].format(reduce(words["both"].format, parts))


def passive_row(hero):
    id_, passive = hero["id"] * 1000 + 51, hero["passive"]
    text(f"Skill_{id_}", passive["name"])
    text(f"Skill_{id_}.Text", {language: passive_sentence(passive, words) for language, words in WORDS.items()})
    return {
        "skill": {"id": id_, "type": "SK_TALENT", "name": f"Skill_{id_}", "iconPath": skill_picture(id_),
                  "description": f"Skill_{id_}.Text", "maxLevel": 1, "eskillType": "ActorSkill", "mPassive": True},
        "listLevel": [{"id": id_, "level": 1, "description": f"Skill_{id_}.Text"}]}


def shot_of(role, values):
    return SHOTS.get(role) if values["rangeMm"] > 2600 else None


def skills_of(role, rows):
    table(f"skill/skill_{role}", {"roleID": role, "listSkillData": rows})


def lobby_skill(skill):
    """What the lobby shows of a skill: its strength, cooldown and cost at each level."""
    grows = []
    for effect in skill["effects"]:
        if effect.get("perLevel") and len(grows) < 3:
            first = effect.get("base", effect.get("percent", 0))
            grows.append({"title": text(f"SkillKind.{kind_of([effect])}"),
                          "Values": [str(first + effect["perLevel"] * i) for i in range(skill["levels"])]})
    if len(set(skill["cooldownMs"])) > 1:
        grows.append({"title": "SkillGrow.Cooldown", "Values": [short(ms / 1000) for ms in skill["cooldownMs"]]})
    if len(set(skill["cost"])) > 1:
        grows.append({"title": "SkillGrow.Cost", "Values": [str(cost) for cost in skill["cost"]]})
    return lobby_row(skill["id"], grows)


def lobby_row(id_, grows=()):
    icon = skill_picture(id_)
    return {"Id": id_, "name": f"Skill_{id_}", "IcoPath": icon, "PicPath": icon, "GrowPropertys": list(grows)}


# ---- Talents

def without(row, *fields):
    return {field: value for field, value in row.items() if field not in fields}


def make_common_skills(battle, lobby):
    """Makes the talents, of which each player chooses one, and the skills that everybody has. Returns their rows."""
    rows = []
    for skill in read("common_skills.json"):
        id_ = skill["id"]
        text(f"Skill_{id_}", skill["name"])
        text(f"Skill_{id_}.Text", {language: phrase(words[f"talent.{id_}"], skill | skill["effects"][0], words)
                                   for language, words in WORDS.items()})
        battle["talents"].append(without(skill, "name", "button", "shape", "sizeMm", "color"))
        level = {"id": id_, "level": 1, "cdTime": skill["cooldownMs"] / 1000,
                 "rangeLength": skill.get("rangeMm", 0) / 1000, "rangeAngle": skill.get("sizeMm", 0) / 1000,
                 "cpTime": skill.get("castMs", 150),
                 "castTime": skill.get("castMs", 0), "cbsTime": 200, "recommendLevel": skill.get("unlockLevel", 0)}
        rows.append(skill_row(skill, skill.get("button", "SK_SUMMOR_1"), [level], isCoolDownEffect=False))
        lobby.append(lobby_row(id_))
        if skill.get("castMs", 0) > 1000:
            effects.long_cast(id_, skill["name"]["en"])
        else:
            effects.common_skill(skill, skill["name"]["en"])
    for id_, type_ in ((100100, "SK_KILLBOSS"), (100101, "SK_LASTHIT"), (100102, "SK_HITTOWER")):
        row = attack_row(0, 0, 0)   # these only find a target for the blow
        told = {"id": id_, "description": f"Skill_{id_}.Text"}
        row["skill"] |= told | {"type": type_, "name": f"Skill_{id_}", "iconPath": skill_picture(id_)}
        row["listLevel"][0] |= told
        rows.append(row)
    table("lobbyskill/lobbyskills", lobby, "m_skill")
    make_talent_choice([skill for skill in battle["talents"] if "unlockLevel" in skill])
    return rows


def make_talent_choice(skills):
    """Makes the lists of talents for each kind of room, and of what each player level brings."""
    talents = [skill["id"] for skill in skills]
    short_way = {4, 5, 10, 11}   # rooms with one lane, which leave out the ferry
    table("Common/TalentSkills",
          [{"type": i, "ids": [id_ for id_ in talents if i not in short_way or id_ != 701100]} for i in range(17)])
    opened = {skill["unlockLevel"]: skill["id"] for skill in skills}
    for level in range(1, 31):
        brings = {"id": level, "runeSlotId": level}   # a rune slot, and some levels a talent
        if id_ := opened.get(level):
            brings |= {"talent": 1, "talentImage": skill_picture(id_), "talentName": f"Skill_{id_}",
                       "talentDes": f"Skill_{id_}.Text"}
        record(f"Item/SummonUpgrade/item_{level}", {"staticData": brings})
