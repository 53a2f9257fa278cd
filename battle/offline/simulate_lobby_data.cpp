/*
 * Keeps the data from which the local lobby builds rooms and picks battle server nodes. Training
 * maps are read from JSON files on load, one per training item, while match maps are added and
 * removed at run time in the same list. Node groups hold the latest load report of each battle
 * server session. Lookups return pointers into these lists, which any later change to the list can
 * invalidate.
 */
#include "battle/offline/simulate_lobby_data.h"
#include "base/fields_json.h"
#include "base/game_logging.h"
#include "core/assets/resources_mgr.h"
#include "engine/text/localization.h"
#include "lobby/training/training_item_data.h"

// ReadJson relies on these lists to fill a map. Nested types come before the types that contain
// them, and a new member that the room files should set must be added here.
FIELDS(RuneInfo, FIELD(attack), FIELD(armorThroughIns), FIELD(attackSpeed), FIELD(vampire), FIELD(attackCri),
       FIELD(health), FIELD(restoreHealth), FIELD(defence), FIELD(magicDefence), FIELD(speedModulus),
       FIELD(restoreMana), FIELD(magicArmorThroughInc), FIELD(magicAttack), FIELD(decCdModulus), FIELD(mana))
FIELDS(RoomerInfo::PetInfo, FIELD(typeId), FIELD(level), FIELD(name), FIELD(speed))
FIELDS(RoomerInfo, FIELD(uid), FIELD(name), FIELD(camp), FIELD(playerType), FIELD(level), FIELD(lookFace),
       FIELD(headFrame), FIELD(isMaster), FIELD(vipLev), FIELD(heroId), FIELD(skinId), FIELD(runePageId),
       FIELD(geniusSkillId), FIELD(confirmed), FIELD(confirmEnter), FIELD(invitePermission), FIELD(rollTimes),
       FIELD(ladderLevel), FIELD(swapPosState), FIELD(spRoomerId), FIELD(runePageName), FIELD(flag),
       FIELD(mandateAI), FIELD(roomerType), FIELD(mastary), FIELD(score), FIELD(passiveSkillType),
       FIELD(token), FIELD(runeInfo), FIELD(petInfo), FIELD(auth), FIELD(sex), FIELD(eyeSkinId))
FIELDS(Roomer, FIELD(isAi), FIELD(roomerInfo))
FIELDS(SimulateLobbyMapData, FIELD(id), FIELD(instanceType), FIELD(status), FIELD(roomType),
       FIELD(roomersInfo), FIELD(password), FIELD(localBs))

Roomer* SimulateLobbyMapData::Player() {
    // The first member that isn't AI counts as the player; null if all are AI. The pointer is lost
    // when roomersInfo grows.
    const auto found = std::ranges::find(roomersInfo, false, &Roomer::isAi);
    return found == roomersInfo.end() ? nullptr : &*found;
}

static void Translate(std::string& name) {
    if (name.empty()) return;
    // The files write text keys with underscores, but the lookup wants dots: a_b_1 becomes a.b.1.
    std::ranges::replace(name, '_', '.');
    name = LocalText(name);
}

void SimulateLobbyMapDataMgr::OnLoad() {
    for (const TrainingItemData& training : TrainingItemDataMgr::Instance().All()) {
        const std::string file = Format("LocalConfigs/VirtualRoom/{0}.txt", ToString(training.Scene));
        const MaybeText text = ResourcesMgr::Instance().GetBytesFromExternal(file);
        // A training without a room file simply has no map, and a request for it is refused later.
        if (!text) continue;
        SimulateLobbyMapData map;
        try {
            ReadJson(map, *text, file);
        } catch (const JsonError& error) {
            // A broken file costs only its own training; the loop goes on with the others.
            GameLogging::Error(error.what());
            continue;
        }
        // The training's ID replaces any ID in the file, because requests look maps up by it.
        if (HasMapData(map.id = training.ID)) continue;   // the players in this room were chosen manually
        for (Roomer& roomer : map.roomersInfo) {
            Translate(roomer.roomerInfo.name);
            Translate(roomer.roomerInfo.petInfo.name);
        }
        maps_.push_back(std::move(map));
    }
}

const SimulateLobbyMapData* SimulateLobbyMapDataMgr::GetMapDataById(std::int64_t id) const {
    const auto found = std::ranges::find(maps_, id, &SimulateLobbyMapData::id);
    return found == maps_.end() ? nullptr : &*found;
}

void SimulateLobbyMapDataMgr::AddMapData(SimulateLobbyMapData map) {
    // Replaces a map with the same ID, so IDs stay unique and a lookup can stop at the first
    // match.
    RemoveMapData(map.id);
    maps_.push_back(std::move(map));
}

bool SimulateLobbyMapDataMgr::RemoveMapData(std::int64_t id) {
    return std::erase_if(maps_, [id](const SimulateLobbyMapData& map) { return map.id == id; }) > 0;
}

void SimulateLobbyGSLoadMgr::AddGSNodeGroup(const GameMsg::MsgReportGSLoad& group) {
    std::vector<GSNode> nodes(group.StLoadInfo.begin(), group.StLoadInfo.end());
    // A new report replaces all nodes of its session, so nodes missing from it disappear. An
    // unknown session is appended as a new group.
    for (auto& [session, held] : groups_)
        if (session == *group.SzSession) return void(held = std::move(nodes));
    groups_.emplace_back(*group.SzSession, std::move(nodes));
}

const SimulateLobbyGSLoadMgr::GSNode* SimulateLobbyGSLoadMgr::GetFreeGSNode() const {
    // Takes the first node below its limit, in order of arrival of the groups: a load of 2 of 3 is
    // free, 3 of 3 is full. Nothing is reserved, so the same node is returned until a new report
    // changes its load.
    for (const auto& [session, nodes] : groups_)
        for (const GSNode& node : nodes)
            if (node.UsCurLoad < node.UsMaxLoad) return &node;
    return nullptr;
}
