#include "lobby/mail/message_panels.h"
#include "core/settings/define_config_mgr.h"
#include "core/ui/ui_tools.h"
#include "lobby/chat/events.h"
#include "lobby/friends/screens/lobby_friend_tip_info_panel.h"
#include "lobby/friends/summoner_arena.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/events.h"
#include "lobby/profile/rank_names.h"
#include "lobby/rooms/events.h"
#include "lobby/settings/events.h"
#include "lobby/shop/recharge_ui_data.h"

namespace GameUI {
// ---- Pictures

void MessageImgPanel::OnShow() {
    pageMask->SetInteractable(false);   // only the buttons turn the pages
    Listen<&MessageImgPanel::OnPictures>(LobbyEvent::LOBBY_COMMON_WINDOW_IMG_LIST);
    RefreshButtons();
}

void MessageImgPanel::OnHide() {
    images_.clear();
    list->SetCount(0);
    titleText->SetText("");
}

void MessageImgPanel::OnPictures(const MessageImgArgs& args) {
    titleText->SetText(args.str);
    images_.insert(images_.end(), args.ImgList.begin(), args.ImgList.end());
    list->Show(images_);
    curPage_ = 1;
    RefreshButtons();
}

void MessageImgPanel::RefreshButtons() {
    leftButton->SetActive(curPage_ > 1);
    rightButton->SetActive(curPage_ < int(images_.size()));
}

void MessageImgPanel::Turn(int step) {
    const int page = curPage_ + step;
    if (pageMask->isScrolling() || page < 1 || page > int(images_.size())) return;
    curPage_ = page;
    pageMask->SetCurrentPage(page - 1);
    RefreshButtons();
}

void MessageImgPanel::MessageImgIndex::OnRefresh() { image->SetSprite(Entry(messageImgPanel.images_).get()); }

// ---- A player

void MessageLookPlayerInfoPanel::OnShow() {
    const auto parameter = GetIntentValue(viewedPlayer);
    friendInfo_ = parameter.info;
    if (!friendInfo_) return;
    Listen<&This::SetAddFriendButtonState>(LobbyEvent::ROOM_PUB_CHAT_ADD_FRIEND_STATE);
    Listen<&This::OnRequestSent>(LobbyEvent::LOBBY_FRIEND_REQUESTMAKERESPONSE);
    const UserBaseInfoData& player = *friendInfo_;
    constexpr int maxLevel = 30;
    nameText->SetText(RechargeUIDataMgr::GetVipPrivilegeName(player.vipLevel, player.name, true, true, true));
    levelText->SetText(LocalText(player.level >= maxLevel ? "Chat.LevelFull" : "Chat.Level", player.level));
    if (DefineConfigMgr::SupportVIP) vipText->SetText(std::to_string(player.vipLevel));
    teamText->SetText(player.legionName.empty() ? LocalText("Personal.NoLegionName") : player.legionName);
    rankStateText->SetText(
        UserRankNameIconDataMgr::Instance().GetRankName(player.ladderLevel, player.ladderStatusFlag));
    rankStateIcon->SetActive(bool(parameter.rankSprite));
    rankStateIcon->SetSprite(parameter.rankSprite);
    SetAddFriendButtonState();
}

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
    ObserveUserInfoMgr::Instance().showType = ShowUserInfoType::Other;
    Raise(LobbyEvent::LOBBY_ObserveShowUserInfoPanel, friendInfo_);
    CloseUI();
}

void MessageLookPlayerInfoPanel::OnAddFriend() {
    if (friendInfo_) AskToBeFriend(friendInfo_->uid, friendInfo_->name);
}
}   // namespace GameUI
