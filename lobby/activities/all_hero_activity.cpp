/*
 * Decides when heroes and skins are lent to the player, and marks them among the player's own.
 * OnDetailData takes the dates, times of day, ids and types of rooms from the server's answer;
 * IsLent then wants the id, the date, the time and the current room to match. OnUserState
 * remembers when the player began to choose, which GetUseHeroAndSkin needs for its grace period.
 * The red point depends on a stored mark that See writes.
 */
#include "lobby/activities/all_hero_activity.h"
#include "base/fatal_define.h"
#include "base/game_logging.h"
#include "core/app/user_info_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "lobby/activities/activity_dates.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include "protocol/messages/events.h"

static int SecondsSinceMidnight() { return ActivityHelper::SecondsOfDay(ActivityHelper::TimeOfDay()); }

AllHeroAndSkinActivity::AllHeroAndSkinActivity(ActivityRecord data) : Activity(std::move(data)) {
    IsLimitedTime = true;
    UserInfoManager::Instance().UserState.AddListener(
        whileItRuns.bind<&AllHeroAndSkinActivity::OnUserState>(this));
}

AllHeroAndSkinActivity* AllHeroAndSkinActivity::Current() {
    return ActivityManager::Instance().GetActivity<AllHeroAndSkinActivity>(
        int(EActivityType::AllHeroAndSkin));
}

void AllHeroAndSkinActivity::OnDetailData(const EventArg& detail) {
    const auto* const answer = detail.As<GameMsg::GetAllHerosAllSkinsActResponse>();
    if (!answer) return;
    const auto& info = answer->ActInfo;
    StartTime = info.StartTime;
    EndTime = info.EndTime;
    DayParts.clear();
    for (const auto& part : info.Times) DayParts.push_back({part.Start, part.End});
    heroes_ = {info.Heros.begin(), info.Heros.end()};
    skins_ = {info.Skins.begin(), info.Skins.end()};
    rooms_ = {info.GameType.begin(), info.GameType.end()};
    if (!rooms_.empty()) SetAllHeroAndSkinState(true);
    RefreshRedPointState();
}

// ---- Times

void AllHeroAndSkinActivity::OnUserState(UIEnum::UserState state) {
    // Any other state resets it to -1, so the grace period below ends with the choosing.
    choosingSince_ = state == UIEnum::UserState::Lobby_SelectHero ? SecondsSinceMidnight() : -1;
}

bool AllHeroAndSkinActivity::GetUseHeroAndSkin() const {
    if (DayParts.empty()) {
        GameLogging::Fatal(FatalDefine::AllHeroAndSkinActivityNullException,
                           "The activity with all heroes has no dates; it isn't active");
        return false;
    }
    constexpr int graceSeconds = 2 * 60;   // for players who began to choose before the end
    return std::ranges::any_of(DayParts, [this, now = SecondsSinceMidnight()](const DayPartTime& part) {
        const int end = ActivityHelper::SecondsOfDay(part.end);
        // For a part that ends at 183000, second 66600: a player who began at 66590 can go on
        // until 66720, 18:32:00, while one who began at 66610 gets no extra time.
        const bool beganInTime = choosingSince_ >= 0 && choosingSince_ <= end;
        return ActivityHelper::SecondsOfDay(part.begin) <= now &&
               now <= end + (beganInTime ? graceSeconds : 0);
    });
}

bool AllHeroAndSkinActivity::IsLent(const std::set<int>& ids, int id) const {
    // The id is checked first: before the server's answer the sets are empty, so
    // GetUseHeroAndSkin, which reports missing times as fatal, isn't called.
    if (!ids.contains(id) || !IsOpen() || !GetUseHeroAndSkin()) return false;
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    return room && rooms_.contains(int(room->RoomInfo->Type));
}

// ---- Marks on heroes, and the red point

void AllHeroAndSkinActivity::SetAllHeroAndSkinState(bool isLent) const {
    // Only heroes that have a record are marked; a skin is found through its hero.
    auto& owned = SummonerUserHeroManager::Instance();
    for (const int id : heroes_)
        if (SummonerUserHero* const hero = owned.GetSummonerUserHeroByID(id)) hero->IsAllHero = isLent;
    for (const int id : skins_)
        if (SummonerUserHero* const hero = owned.GetSummonerUserHeroBySkinID(id))
            if (SummonerHeroSkin* const skin = hero->GetHeroSkin(id)) skin->IsAllSkin = isLent;
}

void AllHeroAndSkinActivity::CheckAllHeroAndSkinOpenTimes() const {
    SetAllHeroAndSkinState(IsOpen() && GetUseHeroAndSkin());
}

std::string AllHeroAndSkinActivity::SeenKey() const {
    // With player and start in the key, each player sees the red point again when the activity
    // returns on another date.
    return "AllHeroAndSkinActivityKey" + SummonerMgr::Instance().PlayerUid + std::to_string(StartTime);
}

void AllHeroAndSkinActivity::See() {
    // Only whether there is a text counts; the word itself isn't read.
    if (PrefsDataManager::ReadString(SeenKey()).empty()) PrefsDataManager::WriteData(SeenKey(), "PayReward");
    RefreshRedPointState();
}

void AllHeroAndSkinActivity::RefreshRedPointState() {
    SetIsShowRedPoint(PrefsDataManager::ReadString(SeenKey()).empty());
}
