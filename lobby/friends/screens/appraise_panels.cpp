/*
 * Lets the player rate a caught mate and, with a second button, befriend or follow that mate in
 * the same step. The base panel resets the answers, picks the mate and shows the card; the derived
 * panels decide which buttons appear and what submitting does. Mates are looked up by uid_ each
 * time, so the base OnShow must run before anything that uses it. Only the panel for voice actors
 * sends the answers, and it closes when the lobby reports success.
 */
#include "lobby/friends/screens/appraise_panels.h"
#include "core/panels/windows/window.h"
#include "lobby/friends/events.h"
#include "lobby/friends/screens/lobby_friend_tip_info_panel.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/mates/refloat_teammates_mgr.h"
#include "net/ask_lobby.h"
#include "protocol/messages/battle_end.h"

namespace GameUI {
static RefloatTeammatesMgr& Mates() { return RefloatTeammatesMgr::Instance(); }

void AppraisePanel::OnInit(UIPanel& panel) {
    // Remembered before PlaceButtons first moves the button, which needs the original place to
    // restore it.
    submitPosition_ = submitButton->UiRect().PositionUi();
    card_ = UINamePlateRefloat::Create();
    // Without a card the panel still works, which is why later uses check card_.
    if (!card_) return;
    panel.AddChild(card_.get(), "Left");
    card_->UiRect().SetPositionUi({-342, -53});
}

void AppraisePanel::OnDeinit() { UIComponent::RecycleUIComponent(std::exchange(card_, nullptr)); }

void AppraisePanel::OnShow() {
    for (std::size_t i = 0; i < tags.size(); ++i)
        if (UIRadioGroup* const group = GroupOf(i)) group->SelectRadio(0);
    uid_ = Mates().TryGetOtherUid().value_or("");
    ShowCard();
}

UIRadioGroup* AppraisePanel::GroupOf(std::size_t question) const {
    SceneObject* const group = tags[question]->Owner().Find("RadioGroup");
    return group ? group->Get<UIRadioGroup>() : nullptr;
}

RefloatTeammatesData* AppraisePanel::Mate() const {
    RefloatTeammatesData* const mate = Mates().TryGetCaughtMate(uid_);
    // An empty uid means that there was no mate to show, which isn't logged.
    if (!mate && !uid_.empty()) GameLogging::Error("Can't rate player {0}: not among the caught mates", uid_);
    return mate;
}

void AppraisePanel::ShowCard() {
    const RefloatTeammatesData* const mate = Mate();
    if (mate && card_) card_->SetInfo(NamePlateRefloatInfo::GetInfo(*mate));
}

void AppraisePanel::PlaceButtons(bool both) {
    SecondButton().SetActive(both);
    // Computed from the remembered position, so repeated calls don't add up; alone, the button
    // moves to x = 0 at the same height.
    submitButton->UiRect().SetPositionUi({both ? submitPosition_.x : 0, submitPosition_.y});
}

// ---- Ordinary players

void LobbyAppraiseNormalPanel::OnShow() {
    AppraisePanel::OnShow();
    const RefloatTeammatesData* const mate = Mates().TryGetCaughtMate(uid_);
    const Ref<Summoner> player = SummonerMgr::Instance().GetSummoner(uid_);
    // The second button is missing only for a real player who is already a friend. Computer mates
    // keep it, so it doesn't give them away.
    PlaceButtons(!(mate && !mate->IsAI && player && player->IsFriend));
}

void LobbyAppraiseNormalPanel::OnSubmit() {
    Window::Hint("RefloatTeammates_AppraiseSuc");
    BackUI();
}

void LobbyAppraiseNormalPanel::OnSubFriend() {
    const RefloatTeammatesData* const mate = Mate();
    if (!mate) return;
    // Copied because the panel is left before they are used.
    const std::string uid = uid_, name = mate->name;
    const bool isComputer = mate->IsAI;
    BackUI();
    // No request is sent for a computer mate; the player just sees the hint.
    if (isComputer) return Window::Hint("RefloatTeammates_AppraiseSubAndFriend");
    Mates().AppraiseAndFriend = true;
    AskToBeFriend(uid, name);
}

// ---- Voice actors

void LobbyAppraiseVaPanel::OnShow() {
    isLeaving_ = false;
    switchRadioGroup->SelectRadio("No");
    AppraisePanel::OnShow();
    // Needs uid_, which the base OnShow has just set. An actor who is already followed gets no
    // second button.
    PlaceButtons(!SocietyMgr::Instance().IsFocus(uid_));
    if (card_) card_->focusButton->onClick.Add(whileShown.bind<&This::OnCardFocus>(this));
    Listen<&This::OnSuccess>(SocialityEventDefine::AppraiseVaSuccess);
    Listen<&This::OnFocus>(SocialityEventDefine::RefreshFocusCountView);
}

void LobbyAppraiseVaPanel::OnSwitch(UIRadio& answer) {
    if (answer.Key != "Yes" && answer.Key != "No") return;
    isOpen_ = answer.Key == "Yes";
    // The third and fourth questions are optional and appear only with "Yes".
    for (const std::size_t more : {2, 3}) tags[more]->SetActive(isOpen_);
}

void LobbyAppraiseVaPanel::OnSubmit() {
    const RefloatTeammatesData* const mate = Mate();
    if (!mate) return;
    if (mate->IsAI) {
        GameLogging::Error("Can't rate a computer player");
        return CloseUI();
    }
    GameMsg::EvaluateBattleRequest request;
    request.TargetId = uid_;
    // Sends two numbers, or four if all questions are open. Each is the place of the chosen radio,
    // counted from 1: the third gives 3. With no choice or no group it is 0, so later answers keep
    // their position.
    for (std::size_t i = 0; i < (isOpen_ ? tags.size() : 2); ++i) {
        const UIRadioGroup* const group = GroupOf(i);
        int point = 0;
        for (int place = 1; group && place <= group->Count(); ++place)
            if (group->Radios()[place - 1]->Selected()) point = place;
        request.Evainfo.push_back(point);
    }
    TellLobby(request);
}

void LobbyAppraiseVaPanel::OnSubFocus() {
    // A rating that failed can be sent again; the event would then end the following.
    const bool follows = SocietyMgr::Instance().IsFocus(uid_);
    // Set before the rating is sent, so that OnSuccess already finds it and leaves out the plain
    // hint.
    Mates().IsAppraiseAndFocusVa = !follows;
    OnSubmit();
    if (!follows) Raise(PartnerEventDefine::FOCUS_VA_UI_REQ, uid_);
}

// Going back still sends the rating, but without a hint of success.
void LobbyAppraiseVaPanel::OnBack() {
    isLeaving_ = true;
    OnSubmit();
    BackUI();
}

void LobbyAppraiseVaPanel::OnSuccess() {
    if (!isLeaving_ && !Mates().IsAppraiseAndFocusVa) Window::Hint("RefloatTeammates_AppraiseSuc");
    BackUI();
}

void LobbyAppraiseVaPanel::OnCardFocus() { Raise(PartnerEventDefine::FOCUS_VA_UI_REQ, uid_); }

// Stored in the mate because the card is drawn from it. The event may concern another mate than
// the one shown; then the card is redrawn unchanged.
void LobbyAppraiseVaPanel::OnFocus(const FocusVaArgs& changed) {
    RefloatTeammatesData* const mate = Mates().TryGetCaughtMate(changed.uid);
    if (!mate) return GameLogging::Error("Can't follow player {0}: not among the caught mates", changed.uid);
    mate->Focus = changed.focus;
    mate->FocusCount = changed.vaFansNum;
    ShowCard();
}
}   // namespace GameUI
