/*
 * Measures how many copies of a resource are in use at the same time during a battle, and uploads
 * the peaks at its end. Report raises an event, and the manager passes it to the tool for that
 * type, which keeps the current number and the highest one. At the start the manager decides
 * whether this client counts at all, and how many players bring each actor, so that peaks can be
 * given per player. The upload covers AI and effect actors, and depends on the configuration and
 * the length of the battle.
 */
#include "battle/effects/actor_res_statistics.h"
#include "base/date_time.h"
#include "base/game_time.h"
#include "battle/effects/events.h"
#include "core/app/user_info_manager.h"
#include "core/assets/resources_mgr.h"
#include "core/events/game_event_manager.h"
#include "core/settings/define_config_mgr.h"
#include "lobby/actors/actor_tables.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include "native/loose_json.h"
#include "platform/uploads/data_collect_mgr.h"

// Leaves args.count at its default; other numbers need an event raised with their own arguments.
void ActorResStatisticsTool::Report(StatisticsType type, std::int64_t key,
                                    ActorStatisticsArgs::ActionType action) {
    if (!DefineConfigMgr::SupportStatistics) return;
    ActorStatisticsArgs args{action, type, key};
    Raise(LevelEventDefine::ELE_ACTOR_STATISTICS, args);
}

void ActorResStatisticsTool::Add(std::int64_t key, int count) {
    current_[key] += count;
    // The peak is updated here alone, as removing can't raise it.
    maxCounts_[key] = std::max(maxCounts_[key], current_[key]);
}

void ActorResStatisticsTool::Remove(std::int64_t key, int count) {
    // Keys stay in the map at 0, so the error is for those that were never added, not for those
    // removed too often.
    const auto found = current_.find(key);
    if (found == current_.end())
        return GameLogging::Error("Can't decrease the count of {0}: it was never counted", key);
    // Removing 3 of 2 gives 0, so surplus removals don't lower later counts.
    found->second = std::max(found->second - count, 0);
}

std::string ActorResStatisticsTool::SaveStatistics(const std::map<std::int64_t, int>* players) const {
    std::string lines;
    for (const auto& [key, most] : maxCounts_) {
        // Without players this is an empty iterator that must not be compared; hasPlayerCount
        // therefore tests the pointer first.
        const auto playerCount = players ? players->find(key) : std::map<std::int64_t, int>::const_iterator();
        const bool hasPlayerCount = players && playerCount != players->end();
        // Peaks of 1 are left out. The division is between integers: a peak of 7 with 2 players is
        // written as 3. A key without a player count keeps its full peak, and a count of 0 gives 0
        // instead of dividing by it.
        if (most >= 2)
            lines += Format("{0}:{1}\n", key,
                            !hasPlayerCount       ? most
                            : playerCount->second ? most / playerCount->second
                                                  : 0);
    }
    return lines;
}

void ActorResStatisticsManager::OnInit() {
    constexpr const char* path = "XML/ResStatisticsConfig.txt";
    const MaybeText file = ResourcesMgr::Instance().GetStreamReaderFromExternal(path);
    const auto config = file ? LooseJson::Object(*file) : std::nullopt;
    // Scenes and bucket then stay empty, which makes OnEnd return without an upload.
    if (!config) return GameLogging::Error("Can't count resources: {0} is missing", path);
    for (const auto& [scene, open] : config->Part("Scenes").Members()) scenes_[scene] = open.Text() == "open";
    bucket_ = config->Text("bucketName");
}

void ActorResStatisticsManager::OnStart() {
    Listen<&ActorResStatisticsManager::OnActorStatistics>(LevelEventDefine::ELE_ACTOR_STATISTICS);
    start_ = Clocks::Client().Now();
    const auto room = MobaRoom::RoomMgr::Instance().CurRoom();
    const auto info = room ? room->RoomInfo : nullptr;
    const MobaRoom::SeatInfo* const first = info ? info->SeatAt(0) : nullptr;
    // Counting is left to the client whose player has the first seat, so the others in the room
    // don't report the same battle. The test for an empty id keeps two missing ids from counting
    // as a match.
    isCounting_ =
        first && !first->SummonerUid().empty() && first->SummonerUid() == SummonerMgr::Instance().PlayerUid;
    if (isCounting_) CountPlayers();
}

void ActorResStatisticsManager::CountPlayers() {
    std::map<std::int64_t, int>& all = playerCounts_[StatisticsType::Actor];
    const AllUserInfo& users = UserInfoManager::Instance().AllUser;
    for (const auto* const camp : {&users.CampA, &users.CampB})
        for (const AllUserInfo::UserInfo& user : *camp) {
            if (!user.idHero) {
                GameLogging::Error("A player has no hero; not counted");
                continue;
            }
            // A negative skin number is treated as 0, the default skin. Two players with the same
            // hero and skin share a key, which then has the count 2.
            ++all[DefaultSkin(std::int64_t(user.idHero)) + SkinNumber(std::max(user.idSkin, 0))];
            if (user.idPet >= 1) ++all[DefaultSkin(std::int64_t(user.idPet))];
        }
    // Collected apart and merged after the loop, because entries added to the map during it could
    // be visited as well.
    std::map<std::int64_t, int> linked;
    for (const auto& [key, number] : all) {
        // Linked actors of a single player get no entry, and SaveStatistics then writes their full
        // peak, the same as dividing by 1.
        if (number == 1) continue;   // no need to divide
        const std::string path = Format(CharacterSkinResObj::path, key);
        const auto file = ResourcesMgr::Instance().GetRes<CharacterSkinResObj>(path);
        if (!file) return GameLogging::Error("Can't count linked actors: {0} is missing", path);
        for (const auto id : file->staticData.lstFxActorSkin)
            playerCounts_[StatisticsType::FXActor][id] = number;
        for (const auto id : file->staticData.lstAiActorSkin)
            playerCounts_[StatisticsType::AIActor][id] = number;
        for (const auto id : file->staticData.lstLinkActorSkin) linked[id] = number;
    }
    for (const auto& [key, number] : linked) all[key] = number;
}

void ActorResStatisticsManager::OnActorStatistics(const ActorStatisticsArgs& args) {
    if (!isCounting_) return;
    if (args.action == ActorStatisticsArgs::Add) tools_[args.type].Add(args.key, args.count);
    if (args.action == ActorStatisticsArgs::Remove) tools_[args.type].Remove(args.key, args.count);
}

// The shortest battle, in seconds, whose numbers are uploaded; it depends on the kind of scene.
int ActorResStatisticsManager::MinSeconds() const {
    switch (Core().SceneType()) {
    case SceneType::BattleScene5V5: return 480;
    case SceneType::NewPlayerMap1V1: return 70;
    case SceneType::NewPlayerMap5V5:
    case SceneType::BattleWildTeach: return 180;
    case SceneType::SingleWayBattle: return 360;
    case SceneType::BattleAdvanceTeach: return 40;
    case SceneType::BattleFunctionTeach: return 240;
    default: return 60;
    }
}

void ActorResStatisticsManager::OnEnd() {
    const std::string scene = ToString(Core().SceneType());
    const auto open = scenes_.find(scene);
    // A scene must be listed as open. The clock runs in milliseconds, so a 5V5 battle has to last
    // 480 * 1000 of them.
    if (!isCounting_ || open == scenes_.end() || !open->second || bucket_.empty() ||
        Clocks::Client().Now() - start_ < MinSeconds() * 1000LL)
        return;
    // Taken once, so the uploads for both types have the same time in their keys.
    const std::string now = DateTime::Now().ToString("yyyy-M-d-H.m.s.fff");
    for (const auto& [type, name] :
         {std::pair(StatisticsType::AIActor, "AIActor"), {StatisticsType::FXActor, "FXActor"}})
        if (const std::string text = tools_[type].SaveStatistics(&playerCounts_[type]); !text.empty()) {
            const Ref<CollectTask> task = make<CollectTask>();
            task->key = Format("ResStatistics/{0}/{1}/{2}.txt", scene, name, now);
            task->data = text;
            DataCollectMgr::Instance().Upload(UploadToolType::ClientSignCommon, task);
        }
}
