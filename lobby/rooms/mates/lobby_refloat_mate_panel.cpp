/*
 * Drives the panel from the throw of the ball to the invitation of a mate. A catch raises
 * CatchTeammatesUpdateView, which starts the spinning ball; a timer then swaps it for the cards,
 * while a reconnection goes straight to them. The mates are taken from RefloatTeammatesMgr into
 * mates_, whose entries the rows show. Invite sends the request, and the answer, which carries
 * just a code, is matched with lastInvitedId_ before the room's screen is told through
 * ShowWaitInviteeArea.
 */
#include "lobby/rooms/mates/lobby_refloat_mate_panel.h"
#include "core/panels/windows/window.h"
#include "core/sound/wwise_controller.h"
#include "core/ui/ui_tools.h"
#include "lobby/friends/events.h"
#include "lobby/friends/partner_args.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/mates/events.h"
#include "lobby/rooms/mates/mate_catching.h"
#include "lobby/rooms/mates/refloat_teammates_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/windows/goods_row.h"
#include "net/ask_lobby.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/messages/answer_codes.h"

namespace GameUI {
using namespace GameMsg;
namespace Event = RefloatMateEventDefine;

static RefloatTeammatesMgr& Mates() { return RefloatTeammatesMgr::Instance(); }

void LobbyRefloatMatePanel::OnShow() {
    Listen<&This::OnInviteCaughtRoleBack>(Event::InviteCaughtRoleBack);
    Listen<&This::OnInviteCaughtAIBack>(Event::InviteCaughtAIBack);
    Listen<&This::ShowRefloating>(Event::CatchTeammatesUpdateView);
    Listen<&This::OnRefloatTeammatesReconnectUpdateView>(Event::RefloatTeammatesReconnectUpdateView);
    Listen<&This::OnRefreshFocusCountView>(SocialityEventDefine::RefreshFocusCountView);
}

void LobbyRefloatMatePanel::OnHide() {
    AnySDK::Instance().StopPlayAudio();
    inviteFailed_ = false;
}

// ---- The throw

void LobbyRefloatMatePanel::Play(UIFxImage& effect, int id) {
    effect.SetActive(true);
    effect.Play(id);
}

void LobbyRefloatMatePanel::ShowRefloating() {
    // The flag outlives a reconnection's cards, so a real throw has to clear it; otherwise its
    // sound and the effects of its cards would be left out.
    isReconnected_ = false;
    AnySDK::Instance().StopPlayAudio();
    refloatingView->SetActive(true);
    resultView->SetActive(false);
    ShowBallPictures();
    ball->SetActive(true);
    ball->PlayAnim();
    WwiseHelper::PostUISoundEvent("ui_spinball");
    Play(*loopEffect, 1208);
    Play(*timeEffect, 1206);

    // With mates in the dictionary the end effect starts at 2900, just before the cards replace
    // the ball at 3000. With none there is no end effect, and the ball spins for AnimationTime,
    // multiplied by 1000 to fit the timer's scale.
    const bool hasCaught = !Mates().CatchMateDic().empty();
    if (hasCaught) Core()->Timer().AddTimer(2900, whileShown.bind<&This::OnNearlyCaught>(this));
    Core()->Timer().AddTimer(hasCaught ? 3000 : int(RefloatTeammatesMgr::AnimationTime * 1000),
                             whileShown.bind<&This::OnCatchTeammatesSuccess>(this));
}

void LobbyRefloatMatePanel::ShowBallPictures() {
    const auto& places = ball->lstImage();
    const auto pictures = Mates().GetBallData(int(places.size()));
    if (pictures.size() != places.size()) return;
    for (std::size_t i = 0; i < places.size(); ++i) {
        places[i]->SetIcon(Core()->Resource().GetRes<Sprite>(pictures[i].path));
        places[i]->SetName(LocalText(pictures[i].name));
    }
}

void LobbyRefloatMatePanel::OnNearlyCaught() { Play(*endEffect, 1207); }

void LobbyRefloatMatePanel::OnRefloatTeammatesReconnectUpdateView() {
    isReconnected_ = true;
    OnCatchTeammatesSuccess();
}

void LobbyRefloatMatePanel::OnCatchTeammatesSuccess() {
    ball->SetActive(false);
    for (const auto* const effect : {&loopEffect, &endEffect, &timeEffect}) (*effect)->SetActive(false);
    if (!isReconnected_) WwiseHelper::PostUISoundEvent("ui_spinball_2");
    mates_.clear();
    // An empty dictionary leaves no cards to show: MateCatching gets GoBack, for which it just
    // refreshes its button and clocks, and the panel closes.
    if (Mates().CatchMateDic().empty()) {
        Window::Hint("RefloatTeammates.RefloatNothing");
        Raise(Event::ShowWaitInviteeArea, ShowWaitType::GoBack);
        return CloseUI();
    }
    // Players who invited this one are kept in the same dictionary, marked From_Doc when their
    // data arrives. They weren't caught, so they get no card.
    for (const auto& [uid, mate] : Mates().CatchMateDic())
        if (mate.FromType != ETypeRefloatType::From_Doc)
            mates_.push_back(NamePlateRefloatInfo::GetInfo(mate));
    refloatingView->SetActive(false);
    resultView->SetActive(true);
    constexpr int maxCentered = 3;
    GoodsRow::Arrange(*mateList, int(mates_.size()), maxCentered);
    RefreshChangeClock();
}

// ---- Catching others, or giving up

void LobbyRefloatMatePanel::RefreshChangeClock() {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    auto* const clock = changeClockText->Owner().Get<UIClockText>();
    // Without a player, a cooldown or a clock component there is nothing to count down, so the
    // button is made available at once. Otherwise it stays grey until the clock calls ShowChange,
    // which also puts the label back.
    if (!player || !player->IsRefloatCD() || !clock) return ShowChange();
    UITools::SetButtonGray(changeButton.get(), true);
    clock->SetClock(player->SummonerInfo->RefloatCD(), ClockType::Seconds, bind<&This::ShowChange>(this),
                    "{0}");
    clock->StartClock();
}

void LobbyRefloatMatePanel::ShowChange() {
    UITools::SetButtonGray(changeButton.get(), false);
    changeClockText->SetText(LocalText("RefloatTeammates_ChangeAnotherGroup"));
}

void LobbyRefloatMatePanel::OnChangeBtnClick() {
    // The next mates are new, so an earlier refusal mustn't keep their cards from playing the
    // effect.
    inviteFailed_ = false;
    MateCatching::Catch();
}

void LobbyRefloatMatePanel::OnBackBtnClick() {
    // With None, Invite sends neither kind of request until another catch sets the type again.
    Mates().Type = RefloatTeammatesArgs::None;
    CloseUI();
}

// ---- Inviting a mate

void LobbyRefloatMatePanel::Invite(const NamePlateRefloatInfo& mate) {
    const Ref<MobaRoom::Room> room = MobaRoom::RoomMgr::Instance().CurRoom();
    if (!room) return GameLogging::Error("Can't invite a mate: there is no room");
    const auto members = room->RoomInfo->Summoners();
    const auto isCaught = [](const Ref<Summoner>& member) { return !member->SummonerInfo->CatchUid.empty(); };
    // A room takes one caught mate and five players at most. With four members, none of whom has a
    // CatchUid, the request goes out; otherwise the click is dropped without a hint.
    if (std::ranges::any_of(members, isCaught) || room->RoomInfo->SummonerCount() >= 5) return;
    AnySDK::Instance().StopPlayAudio();
    if (Mates().Type == RefloatTeammatesArgs::RealRole) {
        InviteCaughtRoleRequest request;
        request.RoomId = std::to_string(room->InstanceID());
        request.Password = room->RoomInfo->Password;
        request.TargetId = mate.RoleId;
        // The answer names no player, so the id is kept for the handlers below. It changes only
        // when AskLobby returns true.
        if (AskLobby(request)) lastInvitedId_ = mate.RoleId;
    } else if (Mates().Type == RefloatTeammatesArgs::AI) {
        if (AskLobby<&InviteCaughtAIRequest::NpId>(mate.NpId)) lastInvitedId_ = std::to_string(mate.NpId);
    }
}

void LobbyRefloatMatePanel::OnInvited(const std::string& id) {
    Window::Hint("RefloatTeammates_InviteSuccess");
    // Must precede the event: MateCatching looks the mate up by CurInviteeUid while it handles
    // InviterSucc.
    Mates().CurInviteeUid = id;
    Mates().Type = RefloatTeammatesArgs::None;
    Raise(Event::ShowWaitInviteeArea, ShowWaitType::InviterSucc);
    CloseUI();
}

void LobbyRefloatMatePanel::OnInviteCaughtAIBack(int code) {
    if (code == 0) OnInvited(lastInvitedId_);
}

void LobbyRefloatMatePanel::OnInviteCaughtRoleBack(int code) {
    const auto mate = std::ranges::find(mates_, lastInvitedId_, &NamePlateRefloatInfo::RoleId);
    if (mate == mates_.end())
        return GameLogging::Error("Invited player {0} isn't among the caught mates", lastInvitedId_);
    // Set before RefreshAll below, whose rows would otherwise play their effects again because of
    // one failed invitation.
    inviteFailed_ = code != 0;
    if (code == 0) return OnInvited(lastInvitedId_);

    // Maps the lobby's refusals to a hint and a state for the card. Offline, for example, shows
    // its hint and sets OutLine, and the refresh then greys both the button and the card.
    // OtherMatch keeps the state None: the hint appears, but the mate can be invited again. A code
    // outside the table is shown as a number.
    constexpr struct {
        int code;
        const char* hint;
        RTRefuseType state;   // the mate's
    } reasons[] = {{AnswerCode::Fights, "RefloatTeammates_InviteFighting", RTRefuseType::Fighting},
                   {AnswerCode::Offline, "RefloatTeammates_InviteOutLine", RTRefuseType::OutLine},
                   {AnswerCode::OtherMatch, "RefloatTeammates_InviteDiffMatch", RTRefuseType::None},
                   {AnswerCode::InTeam, "RefloatTeammates_InviteTeaming", RTRefuseType::Teaming}};
    const auto* const reason = std::ranges::find(reasons, code, [](const auto& row) { return row.code; });
    if (reason == std::end(reasons)) return Window::Hint(std::to_string(code));
    Window::Hint(reason->hint);
    if (reason->state == RTRefuseType::None) return;
    mate->Type = reason->state;
    mateList->RefreshAll();
}

void LobbyRefloatMatePanel::OnRefreshFocusCountView(const FocusVaArgs& follow) {
    const auto mate = std::ranges::find(mates_, follow.uid, &NamePlateRefloatInfo::RoleId);
    if (mate == mates_.end()) return;
    mate->Focus = follow.focus;
    mate->FocusCount = follow.vaFansNum;
    // Rows follow the order of mates_, so the distance from its beginning is the row's index.
    mateList->RefreshAtIndex(int(mate - mates_.begin()));
}

// ---- A card

void LobbyRefloatMatePanel::MateListUIListItemBusiness::OnInit() {
    card_ = UINamePlateRefloat::Create();
    if (!card_) return;
    Item()->AddChild(card_.get(), "NpArea");
    card_->UiRect().SetScale({0.85f, 0.85f, 1});
    card_->focusButton->onClick.Add(bind<&MateListUIListItemBusiness::OnFocusBtnClick>(this));
}

void LobbyRefloatMatePanel::MateListUIListItemBusiness::OnDispose() {
    // card_ is emptied before the card is recycled, so the row keeps no reference to it.
    UIComponent::RecycleUIComponent(std::exchange(card_, nullptr));
}

void LobbyRefloatMatePanel::MateListUIListItemBusiness::OnRefresh() {
    const NamePlateRefloatInfo& mate = Info();
    // The mate's state is the index, so the texts must stand in the order of RTRefuseType, with
    // None as 0.
    constexpr const char* texts[] = {"RefloatTeammates_InviteDes", "RefloatTeammates_InviteOutLineDes",
                                     "RefloatTeammates_InviteTeamingDes",
                                     "RefloatTeammates_InviteFightingDes"};
    const bool isAvailable = mate.Type == RTRefuseType::None;
    UITools::SetButtonGray(inviteButton.get(), !isAvailable);
    inviteButtonText->SetText(LocalText(texts[int(mate.Type)]));
    if (!card_) return;
    card_->SetInfo(mate);
    // Only a mate who is offline gets a grey card; one who is teaming or fighting just has the
    // button greyed.
    card_->SetGray(mate.Type == RTRefuseType::OutLine);
    if (isAvailable && !panel.isReconnected_ && !panel.inviteFailed_) card_->PlayFx();
}

void LobbyRefloatMatePanel::MateListUIListItemBusiness::OnInviteBtnClick() { panel.Invite(Info()); }

void LobbyRefloatMatePanel::MateListUIListItemBusiness::OnFocusBtnClick() {
    Raise(PartnerEventDefine::FOCUS_VA_UI_REQ, Info().RoleId);
}
}   // namespace GameUI
