#!/usr/bin/env python3
"""Finds things that code, tables, layouts or the small server refer to, but that don't exist: jumps, screens, texts,
pictures, effects, sounds, rules, items, answers and headers, a line each. Also lists the screens that players can't
reach.

app/trees_test.cpp does the same for behavior trees.
"""
import collections
import glob
import json
import pathlib
import re
import subprocess
import sys

import schema

# ---- What may be missing, and why

# Screens that players can't reach.
NOT_REACHED = {
    "GamePadGUI": "from the developers' console",
    # replaced by others
    "BattleEndComplainPanel": "UserReportPanel",
    "BattleHeroBlured": "the results' own backdrop",
    "HeroDetailPanel": "BattleInfosPanel",
    "LobbyChangHeadBoxPanel": "LobbyCustomPanel",
    "LobbyChangHeadPanel": "LobbyCustomPanel",
    "LobbyChangePlayerLookPanel": "LobbyCustomPanel",
    "LobbyContactFriendPanel": "LobbyMainFriendPanel",
    "LobbyFriendRequestPanel": "LobbyFriendRequestsListPanel",
    "LobbyMorePatterns_New": "LobbyMorePatterns",
    "LobbyNpPictureWallPanel": "the photos on the profile's first page",
    "LobbyPropStatusPane": "its variants for rooms",
    "LobbyPropStatusPanel_Model": "its variants for rooms",
    "LobbyTaskRedPointPanel": "the red points of LobbyTaskPanel",
    "MessageLookPlayerInfoPanel": "the players' cards",
    **dict.fromkeys(("WindowHintPanel_1", "WindowHintPanel_2", "WindowHintPanel_3"), "WindowHintPanel"),
    # for developers and testers: commands and records open them
    "BattleServerWatchPlayPanel": "",
    "DebugPanel": "",
    # named in the notices of lessons
    **dict.fromkeys((
        "NoviceAttackGestureDescPanel", "NoviceBattleJoyStickDescPanel", "NoviceBattleOperateDescPanel",
        "NoviceRewardHeroPanel", "NoviceRewardHonour", "NoviceRewardPetPanel", "NoviceRewardPlateBoxPanel",
        "NoviceSkillGestureDescPanel", "NoviceSkillJoyStickCancelPanel", "NoviceViewSkillDescPanel"), ""),
}
# Features that this edition doesn't have.
SWITCHED_OFF = {
    "SupportPM", "SupportPlayLocalBattleServerWatch", "SupportWatchWriteToFile",   # for developers
    "SupportRecord",   # for players whom the update check has chosen
    "SupportDataCollect", "SupportLogCollect", "SupportStatistics",   # nobody collects anything
    # the game takes no money
    "SupportRecharge", "SupportFirstRecharge", "SupporRechargeHelpPermission", "IsShowVideoBtn",
    "SupportLivePush", "SupportH5", "SupportSwitchAccount", "SupportCallCenter", "PushSet",   # services of a publisher
}
# Requests that the small server doesn't answer.
UNANSWERED = {
    "RewardMonthlyCard", "RewardCostReward", "GetFundReward",   # of events that it doesn't hold
    "ItemSellRune",   # runes have no price there
    "LadderLocalBsInfo",   # for battles on the player's own device
}
# Events that only inform the sound engine, and make no sound.
SILENT = {"Rank_Low", "Rank_Middle", "Rank_High"}   # how good the device is
# What heroes say, {0} being the speaker: this idling is already covered by Leisure_{0}.
UNSAID = "leisurefx"
# Files that an edition may have; without them their feature isn't visible.
MAY_LACK = {
    "Assets/EditorResources/configs/AlphaAtlas/Manifest.asset",   # phones that can't draw other textures
    "Assets/EditorResources/configs/Item/Community/CommunityData.asset",   # the publisher's pages
    "Assets/EditorResources/configs/Item/Questionnaire/questionnaires.asset",
    "Assets/EditorResources/configs/Map/PrefabProfiler.asset",   # loading times, for measurements
    "Assets/RawResources/3DModel/Material/IcedMat.mat",   # for a task that no skill uses
}

# ---- What exists

FOLDERS = ("core", "lobby", "battle", "platform", "app", "net", "devserver")
LITERAL = re.compile(r'"((?:[^"\\\n]|\\.)*)"')


def read(path):
    return pathlib.Path(path).read_text(encoding="utf-8-sig")


def sources():
    """The program's files without comments. Line numbers stay the same."""
    for folder in FOLDERS:
        for path in sorted(pathlib.Path(folder).rglob("*")):
            if path.suffix not in (".cpp", ".h") or re.search(r"(_test|_bench|_fuzz|_stage|_road)\.|/test_", str(path)):
                continue
            text = re.sub(r"(?m)^\s*(//|#include).*|\s//\s.*$", "", read(path))
            yield str(path), text


def tables():
    """(place, key, value) of every single value in the tables."""
    def walk(value, key):
        if isinstance(value, dict):
            for name, inner in value.items():
                yield from walk(inner, name)
        elif isinstance(value, list):
            for inner in value:
                yield from walk(inner, key)
        else:
            yield key, value
    for path in sorted(glob.glob("assets/configs/**/*.json", recursive=True)):
        for key, value in walk(json.loads(read(path)), ""):
            yield path, key, value


def marks():
    """(place, control or task, key, value) of all key=value in layouts and trees."""
    for path in sorted(glob.glob("assets/**/*.layout", recursive=True) + glob.glob("assets/**/*.tree", recursive=True)):
        for number, line in enumerate(read(path).split("\n"), 1):
            line = re.sub(r"(^|\s)# .*", "", line)
            what = line.replace("+", "").split(None, 1)
            for key, quoted, plain in re.findall(r'([\w.]+)=(?:"([^"]*)"|(\S*))', line):
                yield f"{path}:{number}", what[0], key, quoted or plain


if sys.argv[1:]:
    sys.exit(__doc__)
CODE = list(sources())
TABLES = list(tables())
MARKS = list(marks())
faults = []


def fault(place, what):
    faults.append(f"{place}: {what}")


def at(path, text, offset):
    return f"{path}:{text.count(chr(10), 0, offset) + 1}"


def first_argument(text, start):
    """The end of the argument that begins there."""
    depth, i = 0, start
    while i < len(text):
        quoted = LITERAL.match(text, i)
        if quoted:
            i = quoted.end()
            continue
        if text[i] in "([{":
            depth += 1
        elif text[i] in ")]}" and depth == 0 or text[i] == "," and depth == 0:
            return i
        elif text[i] in ")]}":
            depth -= 1
        i += 1
    return i


def pattern(name):
    """A pattern for what a composed name, "Hero_{0}", can become."""
    return re.compile(re.sub(r"\\\{\d[^}]*\\\}", ".+", re.escape(name)))


# ---- Texts

def texts():
    keys = collections.defaultdict(dict)
    for path in sorted(glob.glob("assets/texts/*/*.txt")):
        for number, line in enumerate(read(path).split("\n"), 1):
            if line and line[0] not in "# \t":
                known, key = keys[path.split("/")[2]], line.split()[0]
                if key in known:
                    fault(f"{path}:{number}", f"{key} is also in {known[key]}")
                known[key] = f"{path}:{number}"
    everything = set().union(*keys.values())
    for language, known in keys.items():
        for key in sorted(everything - set(known)):
            fault(next(k[key] for k in keys.values() if key in k), f"{key} isn't in {language}")

    def known(key):
        return key in everything or "UI." + key in everything

    # In code: what is passed to functions that show texts, and what begins like other keys.
    shows = re.compile(r"\b(LocalText|LocalTextOr|Hint|Alert|Confirm)\(")
    begins = {re.match(r"[A-Za-z]+\.", key)[0] for key in everything if re.match(r"[A-Za-z]+\.", key)}
    for path, text in CODE:
        asked = {}
        for call in shows.finditer(text):
            start, end = call.end(), first_argument(text, call.end())
            if text.startswith("Format(", start):   # the rest is inserted into it
                start += len("Format(")
                end = first_argument(text, start)
            for found in LITERAL.finditer(text, start, end):
                if not re.search(r"\+\s*$", text[start:found.start()]):   # not the end of a composed key
                    asked[found.start()] = found[1]
                    if call[1] == "LocalText" and found[1] not in everything and "UI." + found[1] in everything:
                        fault(at(path, text, found.start()), f"no text {found[1]}: UI.{found[1]} is only for layouts")
        for found in LITERAL.finditer(text):
            start = re.match(r"[A-Za-z]+\.(?!RoomMgr|RoomInfo)", found[1])   # not the names of classes
            if start and start[0] in begins:
                asked[found.start()] = found[1]
        for offset, key in asked.items():
            if not re.fullmatch(r"[\w.{}]+", key) or known(key) or "{" not in key and not re.search(r"[A-Z]", key):
                continue
            composed = pattern(key) if "{" in key else re.compile(re.escape(key) + ".+")
            found = [k for k in everything if composed.fullmatch(k) or composed.fullmatch(k.removeprefix("UI."))]
            if not found:
                fault(at(path, text, offset), f"no text {key}")
            # If keys are numbered one by one, none may be missing. Heroes have longer numbers, and may have gone.
            counted = {int(number[0]) for k in found if (number := re.search(r"(?<!\d)\d{1,3}$", k))}
            if len(counted) > 2 and max(counted) - min(counted) < 2 * len(counted):
                for number in sorted(set(range(min(counted), max(counted))) - counted):
                    fault(at(path, text, offset), f"no text {key} for {number}")
    for place, key, value in TABLES:
        if isinstance(value, str) and re.fullmatch(r"[A-Z][a-zA-Z]+\.[\w.]*\w", value) and not known(value):
            fault(place, f"no text {value}")
    for place, control, key, value in MARKS:
        named = key == "key" and re.search("Radio|Tab|Toggle|Option|Hotkey|Variety", control)   # not a text
        if ".layout:" in place and re.search(r"(^|\.)key$", key) and not named and "UI." + value not in everything:
            fault(place, f"no text {value}")
    modes, requests = (read(f"lobby/rooms/{file}.cpp") for file in ("modes", "room_request_ids"))
    for key in re.findall(r'\.(?:name|teaming|matching|invitation|share) = "([^"]+)"', modes):
        if key not in everything:
            fault("lobby/rooms/modes.cpp", f"no text {key}")
    for type_ in re.findall(r"\{(\w+), LadderConfirmEnter,", requests):
        if "RoomType_" + type_ not in everything:
            fault("lobby/rooms/modes.cpp", f"no text RoomType_{type_}, the mode's name where players accept a match")


# ---- Jumps, rules, items and effects: numbers

def rows(folder, key):
    return {value for place, name, value in TABLES if place.startswith("assets/configs/" + folder) and name == key}


def numbers(text, name):
    """The value of a constant of the file, or the number that stands there itself."""
    if name.isdigit():
        return [int(name)]
    return [int(n) for n in re.findall(rf"\b{name.split('::')[-1]} = (\d+)", text)]


def jumps():
    known = rows("UISkip/uiskip.json", "SkipId")
    for place, key, value in TABLES:
        if place.endswith("uiskip.json"):
            if key == "Behavior" and not pathlib.Path(f"assets/configs/UISkip/SkipBehaviour/{value}.tree").exists():
                fault(place, f"no tree {value} for a jump")
        elif (key in ("skipId", "skip", "uiSkip", "goToType") or key == "function" and "Task" in place
              or key == "useType" and value > 1000 and value != 2500) and value and value not in known:   # 2500: a horn
            fault(place, f"no jump {value}")
    headers = "".join(text for path, text in CODE if path.endswith(".h"))
    for path, text in CODE:
        for found in re.finditer(r"UISkip\(([\w:]+)\)|\.SkipId = (\d+)|firstRuneSkipId = (\d+);", text):
            name = next(filter(None, found.groups()))
            for number in numbers(text, name) or numbers(headers, name):
                # Runes have one screen for each kind.
                for jump in range(number, number + 4) if found[3] else [number]:
                    if jump and jump not in known:
                        fault(at(path, text, found.start()), f"no jump {jump}")


def rules():
    enum = re.search(r"enum class ERuleType : int \{(.*?)\}", read("lobby/windows/rule_data.h"), re.S)[1]
    number, types = -1, {}
    for name, value in re.findall(r"(\w+)(?: = (\d+))?,?", enum):
        number = int(value) if value else number + 1
        types[name] = number
    for path, text in CODE:
        for found in re.finditer(r'ERuleType::(\w+)|"RuleIndex", (\d+)', text):
            rule = int(found[2]) if found[2] else types.get(found[1], 0)
            if rule and not pathlib.Path(f"assets/configs/Item/Rule/RuleItem_{rule}.json").exists():
                fault(at(path, text, found.start()), f"no rule {rule} {found[1] or ''}")


def items():
    """Numbers of six digits are items, skins, runes or other things that can be owned."""
    known = set()
    for place, key, value in TABLES:
        if re.search("/Item/|/RichBoss/", place) and key in ("id", "Id", "ID", "rewardType"):
            known.add(value)
    asked = [(place, value) for place, key, value in TABLES
             if isinstance(value, int) and re.search("(?i)prop|reward|item|cost|goods", key)
             and key != "rewardType"]
    named = "protocol/messages/named_goods.ids"
    for path, text in [*CODE, (named, read(named))]:
        if path.startswith("devserver/") or path == named:
            asked += [(at(path, text, found.start()), int(found[0]))
                      for found in re.finditer(r"(?<![\w.])[16]\d{5}(?!\w| \+)", text)]
    for place, number in asked:
        if 100000 <= number < 200000 or 600000 <= number < 700000:
            if number not in known and number % 10000:   # multiples of 10000 only mark where a kind begins
                fault(place, f"no item {number}")


def effects():
    known, actions = rows("UIEffect/", "Id"), rows("UAItems/", "ID")
    for place, control, key, value in MARKS:
        if key == "fxId" and int(value) not in known:
            fault(place, f"no effect {value}")
        if control == "UAComponent" and key == "id" and not {int(n) for n in value.split(",")} <= actions:
            fault(place, f"no action {value}")
        if control == "PlayEffect" and key == "id" and \
                not pathlib.Path(f"assets/configs/Effect/Effect/effect_{value}.json").exists():
            fault(place, f"no effect {value}")
    for place, key, value in TABLES:
        if re.search("(?i)effect(id)?$", key) and isinstance(value, int) and 1000 <= value < 9999 \
                and value not in known:
            fault(place, f"no effect {value}")
    for path, text in CODE:
        for found in re.finditer(r"(?i)\b(first)?effect(?!Id_)\w* = (\d{4})\b|effect\w*->Play\((\d{4})", text):
            number = int(found[2] or found[3])
            if number + bool(found[1]) not in known:
                fault(at(path, text, found.start()), f"no effect {number}")


# ---- Pictures, and everything else below assets/

def files():
    known = set()
    for path in pathlib.Path("assets").rglob("*"):
        known.add(re.sub(r"\.\w+$", "", str(path.relative_to("assets")).lower()))

    def there(original):
        path = original
        path = re.sub(r"\.\w+$", "", re.sub("^Assets/(Editor)?Resources/", "", path).lower())
        return (path in known or original in MAY_LACK
                or "{" in path and any(pattern(path).fullmatch(file) for file in known))
    for place, key, value in TABLES:
        if isinstance(value, str) and re.match("Assets/|ui/", value) and not there(value):
            fault(place, f"no file {value}")
    for place, control, key, value in MARKS:
        if key.endswith("sprite") or key in ("texture", "sprites", "assets"):
            for path in value.split(","):
                if "/" in path and not there(path):
                    fault(place, f"no picture {path}")
    everything = "".join(text for path, text in CODE if not path.endswith("assets_define.h"))
    for path, text in CODE:
        for found in re.finditer(r'(?:(\w+)\s*=\s*)?"((?:Assets|ui)/[^"]*\w\.\w+)"', text):
            # That list is also for plug-ins, and may name files that the game lacks.
            asked = (not path.endswith("assets_define.h")
                     or re.search(rf"(Image|Prefab|Material)::{found[1]}\b", everything))
            if asked and not there(found[2]):
                fault(at(path, text, found.start()), f"no file {found[2]}")


# ---- Sounds

def sounds():
    known = {line.split()[0] for bank in glob.glob("assets/Audio/*.bank") for line in read(bank).split("\n")
             if line and line[0] not in "#*"}

    def ask(place, event):
        heard = event in SILENT or event in known or any(
            name.endswith("*") and event.startswith(name[:-1]) for name in known)
        if not heard and not ("{" in event or event.endswith("_")) or not heard and not any(
                (pattern(event) if "{" in event else re.compile(event + ".+")).fullmatch(name) for name in known):
            fault(place, f"no sound {event}")
    for path, text in CODE:
        for call in re.finditer(r"\b\w*(SoundEvent|PostUIEvent|PostEvent|PlayAudio)\(", text):
            start = call.end()
            if text.startswith("Format(", start):
                start += len("Format(")
            for found in LITERAL.finditer(text, start, first_argument(text, start)):
                ask(at(path, text, found.start()), found[1])
        for found in LITERAL.finditer(text):
            if re.fullmatch(r"ui_[\w{}]+", found[1]):
                ask(at(path, text, found.start()), found[1])
    speakers = {value for place, key, value in TABLES if key == "soundKey"}
    for path, text in CODE:
        for found in re.finditer(r'\b(?:Say|Effect|Name)\("(\w*\{0\}\w*)"', text if "/effects/" in path else ""):
            if UNSAID not in found[1]:
                for speaker in sorted(speakers):
                    ask(at(path, text, found.start()), found[1].replace("{0}", speaker))
    for place, key, value in TABLES:
        if value and re.search("SoundEvent|selectEvent|_voice", key):
            ask(place, value)
    for place, control, key, value in MARKS:
        plays = key == "eventName" and control != "ImageShowCDHelper"
        if value and (plays or key == "sound" or key.endswith("SoundEvent")):
            ask(place, value)


# ---- Requests

def requests():
    rows = schema.all_rows({file: read(file) for file in glob.glob("protocol/messages/*.msg")})
    sent = [(row.name, row.sent, row.received) for row in rows
            if row.channel == "LobbyMessages" and row.sent and row.received]
    # Rooms and ranks share their classes, and the server answers them by families.
    alone = {name: (one, answer) for one, name, answer in sent if [other for _, other, _ in sent].count(name) == 1}
    server = "".join(text for path, text in CODE if path.startswith("devserver/"))
    for path, text in CODE:
        if path.startswith(("lobby/", "battle/")):
            for found in re.finditer(r"\b(\w+Request)(?: request;|\(\)|::)", text):
                one, answer = alone.get(found[1], (None, None))
                if one and one not in UNANSWERED and not re.search(rf"\b({one}|{found[1]}|{answer})\b", server):
                    fault(at(path, text, found.start()), f"no answer to {one}")


# ---- Screens

def switches():
    named = re.findall(r'name="(\w+)"', read("assets/XML/DefineConfig.xml"))
    for name in re.findall(r"SWITCH\((\w+)\),", read("core/settings/define_config_mgr.cpp")):
        if name not in named and name not in SWITCHED_OFF:
            fault("assets/XML/DefineConfig.xml", f"{name} is off: give a reason in SWITCHED_OFF")


def screens():
    panels = {row["name"]: row for row in json.loads(read("assets/configs/UI/uiuniverses.json"))["lstPanels"]}
    byClass, byLayout = collections.defaultdict(set), collections.defaultdict(set)
    for name, row in panels.items():
        byClass[row.get("logic", name)].add(name)
        byLayout[row.get("uiName", name)].add(name)

    # The files that make up a screen: players get from it to whatever these name.
    owned = collections.defaultdict(set)
    for path, text in CODE:
        for found in re.finditer(r"(?m)^\s*(?:class|struct) (\w+)[^;{(]*\{", text):
            owned[path.rsplit(".", 1)[0]] |= byClass.get(found[1], set())
        for found in re.finditer(r"(?m)^[\w:<>&* ]*?\b(\w+)::(?:On\w+|Show)\(|using This = (?:\w+::)?(\w+);", text):
            owned[path] |= byClass.get(found[1] or found[2], set())
    for layout, names in byLayout.items():
        owned[f"assets/layouts/{layout}.layout"] = names

    named = []   # (file, screen)
    asks = re.compile(r"(Hide\w*|Close\w*|Is\w*|Has\w*|Find\w*|Destroy|Get\w*|== )\(?$")
    shows = re.compile(r"\b(Show|ShowPanel|Open|BattleUIPanel)\($|panelName = $")
    surely = re.compile(r"(UI\(\)\.Show|UIHelper::ShowPanel|ShowSub|[^.]\bOpen)\($")
    # Tables name screens, too. Parts of screens may be called like them.
    called = re.compile(r"(Lobby|Battle|Window|Message)[A-Z]\w*")
    controls = {name for path in glob.glob("assets/layouts/*.layout") for name in re.findall(r"\w+", read(path))}
    for path, text in CODE:
        for found in LITERAL.finditer(text):
            before = text[max(0, found.start() - 30):found.start()]
            if found[1] in panels and not asks.search(before):
                # A call that opens a screen counts even in the screen's own file. The guide's panels don't count:
                # guides open them by name.
                if path != "lobby/guide/novice_panels.cpp":
                    named.append(("" if shows.search(before) else path, found[1]))
            elif found[1].endswith("_") or "{0}" in found[1]:
                composed = pattern(found[1] if "{" in found[1] else found[1] + "{0}")
                named += [(path, name) for name in panels if len(found[1]) > 8 and composed.fullmatch(name)]
            elif found[1] not in panels and found[1].endswith("Panel") and (
                    surely.search(before) or called.fullmatch(found[1]) and found[1] not in controls):
                fault(at(path, text, found.start()), f"no screen {found[1]}")
    for place, control, key, value in MARKS:
        if control == "SetPanel" and key == "file" and value not in panels:
            fault(place, f"no screen {value}")
        named += [(place.split(":")[0], name) for name in re.findall(r"\w+", value) if name in panels]
    named += [(place, value) for place, key, value in TABLES
              if value in panels and not place.endswith("uiuniverses.json")]

    # A page of another screen has no frame and no way back.
    pages = {value for place, control, key, value in MARKS if key == "value" and value in panels}
    for place, control, key, value in MARKS:
        if control == "SetPanel" and key == "file" and value in pages:
            fault(place, f"{value} is a page of another screen")

    reached, more = set(), True
    while more:
        more = {name for path, name in named if name not in reached
                and all(not names or names & reached for names in (owned[path], owned[path.rsplit(".", 1)[0]]))}
        reached |= more
    for name in sorted(panels.keys() - reached - NOT_REACHED.keys()):
        fault("assets/configs/UI/uiuniverses.json", f"nothing opens {name}")
    for name in sorted(NOT_REACHED.keys() & reached):
        fault(__file__, f"{name} can be reached now: remove it from NOT_REACHED")


# ---- From a screen to its code

def headers():
    """The first lines of a screen's layout name the header of its class."""
    homes = {}
    for path, text in CODE:
        if path.endswith(".h"):
            homes.update((name, path) for name in re.findall(r"(?m)^\s*(?:class|struct) (\w+)[^;{(]*\{", text))
    for row in json.loads(read("assets/configs/UI/uiuniverses.json"))["lstPanels"]:
        layout = pathlib.Path(f"assets/layouts/{row.get('uiName', row['name'])}.layout")
        header = homes.get(row.get("logic", row["name"]), "")
        if layout.exists() and header not in re.match(r"(#.*\n)*", read(layout))[0]:
            fault(f"{layout}:1", f"the first lines don't name {header}")
    for path in glob.glob("assets/**/*.layout", recursive=True):
        for header in re.findall(r"(?:\w+/)+\w+\.h\b", "\n".join(re.findall(r"(?m)^#.*", read(path)))):
            if not pathlib.Path(header).exists():
                fault(path, f"no header {header}")


def words():
    """tools/where finds the code behind them."""
    for said, file in ("Best players", "lobby/main/main_menus.cpp"), ("100%", "battle/scene/loading_panel.cpp"):
        if file not in subprocess.run(["tools/where", said], capture_output=True, text=True).stdout:
            fault("tools/where", f'doesn\'t find "{said}" in {file}')


for check in (texts, jumps, rules, items, effects, files, sounds, requests, switches, screens, headers, words):
    check()
print("\n".join(sorted(set(faults))))
sys.exit(bool(faults))
