"""Makes what all battles have in common: lasting states, notices, and the lists of what is loaded ahead."""
import json
import re

from actors import is_building
from fields import ROOT, enumeration
from skills import LIGHT, ROLES, WATER, effects
from tables import ASSETS, picture, record, table, text
from words import WORDS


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


def make_levels(rules):
    """Makes the table of the experience that each level needs."""
    first, more = rules["heroes"]["nextLevel"]
    steps = [0, 0] + [first + more * level for level in range(rules["heroes"]["maxLevel"] - 1)]
    table("HeroEXP/heroEXP", {"expData": steps, "levelExp": [sum(steps[:i + 1]) for i in range(len(steps))]})


def make_notices(rules, units):
    """Makes the notices that everybody gets at a fixed second of the battle. What a notice is about flashes on the
    minimap."""
    born = {unit["type"]: unit["appearsAtSecond"] for unit in reversed(units) if "appearsAtSecond" in unit}
    tide = rules["tide"]["minute"] * 60
    rows = [(born["EROLE_MONSTER"], "BeastsWake", "EROLE_MONSTER"),
            (born["EROLE_SMALL_BOSS"], "SmallBossWakes", "EROLE_SMALL_BOSS"),
            (born["EROLE_BOSS"], "BossWakes", "EROLE_BOSS"),
            (tide - rules["tide"]["warnMinutes"] * 60, "TideComes", "EROLE_HOME"),
            (tide, "TideIsHere", "EROLE_HOME")]
    record("BattleNoticeByTime/BattleNoticeByTime", {"minTime": rows[0][0], "maxTime": tide, "m_datas": [
        {"m_time": time, "m_text": f"BattleNotice.{name}", "m_iconGlintType": ROLES[who]} for time, name, who in rows]})


# ---- What a battle loads before it begins

def urgency(role):
    """Buildings are seen first, then soldiers, then wild creatures. Each side has one byte of the number."""
    return 0x0101 * (3 if is_building(role) else 2 if role == "EROLE_SOLIDER" else 1)


def units_of(scene, rules, units):
    """How many of each unit, and of each shot, a scene has at once."""
    known, wave = {unit["id"]: unit for unit in units}, [*rules["soldiers"]["wave"], rules["soldiers"]["barrow"]]
    rows = (ROOT / "assets" / scene["MaskPath"]).read_text().splitlines()
    ways = sum(row.startswith("way") for row in rows)
    there = "".join(row for row in rows if not row.startswith("way"))
    if scene["Scene"] == "BattleHeroPractice":
        there += "cab"   # the server adds one creature of each kind
    count = {id_: 4 * ways * wave.count(id_) for id_ in wave}   # both sides, and the wave before
    shoot = sum(number for id_, number in count.items() if known[id_]["rangeMm"] > 2600)
    count |= {unit["id"]: there.count(unit["letter"]) * unit.get("count", 1)
              for unit in units if "letter" in unit and unit["letter"] in there}
    posts = sum(number for id_, number in count.items() if known[id_]["type"].startswith("EROLE_TOWER"))
    return count, {WATER: shoot, LIGHT: posts}


def make_ahead(rules, units):
    """Lists the units that stand on the map or appear by themselves, and how many there are at once. Players bring the
    rest."""
    table("ActorResLink/100000", {   # in all scenes; heroes bring their skills, whose numbers have seven digits
        "Id": 100000, "CharactorDataPath": f"{ASSETS}configs/actor/actor_4001.asset",
        "lstSkillPath": [f"{ASSETS}configs/skill/skill_1000.asset"],
        "lstBehavior": [path for _, _, path in effects.trees if not re.search(r"skill_\d{7}\.", path)],
        "lstFxActorSkin": [id_ * 100 for id_ in effects.ids if len(str(id_)) != 7]})
    roles = {unit["id"]: unit["type"] for unit in units}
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
