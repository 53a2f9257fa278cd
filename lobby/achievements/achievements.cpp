/*
 * Keeps the player's progress and scores as the lobby reports them, and combines them with the
 * asset tables to tell which steps to show and which rewards can be taken. Messages are first
 * stored in achievements_ and scores_, then announced by events, so listeners that query the
 * manager find the new state. Steps starts from the manifest's list and looks up each step's row
 * and progress, while the red points start from the progress alone. Steps are named in the assets
 * by one number, which ItemId builds and StepOf takes apart.
 */
#include "lobby/achievements/achievements.h"
#include "core/events/ui_event_manager.h"
#include "engine/text/localization.h"
#include "lobby/achievements/events.h"
#include "lobby/common/events.h"
#include "lobby/common/red_point_mgr.h"
#include "protocol/messages/tasks.h"
#include <set>

FIELDS(AchievementData, FIELD(type), FIELD(typeName), FIELD(typeIconPath), FIELD(achievementIconPath),
       FIELD(id), FIELD(name), FIELD(level), FIELD(state), FIELD(achievementRewardNum), FIELD(diamond),
       FIELD(complete))
FIELDS(AchievementDataObject, FIELD(achieveData))
FIELDS(SameAchieveId, FIELD(id))
FIELDS(AchieveLevelId, FIELD(id), FIELD(maxLevel))
FIELDS(TypeAchieveCout, FIELD(type), FIELD(achieveCout))
FIELDS(ItemAchievementId, FIELD(achievementTypeItemId), FIELD(achievementLevelItemId),
       FIELD(achieveMaxLevelId), FIELD(typeAchieveCout))
FIELDS(AchievementManifest, FIELD(achievementData))

namespace Event = LobbyEvent;

std::string AchievementData::Name() const { return LocalTextOr(name); }
std::string AchievementData::State() const { return LocalTextOr(state); }

int AchievementStep::ItemId() const {
    // Makes room for as many digits as the level has: 24000 and 3 give 240003, 24000 and 12 give
    // 2400012.
    int shift = 10;
    while (shift <= level) shift *= 10;
    return id * shift + level;
}

static AchievementStep StepOf(int itemId) {
    // The reverse of ItemId, which works only because achievement ids have five digits: 2400012 is
    // divided by 100 until 24000 is left, and the remainder is step 12. A shorter id would swallow
    // digits of the step.
    int shift = 1;
    while (itemId / shift > 99'999) shift *= 10;
    return {itemId / shift, itemId % shift};
}

const TypeAchieveCout* ItemAchievementId::GetTypeAchieveCount(AchievementType type) const {
    const auto found = std::ranges::find(typeAchieveCout, type, &::TypeAchieveCout::type);
    return found == typeAchieveCout.end() ? nullptr : &*found;
}

int ItemAchievementId::MaxLevel(int achievement) const {
    const auto found = std::ranges::find(achieveMaxLevelId, achievement, &AchieveLevelId::id);
    // An achievement that isn't listed counts as having a single step, so Steps adds no next one
    // after it.
    return found == achieveMaxLevelId.end() ? 1 : found->maxLevel;
}

const ItemAchievementId& AchievementManifestMgr::Manifest() {
    static const ItemAchievementId none;
    // A failed load isn't remembered: the caller gets an empty manifest, and the next call tries
    // again.
    if (!manifest_)
        if (const auto file = ResourcesMgr::Instance().GetRes<AchievementManifest>(
                "Assets/EditorResources/configs/Item/Achievement/AchievementManifest.asset"))
            manifest_ = file->achievementData;
    return manifest_ ? *manifest_ : none;
}

// ---- The player's achievements

const AchievementNetWorkData* AchievementMgr::Find(int achievement) const {
    // The result points into achievements_, so it mustn't be kept beyond Clear.
    const auto found = achievements_.find(achievement);
    return found == achievements_.end() ? nullptr : &found->second;
}

int AchievementMgr::Score(AchievementType type) const {
    const auto found = scores_.find(int(type));
    return found == scores_.end() ? 0 : found->second;
}

int AchievementMgr::Score() const {
    int sum = 0;
    // Adds up whatever types the lobby has sent, including any that AchievementType doesn't name.
    for (const auto& [type, score] : scores_) sum += score;
    return sum;
}

std::vector<AchievementStep> AchievementMgr::Steps(AchievementType type) const {
    AchievementDataMrg& table = AchievementDataMrg::Instance();
    const ItemAchievementId& manifest = AchievementManifestMgr::Instance().Manifest();
    std::vector<AchievementStep> waiting, coming, taken;
    // Waiting and coming steps are inserted at the front, so later ones precede earlier ones;
    // taken steps keep their order. With 3 of 4 steps reached and only the first reward taken, the
    // result is 3, 2, 4, 1.
    const auto add = [&](const AchievementStep& step) {
        const AchievementNetWorkData* const progress = Find(step.id);
        // Only steps with progress need this check. Without progress, the loop below passes just
        // the listed step, whose row it has already found.
        if (progress && !table.GetAchievementItemData(step))
            GameLogging::Debug("Achievement {0} is missing from the achievement table", step.ItemId());
        else if (!progress || !progress->Reached(step.level))
            coming.insert(coming.begin(), step);
        else if (progress->IsGet(step.level))
            taken.push_back(step);
        else
            waiting.insert(waiting.begin(), step);
    };
    if (manifest.achievementLevelItemId.empty()) return {};
    std::set<int> listedIds;
    for (const int itemId : manifest.achievementLevelItemId.front().id) {
        const AchievementStep first = StepOf(itemId);
        const AchievementData* const data = table.GetAchievementItemData(first);
        if (!data || data->type != type) continue;
        const AchievementNetWorkData* const progress = Find(first.id);
        const int reachedLevel = progress ? progress->level : 0;
        if (!reachedLevel) add(first);
        // The loop below adds all the reached steps at once, so a second listed step of the same
        // achievement would repeat them.
        if (reachedLevel && !listedIds.insert(first.id).second)
            continue;   // another step of it was listed before
        for (int level = 1; level <= reachedLevel; ++level) add({first.id, level});
        // Only the one step after the highest reached is shown as coming, and none after the last.
        if (reachedLevel && reachedLevel != manifest.MaxLevel(first.id)) add({first.id, reachedLevel + 1});
    }
    waiting.insert(waiting.end(), coming.begin(), coming.end());
    waiting.insert(waiting.end(), taken.begin(), taken.end());
    return waiting;
}

std::vector<AchievementStep> AchievementMgr::GetNoGetAchievementData() const {
    std::vector<AchievementStep> waiting;
    for (const auto& [id, progress] : achievements_)
        for (int level = 1; level <= progress.level; ++level)
            if (!progress.IsGet(level)) waiting.push_back({id, level});
    return waiting;
}

std::array<bool, AchievementMgr::types> AchievementMgr::TogglesTypeRedPoint() const {
    std::array<bool, types> lit{};
    // Steps without a table row have no known type and are skipped. The array starts with type 1,
    // so GrowUp is at index 0 and Explore at 4; the range check keeps None from writing before the
    // start.
    for (const AchievementStep& step : GetNoGetAchievementData())
        if (const AchievementData* const data = AchievementDataMrg::Instance().GetAchievementItemData(step))
            if (const int type = int(data->type); type >= 1 && type <= types) lit[type - 1] = true;
    return lit;
}

// ---- Messages from the lobby

template <class Record> void AchievementMgr::ApplyRecord(const Record& record) {
    const int level = std::min(record.Level, 32);   // `Flag` has no bits for more steps
    // Replaces the whole entry, so each record has to carry the full progress and all the flags,
    // not just what changed.
    achievements_[record.Id] = {record.Id, level, record.Num, record.Flag};
}

void AchievementMgr::RefreshRedPoint() const {
    using enum RedPointType;
    for (const RedPointType point : {AchievementsRedPoint, AchievementGrowUp, AchievementGather,
                                     AchievementSocial, Achievementrena, AchievementExplore})
        RedPointMgr::Instance().SetInitSourceRedData(point, RedPointInitStateSource::BusinessServer);
    // Before the lobby has reported any achievement nothing is raised, as opposed to raising that
    // there are no rewards.
    if (!achievements_.empty()) Raise(Event::LOBBY_RED_STATE, ListAchievementNumbersCount() > 0);
}

void AchievementMgr::InitAchievementData(const GameMsg::TaskQueryAllAchievmentsResponse& answer) {
    // Merges into what is there: entries that the answer doesn't mention stay until Clear.
    for (const auto& record : answer.Achievements) ApplyRecord(record);
    for (const auto& record : answer.AchievementScores) scores_[record.Sort] = record.Score;
    RefreshRedPoint();
    Raise(Event::LOBBY_CREATE_ACHIEVEMENT_SERVER);
}

void AchievementMgr::PushAchievementData(const GameMsg::PushAchievementUpsert& push) {
    for (const auto& record : push.Achievements) ApplyRecord(record);
    Raise(Event::REFRESH_ACHIEVEMENT_DATA);
    Raise(Event::REFRESH_SORTACHIEVEMENT);
    RefreshRedPoint();
}

void AchievementMgr::InsertAchievementScoreData(const GameMsg::PushAchievementScoreUpsert& push) {
    // The message carries the new total of the type, not an increase. Scores have no effect on
    // rewards to take, so the red points stay as they are.
    scores_[push.Sort] = push.Score;
    Raise(Event::REFRESH_ACHIEVEMENTSCORE_DATA);
}

void AchievementMgr::Clear() {
    achievements_ = {};
    scores_.clear();
}
