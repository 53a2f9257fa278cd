/*
 * Fills rows from a PartnerData and turns their clicks into events that carry the player's uid.
 * Show keeps the data in shown_, which the click handlers read later, so before the first Show and
 * after OnDispose they have no player to act on. CompanionRow::Show runs the base version first
 * and then adds ranks, unread messages and state. Rows are used again for other players, which is
 * why both versions set visibility in both directions and don't rely on what was there before.
 */
#include "lobby/friends/screens/partner_rows.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/chat/chat_data.h"
#include "lobby/chat/private_chat.h"
#include "lobby/common/jumps.h"
#include "lobby/friends/events.h"
#include "lobby/friends/screens/lobby_friend_tip_info_panel.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/runes/events.h"

namespace GameUI {
namespace Event = PartnerEventDefine;

void PartnerRow::Show(const Ref<PartnerData>& partner) {
    // Holds a reference to the shared data and not a copy, so OnUpdate and the click handlers see
    // changes made to it after this call.
    shown_ = partner;
    const PartnerData& data = *partner;
    levelText->SetText(std::to_string(data.Level));
    PlayerRow::ShowHead(*headIcon, *headFrame, data);
    nameBar->SetPlayer(data);
    const bool isOffline = data.State == SummonerState::OutLine;
    UITools::SetGray(*headIcon, isOffline);
    nameBar->SetGray(isOffline);

    const bool isVoiceActor = data.IsVoiceActor();
    for (UIComponent* const part : std::initializer_list<UIComponent*>{fansCountText.get(), playVoice.get()})
        part->SetActive(isVoiceActor);
    // The voice and the fan count are left alone for other players, since both parts have just
    // been hidden.
    if (isVoiceActor) {
        fansCountText->SetText(LocalText("VoiceActorFocusNumDes", data.FocusCount));
        playVoice->SetVoiceInfo(data.VoiceLength, data.VoicePath, UIPlayVoice::voiceType);
    }
    focusSelectedImage->SetActive(data.Focus);
    focusNormalImage->SetActive(!data.Focus);
}

void PartnerRow::RaiseForPlayer(EventWith<std::string> event) const {
    if (shown_) Raise(event, shown_->Uid);
}

void PartnerRow::OnFocusVa() { RaiseForPlayer(Event::FOCUS_VA_UI_REQ); }
void PartnerRow::OnHead() { RaiseForPlayer(SocialityEventDefine::ObserverNpInfoRequest); }

// Hides the base version and isn't virtual, so a derived row that needs ranks and state must call
// this one.
void CompanionRow::Show(const Ref<PartnerData>& partner) {
    PartnerRow::Show(partner);
    const PartnerData& data = *partner;
    const bool ranked = data.LadderLevel >= 1;
    currentNoOpenRankText->SetActive(!ranked);
    highNoOpenRankText->SetActive(!ranked);
    currentGradeImage->SetActive(ranked);
    highGradeImage->SetActive(ranked);
    if (ranked) {
        UserRankNameIconDataMgr& ranks = UserRankNameIconDataMgr::Instance();
        currentGradeImage->SetSpriteAsync(ranks.GetRankIconPathForDesc(data.LadderLevel));
        // The best rank is raised to at least 1, because a ranked player's maximum may still be 0.
        // For example, level 3 with a maximum of 0 asks for the icons of 3 and 1.
        highGradeImage->SetSpriteAsync(ranks.GetRankIconPathForDesc(std::max(1, data.LadderMaxLevel)));
    }
    const int unread = PrivateChatDataMgr::Instance().GetCurrentFriendUnreadNum(data.Uid);
    redNumText->SetText(unread > 0 ? std::to_string(unread) : "");
    redPoint->SetActive(unread > 0);
    followSelectedImage->SetActive(data.Follow);
    followNormalImage->SetActive(!data.Follow);
    // Sets the state text at once, so that the row doesn't show the previous player's state until
    // the next update.
    OnUpdate(0);
}

void CompanionRow::OnUpdate(float) {
    // The state text is made again on each update because it is worked out from the state and
    // SummonerInfo, which can change while the row is shown.
    if (shown_ && shown_->SummonerInfo)
        stateText->SetText(SummonerHelper::GetSummonStateString(shown_->State, *shown_->SummonerInfo));
}

void CompanionRow::OnFollow() { RaiseForPlayer(Event::FOLLOW_FRIEND_UI_REQ); }

void CompanionRow::OnChat() {
    if (!shown_) return;
    const Ref<PartnerData> chosen = shown_;   // this row may disappear with its page
    // Players in these rows needn't be friends. For others the request window opens instead of the
    // chat.
    if (!SummonerMgr::Instance().ContainsFriend(chosen->Uid)) return AskToBeFriend(chosen->Uid, chosen->name);
    UIHelper::UISkip(friendChatJump);
    Raise(LobbyEvent::LOBBY_Friend_OnSelected, chosen->Uid);
}

void CompanionRow::OnShare() {
    if (!shown_) return;
    // Puts the text in the chat input before the chat opens. For uid 7 and the name Ann, the
    // localized heading is followed by a Custom tag holding ShareNpUid 7 and ShareNpName Ann.
    Raise(LobbyEvent::LOBBY_SetTypeAhead,
          Format("{0}<Custom><ShareNpUid>{1}</ShareNpUid><ShareNpName>{2}</ShareNpName></Custom>",
                 LocalText("Share_NamePlate_Head"), shown_->Uid, shown_->name));
    ChatTools::Open(*Core(), EChatTabType::Public, eChatOpenFromType::MatchRoom);
}

void CompanionRow::OnDelete() {
    // PartnerData isn't enough to delete a friend: the confirmation needs the Summoner, which may
    // be unknown even though the row has a player.
    const Ref<Summoner> player = shown_ ? SummonerMgr::Instance().GetSummoner(shown_->Uid) : nullptr;
    if (player)
        PlayerRow::ConfirmDelete(player);
    else
        GameLogging::Error("Can't delete a friend: no player selected");
}
}   // namespace GameUI
