"""Makes the tables of everybody on the map, heroes and units, and what the lobby shows of heroes."""
import heroes as files
from fields import read
from skills import (LIGHT, WATER, attack_row, effects, hero_skill_row, lobby_row, lobby_skill, passive_row, shot_of,
                    skills_of, whole_skill, without)
from tables import ASSETS, picture, record, table, text

MOTION = {"EROLE_HERO": 1, "EROLE_SOLIDER": 4, "EROLE_RIDER": 5, "EROLE_VEHICLE": 6, "EROLE_WOOD_HERO": 1}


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
            **({"lstBehavior": [f"{ASSETS}configs/SkillBehaviour/skill_{one}.asset" for one in shows]} if shows else {}),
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


def make_units(battle):
    for unit in read("units.json"):
        id_, role = unit["id"], unit["type"]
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


# ---- Heroes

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
        "lanes": hero["lanes"], "duelStrengthPercent": hero.get("duelStrengthPercent", 100),
        "oneLaneStrengthPercent": hero.get("oneLaneStrengthPercent", 100), "skills": skills,
        **({"passive": hero["passive"]["effects"]} if "passive" in hero else {})})

    light = hero.get("light", hero["colors"][1])
    art = {"colors": hero["colors"], "light": light, "pieces": hero.get("pieces", ["star", light])}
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
    places = 32   # on the ball that catches mates; with fewer skins, some are there twice
    ball = [{"name": skin["name"], "path": skin["headSquareIconPath"]} for skin in skins]
    table("NpCatchBall/NpCatchBall", (ball * places)[:max(places, len(ball))])


def make_store(heroes):
    """Makes what the small server knows of the heroes and skins that players can get."""
    rows = []
    for hero in heroes:
        rows.append({"id": hero["id"], **{key: hero[key] for key in ("access", "isNew") if key in hero},
                     **hero.get("shop", {})})
        rows += [{"id": skin["id"], **skin["shop"]} for skin in hero["skins"] if "shop" in skin]
    table("Item/Hero/store", rows)


def make_minimap_heads(heroes):
    heads = {0: picture("person")}
    for hero in heroes:
        for id_ in (hero["id"], *other_forms(hero)):
            heads[id_] = picture(f"heroes/{hero['id']}00_head")
    for unit in read("units.json"):
        if unit["type"].endswith(("PET", "WOOD_HERO")):
            heads[unit["id"]] = picture(unit.get("picture", f"units/{unit['id']}"))
    for id_, head in heads.items():
        table(f"minimapHead/minimap_{id_}", {"m_iRoleID": id_, "m_headIconPath": head})
    table("minimapHead/minimapIdManifest", {"ids": list(heads)})


def make_exhibition(heroes):
    """Makes the 3D view of each skin: the hero greets, and does something else when touched."""
    def skill(key, number):
        return {"m_Key": key, "m_animaTrigger": f"SK_SKILL_{number}_0_0_SK_CP", "m_animaState": f"skill{number}",
                "m_interruptable": key != "start"}
    stage = "Assets/EditorResources/exhibition/"
    lights = [{"m_Rotation": "15,160,0", "m_Intensity": 0.85, "m_Color": "#fff4e0"},
              {"m_Rotation": "20,220,0", "m_Intensity": 0.35, "m_Color": "#ffe4d4"}]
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


def make_heroes(roles, battle):
    heroes = files.heroes()
    lobby = [skill for hero in heroes for skill in make_hero(hero, roles[hero["role"]], battle)]
    make_lobby_heroes(heroes)
    make_lobby_skins(heroes)
    make_store(heroes)
    make_minimap_heads(heroes)
    make_exhibition(heroes)
    return heroes, lobby
