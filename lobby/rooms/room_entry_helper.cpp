/*
 * Checks, where a mode has conditions, whether the player may start it, and then hands over to
 * RoomHelper or shows a panel. RoomHelper only sends a request to the lobby, so these methods
 * return neither a room nor a result. A condition that isn't met ends in a hint to the player, and
 * no request is sent.
 */
#include "lobby/rooms/room_entry_helper.h"
#include "base/fatal_define.h"
#include "core/app/core_util.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/rank_names.h"
#include "lobby/rooms/room_helper.h"

namespace MobaRoom {
using GameUI::Window;

void RoomEntryHelper::CreateMatchSingleRoom() {
    const RankConfig* const config = UserRankNameIconDataMgr::Instance().GetRankConfig();
    if (!config)
        return GameLogging::Fatal(FatalDefine::LobbyMainNewPanelNullException,
                                  "Can't open a ranked room: the rank table is missing");
    const int level = config->GetIntParam(ERankConfigType::SingleLevel);
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    // With a limit of 10, level 9 gets the hint and level 10 passes. If the player's data isn't
    // there, this check is skipped.
    if (player && player->SummonerInfo->Level < level)
        return Window::Hint(LocalText("Rank.LobbyLevelLimit", level));
    const ModuleOpenData& rule = *UserInfoManager::Instance().SingleOpenData;
    // The closing time counts only once IsMsgResponse() is true; before that the request is sent.
    if (rule.IsMsgResponse() && !rule.IsOpen()) return Window::Hint("ModuleOpen.TimeLimit");
    RoomHelper::CreateNewRoom(RoomType::MatchSingle);
}

void RoomEntryHelper::Create5V5MatchRoom() { RoomHelper::CreateNewRoom(RoomType::Match5V5); }

void RoomEntryHelper::CreateMatchRankRoom(CoreUtil& core) {
    using User = UserInfoManager;
    User& user = User::Instance();
    // The player has just reached the highest level, and is told once.
    if (user.LatelyLadderLevel.Value() == User::KingLevel && user.RankLevel.Value() == User::GreatKingLevel) {
        // After this the lately seen level no longer equals KingLevel, so the condition above
        // fails on the next call.
        user.LatelyLadderLevel.SetValue(User::GreatKingLevel);
        Window::GetRankDataHint(0, User::GreatKingLevel);
    }
    core.UI().Show("LobbyArenaRankInfoPanel");
}

void RoomEntryHelper::CreateMoreRoom(CoreUtil& core) { core.UI().Show("LobbyMorePatterns"); }
void RoomEntryHelper::CreateCustomRoom() { RoomHelper::CreateNewRoom(RoomType::Custom5V5); }
void RoomEntryHelper::CreateAiRoom() { RoomHelper::CreateNewRoom(RoomType::MatchAI5V5); }
void RoomEntryHelper::CreateMatch1V1Room() { RoomHelper::CreateNewRoom(RoomType::Match1V1); }
void RoomEntryHelper::CreateMatch1V1CreateAndMatch() { RoomHelper::CreateRoomAndMatch(RoomType::Match1V1); }
}   // namespace MobaRoom
