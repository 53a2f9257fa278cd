/*
 * Local battles are prepared here by building a room with its players, adding it to the simulated
 * lobby's room table and asking LocalServerMgr to enter it. Practice builds a room of two from
 * nothing; a match copies a known room and replaces the player's seat. Both turn the selected
 * settings into a Roomer through CreateRoomer, which fills in talent, runes and pet. The room must
 * be in the table before EnterTrainingRoom is called, as the request carries just its id.
 */
#include "battle/offline/hero_practice.h"
#include "battle/offline/local_server_mgr.h"
#include "battle/offline/simulate_lobby.h"
#include "battle/world/terrain.h"
#include "battleserver/content.h"
#include "core/assets/resources_mgr.h"
#include "lobby/heroes/eye_skins.h"
#include "lobby/heroes/mastery.h"
#include "lobby/items/pet_item_data.h"
#include "lobby/items/pets.h"
#include "lobby/runes/rune_pages.h"
#include "lobby/training/hero_practice.h"
#include "protocol/messages/room_types.h"

namespace {
RuneInfo GetPlayerRunePageAttr(const RunePage& page) {
    using enum RuneAttributeType;
    RuneInfo info;
    // The pairs hold references into info, so the assignment in the loop below fills the struct
    // itself. Without the reference types, the values would go into copies and be lost.
    const std::pair<int&, RuneAttributeType> values[] = {{info.attack, Attack_Power},
                                                         {info.armorThroughIns, Armor_Penetration},
                                                         {info.attackSpeed, Attack_Speed},
                                                         {info.vampire, Attack_Vampire},
                                                         {info.health, HP_Limit},
                                                         {info.restoreHealth, HP_Replay},
                                                         {info.defence, Armor_Power},
                                                         {info.magicDefence, Magic_Resistance},
                                                         {info.restoreMana, Magic_Reply},
                                                         {info.magicArmorThroughInc, Spell_Peneration},
                                                         {info.magicAttack, Spell_Power},
                                                         {info.decCdModulus, Cooling_Down},
                                                         {info.attackCri, Cri},
                                                         {info.speedModulus, SpeedRate},
                                                         {info.mana, MaxMap}};
    for (const auto& [value, type] : values) value = page.GetRuneAttrValue(type);
    return info;
}

// The hero's default talent, until the player has chosen one; 0: none.
int TalentOf(int hero) {
    const MaybeText text = ResourcesMgr::Instance().GetBytesFromExternal("configs/Battle/world.json");
    const Combat::Content content = text ? Combat::Content::Read(*text) : Combat::Content();
    const Combat::Hero* const row = content.FindHero(hero);
    return row && !row->talents.empty() ? row->talents[0] : 0;
}

// The pet chosen with this hero, or the player's best one.
RoomerInfo::PetInfo PetOf(const TrainingPlayerInfo& player) {
    const PetManager& pets = PetManager::Instance();
    Ref<Pet> pet = pets.GetPetById(player.PetId);
    if (!pet && !pets.PetIds().empty()) pet = pets.GetPetById(pets.PetIds()[0]);
    const PetItemData* const row = pet ? PetItemDataMgr::Instance().Get(pet->petId) : nullptr;
    // A default PetInfo results if no pet was found, its data has no levels or the player doesn't
    // have it yet.
    if (!row || row->levelsData.empty() || pet->petGetState() == PetGetState::NoGet) return {};
    // Level 1 uses entry 0. The clamp keeps other levels inside the table: with 10 entries, level
    // 0 gives -1 and then 0, and level 12 gives 11 and then 9.
    const int last = int(row->levelsData.size()) - 1;
    return {.typeId = pet->petId,
            .level = pet->level,
            .name = pet->name,
            .speed = row->levelsData[std::clamp(pet->level - 1, 0, last)].moveSpeed};
}

// isOwn decides the side as well as the role: the player gets camp 1 and type 0, the opponent camp
// 0, type 201 and AI control. Eye skin, mastery and pet stay at their defaults for the opponent.
Roomer CreateRoomer(const TrainingPlayerInfo& player, bool isOwn) {
    constexpr int computerPlayerType = 201;
    RoomerInfo info{.uid = player.PlayerId,
                    .name = player.PlayerName,
                    .camp = isOwn,
                    .playerType = isOwn ? 0 : computerPlayerType,
                    .heroId = player.HeroId,
                    .skinId = player.SkinId,
                    .geniusSkillId = player.TalentId ? player.TalentId : TalentOf(player.HeroId),
                    .mandateAI = !isOwn};
    if (isOwn) {
        info.eyeSkinId = EyeSkinDataMgr::Instance().OwnUsing;
        info.mastary = MasteryMgr::Instance().Mastery(player.HeroId);
        info.petInfo = PetOf(player);
    }
    constexpr int defaultPage = 1;
    // A player with RuneId 0 gets page 1, while an opponent with 0 is looked up as 0. If no page
    // is found, the runes keep their defaults.
    if (const Ref<RunePage> page =
            RunePageMgr::Instance().GetRunePage(player.RuneId || !isOwn ? player.RuneId : defaultPage)) {
        info.passiveSkillType = page->GetRunePassives();
        info.runeInfo = GetPlayerRunePageAttr(*page);
    }
    return {.roomerInfo = std::move(info)};
}
}   // namespace

void EnterMatch(const TrainingPlayerInfo& player) {
    constexpr SceneType scene = SceneType::NewPlayerMap5V5;
    constexpr int ownRoomId = 10'000;   // not a training's id, as the lesson on this map keeps its own hero
    const MapData* const ground = MapDataMgr::Instance().GetTerrainData(scene);
    SimulateLobby::Instance();   // loads the rooms on first use
    SimulateLobbyMapDataMgr& rooms = SimulateLobbyMapDataMgr::Instance();
    const SimulateLobbyMapData* const known = ground ? rooms.GetMapDataById(ground->LobbyMapId) : nullptr;
    // known is also null when the scene has no map, so both failures end here before the room
    // table is changed.
    if (!known) return GameLogging::Error("Can't start a local match: no room is defined for it");
    // Works on a copy, so the lesson's own room keeps its id, runes and player.
    SimulateLobbyMapData room = *known;
    room.id = ownRoomId;
    // Removes the runes that make teammates stronger in the lesson.
    for (Roomer& roomer : room.roomersInfo) roomer.roomerInfo.runeInfo = {};
    if (Roomer* const seat = room.Player()) {
        // CreateRoomer puts the player in camp 1, but this seat may be in the other camp, so its
        // camp is restored afterwards.
        const int camp = seat->roomerInfo.camp;
        seat->roomerInfo = CreateRoomer(player, true).roomerInfo;
        seat->roomerInfo.camp = camp;
    }
    rooms.AddMapData(std::move(room));
    LocalServerMgr::Instance().EnterTrainingRoom(scene, ownRoomId);
}

void EnterHeroPractice(const TrainingPlayerInfo& player, const TrainingPlayerInfo& enemy) {
    constexpr SceneType scene = SceneType::BattleHeroPractice;
    const MapData* const map = MapDataMgr::Instance().GetTerrainData(scene);
    if (!map)
        return GameLogging::Error("Can't start practice: map {0} is missing from the map table",
                                  ToString(scene));
    // The room takes the map's LobbyMapId, which is also the id that EnterTrainingRoom requests
    // when it gets no room.
    SimulateLobbyMapData room{.id = map->LobbyMapId,
                              .instanceType = map->BattleMapId,
                              .roomType = int(MobaRoom::RoomType::Training)};
    room.roomersInfo = {CreateRoomer(player, true), CreateRoomer(enemy, false)};
    SimulateLobbyMapDataMgr::Instance().AddMapData(std::move(room));
    LocalServerMgr::Instance().EnterTrainingRoom(scene);
}
