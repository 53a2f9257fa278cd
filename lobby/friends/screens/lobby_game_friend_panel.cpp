#include "lobby/friends/screens/lobby_game_friend_panel.h"
#include "base/string_helper.h"
#include "core/assets/prefs_data_manager.h"
#include "core/events/lobby.h"
#include "core/events/social.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/chat/chat_data.h"
#include "lobby/chat/private_chat.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/players/summoner_mgr.h"

namespace GameUI {
using E = PartnerEventDefine;

void LobbyGameFriendPanel::OnInit(UIPanel&) {
    inputField->SetValueChangeListener(bind<&This::OnInput>(this));
}
void LobbyGameFriendPanel::OnStart() { Raise(E::SET_GAME_FRIEND_ORDER); }
void LobbyGameFriendPanel::OnShow() {
    Listen<&This::Refresh>(E::REFRESH_GAME_FRIEND_LIST_VIEW);
    const bool onlyFollowed = PrefsDataManager::ReadBool("FriendFollow", false);
    followCheckBox->Set(onlyFollowed, false);
    Raise(E::FOLLOW_CHECK_UI_REQ, onlyFollowed);
}
void LobbyGameFriendPanel::OnFollowCheck(UICheckBox&, bool on) {
    PrefsDataManager::WriteData("FriendFollow", on);
    PrefsDataManager::Save();
    Raise(E::FOLLOW_CHECK_UI_REQ, on);
}

const PartnerList& LobbyGameFriendPanel::Shown() const {
    const auto& friends = PartnersMgr::Instance().GameFriend;
    return isSearch_ ? friends.SearchList : friends.OrderList;
}
void LobbyGameFriendPanel::Refresh() {
    const int count = int(Shown().size());
    const bool noFriends = count == 0 && !isSearch_ && !followCheckBox->isOn();
    hasBar->SetActive(!noFriends);
    emptyBar->SetActive(noFriends);
    onlineText->SetActive(count > 0 || (!noFriends && onlineText->Active()));
    if (noFriends) return;
    searchTip->SetActive(count == 0 && isSearch_);
    const SummonerMgr& players = SummonerMgr::Instance();
    onlineText->SetText(StringHelper::Format(LocalText("OnlineAndAllfriendDes"), players.FriendOnLineCount,
                                             players.FriendList.size()));
    gameFriendList->SetCount(count);
}
void LobbyGameFriendPanel::OnSearch() {
    if (inputField->Text().empty()) return Window::Hint("PleaseInputFriendName");
    isSearch_ = true;
    Raise(E::SEARCH_GAME_FRIEND_LIST, inputField->Text());
    Refresh();
}
void LobbyGameFriendPanel::OnClean() {
    inputField->SetText("");
    cleanBtn->SetActive(false);
    isSearch_ = false;
    Refresh();
}

// ---- A friend

void LobbyGameFriendPanel::GameFriendListUIListItemBusiness::OnRefresh() {
    const PartnerList& shown = panel_.Shown();
    if (Index() < 0 || Index() >= int(shown.size())) return;
    friend_ = shown[std::size_t(Index())];
    const GameFriendData& data = *friend_;
    levelText->SetText(std::to_string(data.Level));
    headIcon->SetSpriteAsync(data.LookFacePath, LoadType::Http);
    headFrame->SetSpriteAsync(data.HeadBoxPath);
    nameBar->SetPlayer(data.Name, data.VipLevel, data.Headgear, data.Sex, data.Auth);

    const bool actor = data.Auth == int(SocietyType::VoiceActor);
    for (UIComponent* const part :
         std::initializer_list<UIComponent*>{fansCountText.get(), playVoice.get(), focusVaBtn.get()})
        part->SetActive(actor);
    if (actor)
        fansCountText->SetText(StringHelper::Format(LocalText("VoiceActorFocusNumDes"), data.FocusCount));

    const bool ranked = data.LadderLevel >= 1;
    curNoOpenRank->SetActive(!ranked);
    highNoOpenRank->SetActive(!ranked);
    curGradeImg->SetActive(ranked);
    highGradeImg->SetActive(ranked);
    if (ranked) {
        UserRankNameIconDataMgr& ranks = UserRankNameIconDataMgr::Instance();
        curGradeImg->SetSpriteAsync(ranks.GetRankIconPathForDesc(data.LadderLevel));
        highGradeImg->SetSpriteAsync(ranks.GetRankIconPathForDesc(std::max(1, data.LadderMaxLevel)));
    }

    const int unread = PrivateChatDataMgr::Instance().GetCurrentFriendUnreadNum(data.Uid);
    redNumText->SetText(unread > 0 ? std::to_string(unread) : "");
    redPoint->SetActive(unread > 0);
    const bool away = data.State == SummonerState::OutLine;
    UITools::SetGray(*headIcon, away);
    nameBar->SetGray(away);
    followSelectedImg->SetActive(data.Follow);
    followNormalImg->SetActive(!data.Follow);
    focusSelectedImg->SetActive(data.Focus);
    focusNormalImg->SetActive(!data.Focus);
    OnUpdate(0);
}
void LobbyGameFriendPanel::GameFriendListUIListItemBusiness::OnUpdate(float) {
    if (friend_ && friend_->SummonerInfo)
        stateText->SetText(SummonerHelper::GetSummonStateString(friend_->State, *friend_->SummonerInfo));
}

void LobbyGameFriendPanel::GameFriendListUIListItemBusiness::Tell(int event) const {
    if (friend_) Raise(event, friend_->Uid);
}
void LobbyGameFriendPanel::GameFriendListUIListItemBusiness::OnFollow() { Tell(E::FOLLOW_FRIEND_UI_REQ); }
void LobbyGameFriendPanel::GameFriendListUIListItemBusiness::OnFocusVa() { Tell(E::FOCUS_VA_UI_REQ); }
void LobbyGameFriendPanel::GameFriendListUIListItemBusiness::OnHead() {
    Tell(SocialityEventDefine::ObserverNpInfoRequest);
}
void LobbyGameFriendPanel::GameFriendListUIListItemBusiness::OnChat() {
    constexpr int friendChat = 2002;
    if (!friend_) return;
    const Ref<GameFriendData> chosen = friend_;   // this row may go with its page
    UIHelper::UISkip(friendChat);
    Raise(LobbyEvent::LOBBY_Friend_OnSelected, chosen->Uid);
}
void LobbyGameFriendPanel::GameFriendListUIListItemBusiness::OnShare() {
    if (!friend_) return;
    Raise(LobbyEvent::LOBBY_SetTypeAhead,
          Format("{0}<Custom><ShareNpUid>{1}</ShareNpUid><ShareNpName>{2}</ShareNpName></Custom>",
                 LocalText("Share_NamePlate_Head"), friend_->Uid, friend_->Name));
    ChatTools::Open(*Core(), EChatTabType::Public, eChatOpenFromType::MatchRoom);
}
void LobbyGameFriendPanel::GameFriendListUIListItemBusiness::OnDelete() {
    const Ref<Summoner> known = friend_ ? SummonerMgr::Instance().GetSummoner(friend_->Uid) : nullptr;
    known ? PlayerRow::ConfirmDelete(known) : GameLogging::Error("Summoner friend is null");
}
}   // namespace GameUI
