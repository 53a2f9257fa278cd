/*
 * Keeps the type of sorting and the list of hero ids in step between the lobby, the device and
 * HeroSortViewDataMgr. OnStart and a reconnect query both settings, and OnLobbyUserSetting applies
 * each answer and raises LOBBY_REFRESH_SORT for those who show the heroes. In the other direction,
 * LOBBY_SAVE_SORT sends the ids to the lobby.
 */
#include "lobby/prepare/pre_war_hero_sort_business.h"
#include "base/numbers.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/ui_event_manager.h"
#include "lobby/heroes/hero_sorting.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/prepare/buttons/button_layouts.h"
#include "lobby/prepare/buttons/events.h"
#include "lobby/prepare/events.h"
#include "lobby/role/user_save_mgr.h"
#include "net/ask_lobby.h"
#include "net/recovery/events.h"
#include "protocol/messages/settings.h"

using namespace GameMsg;
using Kept = UserSaveSettingDefine;
using Prefs = PrefsDataManager;

namespace {
// For player "42", HeroSortType with "_version" gives "42_sortType_version". Any other type gets a
// "_sortCell" key.
std::string KeyOf(int type, const char* suffix) {
    return SummonerMgr::Instance().PlayerUid + (type == Kept::HeroSortType ? "_sortType" : "_sortCell") +
           suffix;
}

HeroSortViewDataMgr& Sorting() { return HeroSortViewDataMgr::Instance(); }
}   // namespace

std::vector<int> GameUtil::PreWarHeroSortBusiness::StringToList(std::string_view text) {
    return SkillPositionHelper::StringToList(text);
}

std::string GameUtil::PreWarHeroSortBusiness::ListToString(const std::vector<int>& list) {
    return SkillPositionHelper::ListToString(list);
}

void GameUtil::PreWarHeroSortBusiness::OnStart() {
    OnRequestSort();
    Listen<&PreWarHeroSortBusiness::OnLobbyUserSetting>(LobbyEvent::LOBBY_USER_SETTING);
    Listen<&PreWarHeroSortBusiness::OnSendSaveSort>(LobbyEvent::LOBBY_SAVE_SORT);
    Listen<&PreWarHeroSortBusiness::OnRequestSort>(LobbyEvent::LOBBY_LOGIN_Reconnect);
}

void GameUtil::PreWarHeroSortBusiness::OnRequestSort() {
    UserQuerySettingInfoRequest request;
    for (const int type : {Kept::HeroSortType, Kept::HeroPreCell}) {
        auto& setting = request.Setting.emplace_back();
        setting.Type = type;
        // Tells the lobby which copy the device has; 0 if there is none.
        setting.Version = Prefs::ReadInt(KeyOf(type, "_version"), 0);
    }
    TellLobby(request);
}

void GameUtil::PreWarHeroSortBusiness::OnLobbyUserSetting(const UserSettingArgs& setting) {
    const std::string version = KeyOf(setting.type, "_version"), data = KeyOf(setting.type, "_data"),
                      serversData = setting.data.value_or("");
    const bool isServersCopy = setting.flag == UserSettingArgs::ServersCopy,
               isKept =
                   setting.flag == UserSettingArgs::Kept || setting.flag == UserSettingArgs::KeptAndWanted,
               isNewer = isServersCopy || setting.flag == UserSettingArgs::Saved;
    if (setting.type == Kept::HeroPreCell) {
        if (isServersCopy || isKept) {
            Sorting().ServerHeroIdList = StringToList(isServersCopy ? serversData : Prefs::ReadString(data));
            // Set even if the list is empty: what counts is that an answer has come, so saving
            // can't wipe ids that were still on their way.
            Sorting().IsNew = loaded_ = true;
        }
        if (isNewer) Prefs::WriteData(data, serversData);
    } else if (setting.type == Kept::HeroSortType) {
        // A text that is not a number counts as 0.
        const int sort = isNewer  ? ParseNumber<int>(serversData).value_or(0)
                         : isKept ? Prefs::ReadInt(data, 0)
                                  : 0;
        // Casting a number outside the enum's range would give a type that doesn't exist.
        // Returning here keeps the current type as well as the device's copy and version, and
        // raises no refresh.
        if (sort < 0 || sort > int(PreWarSortType::TIME_EARLIER)) return;
        if (isNewer || isKept) Sorting().ServerSortType = PreWarSortType(sort);
        if (isNewer) Prefs::WriteData(data, sort);
    }
    // KeyOf gives all other types the keys of the hero ids, so without the check of the type,
    // another setting's version would overwrite theirs.
    if (isNewer && (setting.type == Kept::HeroPreCell || setting.type == Kept::HeroSortType))
        Prefs::WriteData(version, setting.version);
    // Also raised after answers that changed nothing, such as NotSaved, so listeners must cope
    // with a refresh without news.
    Raise(LobbyEvent::LOBBY_REFRESH_SORT);
}

// Saves nothing before the heroes are loaded, as that would delete the lobby's copy.
void GameUtil::PreWarHeroSortBusiness::OnSendSaveSort() {
    // Sends only the ids; the type of sorting isn't saved here.
    if (loaded_) UserSaveMgr::Instance().Save(Kept::HeroPreCell, ListToString(Sorting().ServerHeroIdList));
}
