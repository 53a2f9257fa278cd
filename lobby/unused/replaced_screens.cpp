/*
 * The code of several lobby panels: the task red points, a report form for a row of a scoreboard,
 * the player's own photo wall and a short profile of another player. Each takes its data from the
 * lobby's managers, an event or its intent when it is shown. The profile then listens for news of
 * friend requests and updates its buttons, and it hands the work of the full profile on to others
 * by raising an event.
 */
#include "lobby/unused/replaced_screens.h"
#include "core/settings/define_config_mgr.h"
#include "core/ui/ui_tools.h"
#include "lobby/chat/events.h"
#include "lobby/common/red_point_config_mgr.h"
#include "lobby/friends/events.h"
#include "lobby/friends/screens/lobby_friend_tip_info_panel.h"
#include "lobby/friends/summoner_arena.h"
#include "lobby/mail/events.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/events.h"
#include "lobby/profile/rank_names.h"
#include "lobby/records/battle_details.h"
#include "lobby/rooms/events.h"
#include "lobby/settings/events.h"
#include "lobby/shop/recharge_ui_data.h"
#include "net/recovery/events.h"
#include "protocol/limits.h"

using namespace GameUI;

// Returns null if the wall can't be created; the panel then has no photos, and OnShow checks for
// that.
static Ref<UIPhotoArea_1x3> AddWall(UIPanel& panel) {
    const Ref<UIPhotoArea_1x3> wall = UIPhotoArea_1x3::Create();
    if (wall) panel.AddChild(wall.get(), "WallArea");
    return wall;
}

void GameUI::LobbyTaskRedPointPanel::OnInit(UIPanel&) {
    RedPointConfigMgr::Instance().ShowRedPointConfig(RedPointConfigType::Task, *this);
}

void BattleEndComplainPanel::OnShow() {
    ShowReasons("complainText.{0}");
    Listen<&BattleEndComplainPanel::OnPlayer>(BattleEvent::BATTLE_END_COMPLAIN);
}

void BattleEndComplainPanel::OnPlayer(const EventArg& player) {
    const auto* const row = player.As<BattleRecordsData::RecordData>();
    // An event that carries something else than a scoreboard row leaves the form unchanged.
    if (!row) return;
    playerNameText->SetText(row->name);
    // The form needs both ids: whom the report is about, and in which battle it happened.
    targetId = row->uid;
    recordId = BaseDetailsDataMgr::Instance().detailsModel->recordId;
}

void LobbyNpPictureWallPanel::OnInit(UIPanel& panel) { wall_ = AddWall(panel); }

void LobbyNpPictureWallPanel::OnShow() {
    if (wall_ && SocietyMgr::Instance().Player()) wall_->GeneratePhotos(SocietyMgr::Instance().PlayerId);
}

// Emptying wall_ in the same step keeps the panel from using a recycled wall.
void LobbyNpPictureWallPanel::OnDeinit() { UIComponent::RecycleUIComponent(std::exchange(wall_, {})); }

namespace GameUI {
void MessageLookPlayerInfoPanel::OnShow() {
    const auto parameter = GetIntentValue(viewedPlayer);
    friendInfo_ = parameter.info;
    // The handlers registered below read friendInfo_ without a check, so they are added only once
    // it is known to be set.
    if (!friendInfo_) return;
    Listen<&This::SetAddFriendButtonState>(LobbyEvent::ROOM_PUB_CHAT_ADD_FRIEND_STATE);
    Listen<&This::OnRequestSent>(LobbyEvent::LOBBY_FRIEND_REQUESTMAKERESPONSE);
    const UserBaseInfoData& player = *friendInfo_;
    nameText->SetText(RechargeUIDataMgr::GetVipPrivilegeName(player.vipLevel, player.name, true, true, true));
    levelText->SetText(
        LocalText(player.level >= maxPlayerLevel ? "Chat.LevelFull" : "Chat.Level", player.level));
    // Without VIP support the text stays as the layout has it.
    if (DefineConfigMgr::SupportVIP) vipText->SetText(std::to_string(player.vipLevel));
    teamText->SetText(player.legionName.empty() ? LocalText("Personal.NoLegionName") : player.legionName);
    rankStateText->SetText(
        UserRankNameIconDataMgr::Instance().GetRankName(player.ladderLevel, player.ladderStatusFlag));
    rankStateIcon->SetActive(bool(parameter.rankSprite));
    rankStateIcon->SetSprite(parameter.rankSprite);
    SetAddFriendButtonState();
}

// A friend sees only the info button, at x = 0. For others the two buttons stand side by side, add
// at -100 and info at 100. The add button is gray while the wait after an earlier request to this
// player lasts; a player without an entry in SummonerArenaManager has no wait.
void MessageLookPlayerInfoPanel::SetAddFriendButtonState() {
    constexpr float y = -184, side = 100;
    const Ref<Summoner> player = SummonerMgr::Instance().GetSummoner(friendInfo_->uid);
    const bool isFriend = player && player->IsFriend;
    const Ref<SummonerArena> recipient = SummonerArenaManager::Instance().GetSummonerArena(friendInfo_->uid);
    addFriendButton->SetActive(!isFriend);
    infoButton->UiRect().SetPositionUi({isFriend ? 0 : side, y});
    addFriendButton->UiRect().SetPositionUi({-side, y});
    UITools::SetButtonGray(addFriendButton.get(), recipient && recipient->SecondsLeft() > 0);
}

void MessageLookPlayerInfoPanel::OnRequestSent() {
    if (const Ref<SummonerArena> recipient =
            SummonerArenaManager::Instance().GetSummonerArena(friendInfo_->uid))
        recipient->Start();
    SetAddFriendButtonState();
}

void MessageLookPlayerInfoPanel::OnInfo() {
    // Set before the event is raised, so that its listeners already find the type Other.
    ObserveUserInfoMgr::Instance().showType = ShowUserInfoType::Other;
    Raise(LobbyEvent::LOBBY_ObserveShowUserInfoPanel, friendInfo_);
    CloseUI();
}

void MessageLookPlayerInfoPanel::OnAddFriend() {
    if (friendInfo_) AskToBeFriend(friendInfo_->uid, friendInfo_->name);
}
}   // namespace GameUI
