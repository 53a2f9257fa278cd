/*
 * Runs four red envelope screens: creating one, opening one, the history list and the details of
 * one. They work together through LobbyEvent events and panels opened by name, and share the
 * envelopes held by Legion(). Taking a share goes from OnOpen or a history row's OnItem to a
 * request event, and a callback event brings the result to ShowResult. Creating works on a draft
 * that Refresh checks after a change to its numbers. OnShow registers the listeners before it
 * shows or requests envelopes.
 */
#include "lobby/legion/screens/lucky_money_panels.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "core/ui/ui_tools.h"
#include "lobby/common/top_bar.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/legion/events.h"
#include "lobby/legion/legion_requests.h"
#include "lobby/legion/lucky_money_business.h"
#include "lobby/legion/screens/lobby_legion_info_panel.h"
#include "lobby/legion/screens/lobby_legion_panel.h"
#include "lobby/profile/rank_names.h"
#include "lobby/windows/rule_data.h"
#include "protocol/messages/legion_envelopes.h"

namespace GameUI {
namespace Event = LobbyEvent;
using Envelope = LegionLuckyMoneyInfoData;
using Range = Envelope::Range;

static void ShowRules() {
    UIHelper::ShowPanel("LobbyCommonRuleDesPanel", {ruleIndex = ERuleType::LegionLuckyMoney});
}

void SenderView::Show(const LegionLuckyMoneyPlayerName& player) const {
    ShowFace(*head, *frame, LegionFace::HeadPath(player.lookFace), LegionFace::HeadBoxPath(player.headFrame));
    name->SetPlayer(player);
}

// ---- Creating one

static void EnableButtons(UIButton& down, UIButton& up, Range range) {
    // Lowest greys the down button, Highest the up button, and NoChoice both; another range leaves
    // both usable.
    UITools::SetButtonGray(&down, range == Range::Lowest || range == Range::NoChoice);
    UITools::SetButtonGray(&up, range == Range::Highest || range == Range::NoChoice);
}

void LobbySendLuckyMoneyPanel::Value::Show(const std::string& value, Range range) const {
    text->SetText(value);
    EnableButtons(*downButton, *upButton, range);
    UITools::SetButtonGray(moreButton.get(), range == Range::Highest || range == Range::NoChoice);
}

void LobbySendLuckyMoneyPanel::OnShow() {
    Listen<&This::OnRank>(Event::LEGION_INFOPANEL_REFRESH_Req_DonRank);
    Listen<&This::Refresh>(Event::LEGION_UPDATE_VIEW);   // a new day may have begun
    Begin(LuckyMoneyType::EMoney);
}

void LobbySendLuckyMoneyPanel::Begin(LuckyMoneyType type) {
    // Starts from a fresh default, so switching the currency discards the numbers and the message
    // entered before.
    info_ = Envelope::CreateDefault(type);
    messageInput->SetText(info_->Blessings);
    const bool usesDiamonds = type == LuckyMoneyType::EMoney;
    icon.Show(type);
    back.Show(type);
    UITools::SetGray(*emoneyImage, !usesDiamonds);
    UITools::SetGray(*cmoneyImage, usesDiamonds);
    constexpr int toFrontActionId = 2506, toBackActionId = 2505;
    // front refers to one of the two members itself, which lets the loop compare addresses to give
    // that layer the front action and the other one the back action. A copy would match neither.
    const auto& front = usesDiamonds ? uaELayer : uaCLayer;
    front->UiRect().SiblingAsLast();
    for (const auto* const layer : {&uaELayer, &uaCLayer})
        if (auto* const action = (*layer)->GetTool<UAComponent>())
            action->Play(layer == &front ? toFrontActionId : toBackActionId, 1);
    Refresh();
}

void LobbySendLuckyMoneyPanel::OnChangeType() {
    Begin(info_->LuckyMoneyTypeValue == LuckyMoneyType::EMoney ? LuckyMoneyType::Pebble
                                                               : LuckyMoneyType::EMoney);
}

void LobbySendLuckyMoneyPanel::Change(int& number, int step) {
    // number refers into the draft, and no bounds are applied here; Refresh passes the result to
    // the Check methods. A total of 100 with step -10 is 90 when its check runs.
    number += step;
    Refresh();
}

void LobbySendLuckyMoneyPanel::Refresh() {
    Envelope& envelope = *info_;
    // Each Check call stands before the text of its number, so the text shows the value as the
    // check leaves it.
    const Range sums = envelope.CheckSumNum();   // the shares depend on it
    sum.Show(std::to_string(envelope.SumNum), sums);
    const auto* const limits =
        LegionLuckyMoneyLimitConfigDataMgr::Instance().GetItemData(envelope.LuckyMoneyTypeValue);
    // Without a limit entry the factor is 0. With toActive 2 and a total of 50, the text says 100.
    getLegionActiveText->SetText(
        LocalText("Legion.LuckyMoney.WillChangeToActive", (limits ? limits->toActive : 0) * envelope.SumNum));
    const Range counts = envelope.CheckCount();
    pieces.Show(LocalText("Legion.LuckyMoney.LimitPieceCount", envelope.PieceNum), counts);
    const Range levels = envelope.CheckLevel();
    reqLevelText->SetText(LocalText("Legion.LuckyMoney.LimitLv", envelope.Level));
    EnableButtons(*reqLevelDownButton, *reqLevelUpButton, levels);
    const Range activities = envelope.CheckActive();
    active.Show(std::to_string(envelope.WeeklyActivity), activities);
    const Range ranks = envelope.CheckLadderLv();
    reqLadderLevelText->SetText(UserRankNameIconDataMgr::Instance().GetRankNameForLegion(envelope.RankLevel));
    EnableButtons(*reqLadderLevelDownButton, *reqLadderLevelUpButton, ranks);

    const int left = envelope.CheckSendState();
    // For diamonds without VIP, the text asks for VIP instead of giving the remaining sends, and
    // the countdown stays hidden even if none are left. With pebbles and left at 0, the button is
    // grey and the countdown shows.
    const bool needsVip = envelope.LuckyMoneyTypeValue == LuckyMoneyType::EMoney &&
                          UserInfoManager::Instance().vipLevel.Value() < 1;
    remainTimeText->SetText(needsVip ? LocalText("Legion.LuckyMoney.NeedsVip")
                                     : LocalText("Legion.LuckyMoney.RemainTime", left));
    UITools::SetButtonGray(sendButton.get(), left < 1);
    countDownText->SetActive(left < 1 && !needsVip);
}

void LobbySendLuckyMoneyPanel::OnUpdate() {
    if (!countDownText->Active()) return;
    countDownText->SetText(
        LocalText("Legion.LuckyMoney.CountDown",
                  LobbyTimerFormat::SetClockFormat(LobbyTimerFormat::FirstWinResetTimes())));
}

void LobbySendLuckyMoneyPanel::OnRanks() {
    Core()->UI().Show("LobbyLegionMoreLadderLevelPanel", {selectedRank = info_->RankLevel});
}

void LobbySendLuckyMoneyPanel::OnRank(int level) {
    // A negative level leaves the requirement as it was, while 0 is a real value and replaces it.
    if (level >= 0) info_->RankLevel = level;
    Refresh();
}

void LobbySendLuckyMoneyPanel::OnRule() { ShowRules(); }

void LobbySendLuckyMoneyPanel::OnSend() {
    const std::string& text = messageInput->Text();
    // npos results from an empty text as well as from one made of spaces, so both get the hint.
    // The checks run before the draft is touched, and a refusal leaves the panel open for
    // corrections.
    if (text.find_first_not_of(' ') == text.npos) return Window::Hint("Legion.LuckyMoney.NeedsWishes");
    if (!CheckText(text)) return;
    // Each share needs at least one unit: a total of 5 for 10 shares is refused, 10 for 10 passes.
    if (info_->SumNum < info_->PieceNum) return Window::Hint("Legion.LuckyMoney.NumLessThanPiece");
    info_->Blessings = text;
    // The event carries the draft itself, so the message has to be stored in it first.
    Raise(Event::LEGION_RED_OnSendLuckyMoney, info_);
    CloseUI();
}

// ---- Opening one

void LobbyGetLuckyMoneyPanel::UISelectReplyBusiness::OnSelected(int index) {
    // Replies are numbered from 1 and choices from 0, so choice 0 reads reply 1. The text also
    // replaces what is in the input field.
    const std::string reply = LegionLuckyMoneyReplyDataMgr::Content(index + 1);
    nameText->SetText(reply);
    panel_.messageInput->SetText(reply);
}

void LobbyGetLuckyMoneyPanel::OnInit(UIPanel&) {
    Limit(messageInput, 30);
    replies->CreateBusinessHandler = [] { return make<UISelectRunePageItemBusiness>(); };
    replies->SetUiSelectBusiness(make<UISelectReplyBusiness>(*this));
    replies->SetCount(std::max(0, LegionLuckyMoneyReplyDataMgr::Instance().GetItemCount()));
}

void LobbyGetLuckyMoneyPanel::OnShow() {
    Listen<&This::ShowResult>(Event::LEGION_RED_GetLuckyMoneyCallback_ViewRefresh);
    Listen<&This::CloseUI>(Event::LEGION_RED_OnQueryInfoCallback_ViewRefresh);
    Listen<&This::Next>(Event::LEGION_RED_OnSendGetLuckyMoneyCallback_Fail);
    Listen<&This::Next>(Event::LEGION_RED_OnPushNewRed_ShowRed);
    UserInfoManager::Instance().UserState.AddListener(whileShown.bind<&This::OnUserState>(this));
    // Next returns at once while the result is visible, so an earlier result has to be hidden
    // before the call below.
    resultAndReply->SetActive(false);
    const auto share = GetIntentValue(takenEnvelope);
    // The share gives the amount and currency, while sender and wishes come from the full
    // envelope, looked up by id. Without a share or such an envelope, the panel turns to the
    // waiting ones.
    info_ = share ? Legion().FindLuckyMoney(share->RedId) : nullptr;
    if (info_)
        ShowResult(*share);
    else
        Next();
}

void LobbyGetLuckyMoneyPanel::OnUserState(UIEnum::UserState now) {
    if (now == UIEnum::UserState::Lobby_SureMatch) CloseUI();
}

void LobbyGetLuckyMoneyPanel::Next() {
    // Keeps a visible result in place when a new envelope is pushed or a request fails.
    if (resultAndReply->Active()) return;
    // Envelopes the player already has a share of are dropped from the back until another one is
    // found. The one shown stays in the list, so OnOpen and OnSkip erase it themselves; otherwise
    // Next would pick it again.
    auto& waiting = Legion().lstLegionLuckyMoneyShowReadyToGet;
    while (!waiting.empty() && waiting.back()->IsSelfGet) waiting.pop_back();
    if (waiting.empty()) return CloseUI();
    info_ = waiting.back();
    closed.Show(info_->LuckyMoneyTypeValue);
    uaComponent->SetActive(true);
    if (auto* const action = uaComponent->GetTool<UAComponent>()) action->Play(1);
}

void LobbyGetLuckyMoneyPanel::OnOpen() {
    if (!info_) return;
    // Both steps come before the request: ShowResult compares opened_ with the arriving share, and
    // a failure event calls Next, which must not find this envelope still waiting.
    opened_ = info_;
    std::erase(Legion().lstLegionLuckyMoneyShowReadyToGet, info_);
    if (info_->CheckGetLimit())
        Raise(Event::LEGION_RED_OnSendGetLuckyMoney, info_->RedId);
    else
        Next();
}

void LobbyGetLuckyMoneyPanel::OnSkip() {
    std::erase(Legion().lstLegionLuckyMoneyShowReadyToGet, info_);
    Next();
}

void LobbyGetLuckyMoneyPanel::ShowResult(const Envelope& share) {
    constexpr struct {
        int loop, open;
    } diamonds{1233, 1235}, pebbles{1234, 1236};
    const auto& effects = share.LuckyMoneyTypeValue == LuckyMoneyType::EMoney ? diamonds : pebbles;
    // If A was opened and a push then made Next show B, the result for A matches opened_ and puts
    // info_ back to A, so the wishes and the reply belong to A.
    if (opened_ && opened_->RedId == share.RedId) info_ = opened_;   // info_ may be a newer envelope by now
    uaComponent->SetActive(false);
    resultAndReply->SetActive(true);
    replies->SelectIndex(0);
    numText->SetText(std::to_string(share.SumNum));
    result.Show(share.LuckyMoneyTypeValue);
    icon.Show(share.LuckyMoneyTypeValue);
    loopEff->Play(effects.loop);
    openEff->Play(effects.open);
    if (!info_) return;
    blessingText->SetText(info_->Blessings);
    sender.Show(info_->Name);
}

bool LobbyGetLuckyMoneyPanel::Reply() {
    const std::string& text = messageInput->Text();
    if (!info_ || !CheckText(text)) return false;
    LegionRequests::AskInTurn<&GameMsg::LegionReplyRedEnvelopeRequest::RedId,
                              &GameMsg::LegionReplyRedEnvelopeRequest::ReplyContent>(info_->RedId, text);
    return true;
}

void LobbyGetLuckyMoneyPanel::OnReply() {
    // A refused text keeps the result open for another try.
    if (Reply()) OnCloseResult();
}

void LobbyGetLuckyMoneyPanel::OnLook() {   // the details replace this panel once they arrive
    // The outcome is ignored: the details are requested even if the text was refused.
    Reply();
    if (info_) Raise(Event::LEGION_RED_OnQueryInfo, info_->RedId);
}

void LobbyGetLuckyMoneyPanel::OnCloseResult() {
    // Must come before Next, which does nothing while the result is visible.
    resultAndReply->SetActive(false);
    Next();
}

// ---- All of them

void LobbyLegionRedListPanel::LobbyLegionLuckyMoneyInfoPageViewContentUIListItemBusiness::OnRefresh() {
    const auto& history = Legion().lstLegionLuckyMoneyInfosInHistory;
    data_ = Entry(history).get();
    if (!data_) return;
    const LuckyMoneyGetType state = data_->GetType;
    // Both pairs are cleared first, because the row may have shown the other one before.
    open.Hide();
    closed.Hide();
    (data_->IsSelfGet ? open : closed).Show(data_->LuckyMoneyTypeValue);
    tipOpenImage->SetActive(state == LuckyMoneyGetType::NoGet && !data_->IsSelfGet);
    tipCloseImage->SetActive(state == LuckyMoneyGetType::DrawOver);
    tipOutOfDataImage->SetActive(state == LuckyMoneyGetType::OutOfData);
    // Reads the two marks set just above, so it must stay after them. An envelope the player has a
    // share of that is now DrawOver shows tipCloseImage and not this one.
    tipIsGetImage->SetActive(data_->IsSelfGet && !tipCloseImage->Active() && !tipOutOfDataImage->Active());
    blessingText->SetText(data_->Blessings);
    sender.Show(data_->Name);
    // With 20 entries, refreshing the row at index 19 raises this.
    if (Index() + 1 == int(history.size()))
        Raise(Event::LEGION_RED_OnEndDragRefresh);   // requests the next page
}

void LobbyLegionRedListPanel::LobbyLegionLuckyMoneyInfoPageViewContentUIListItemBusiness::OnItem() {
    if (!data_) return;
    if (data_->IsSelfGet || data_->GetType != LuckyMoneyGetType::NoGet)
        return Raise(Event::LEGION_RED_OnQueryInfo, data_->RedId);
    if (!data_->CheckGetLimit()) return;
    // Closes the opening panel so that OnGot can show it anew with this share, whichever envelope
    // it was offering.
    Core()->UI().Hide("LobbyGetLuckyMoneyPanel");
    Raise(Event::LEGION_RED_OnSendGetLuckyMoney, data_->RedId);
}

void LobbyLegionRedListPanel::LobbyLegionLuckyMoneyInfoPageViewContentUIListItemBusiness::OnHead() {
    if (data_ && !data_->SenderUID.empty()) PlayerRow::ShowNameplate(data_->SenderUID);
}

void LobbyLegionRedListPanel::OnInit(UIPanel& panel) {
    infoPageView->ValueMaxCallback = bind<&This::OnPulled>(this);
    UINavigation::AddTo(panel, "Title.LegionLuckyMoney");
}

void LobbyLegionRedListPanel::OnShow() {
    Listen<&This::ShowList>(Event::LEGION_RED_OnQueryListCallback_ViewRefresh);
    Listen<&This::ShowList>(Event::LEGION_RED_OnQueryInfoCallback_ViewRefresh);
    Listen<&This::OnGot>(Event::LEGION_RED_GetLuckyMoneyCallback_ViewRefresh);
    Listen<&This::Rebuild>(Event::LEGION_RED_OnSendLuckyMoneyCallback);
    Listen<&This::Rebuild>(Event::LEGION_RED_OnPushNewRed);
    Listen<&This::Rebuild>(Event::LEGION_RED_OnSendGetLuckyMoneyCallback_Fail);   // others were faster
    Listen<&This::OnLegion>(Event::LEGION_REBUILD_LEGION_PANEL_VIEW);
    Listen<&This::ShowActivity>(Event::LEGION_UPDATE_VIEW);   // others may have opened the player's envelopes
    noMore->SetActive(false);
    QueryPerConnection<&This::Rebuild>();
}

// Keeps a pending query from firing for a hidden panel, and clears the handle so that a later
// Rebuild doesn't remove the same timer again.
void LobbyLegionRedListPanel::OnHide() { Core()->Timer().RemoveTimer(std::exchange(requestTimer_, nullptr)); }

void LobbyLegionRedListPanel::ShowActivity() {
    const MemberInfoData& membership = Legion().myMemberInfoData;
    lastDayText->SetText(LocalText("Legion.LuckyMoney.LastDayActiveness", membership.LastDayActiveness));
    toDayText->SetText(LocalText("Legion.LuckyMoney.CurDayActiveness", membership.CurrDayActiveness));
}

void LobbyLegionRedListPanel::Rebuild() {
    ShowActivity();
    list->SetCount(0);
    constexpr int requestDelayMs = 60;   // leaves earlier requests time to finish
    // Restarting the timer merges a burst of events into one query: with calls at 0 and 40 ms, the
    // first timer is dropped and OnAsk runs at about 100 ms.
    Core()->Timer().RemoveTimer(requestTimer_);
    requestTimer_ = Core()->Timer().AddTimer(requestDelayMs, bind<&This::OnAsk>(this));
}

void LobbyLegionRedListPanel::OnAsk() {
    requestTimer_ = nullptr;
    Raise(Event::LEGION_RED_OnQueryList);
}

void LobbyLegionRedListPanel::ShowList() {
    const auto& history = Legion().lstLegionLuckyMoneyInfosInHistory;
    list->Show(history);
    noMore->SetActive(history.empty());
}

void LobbyLegionRedListPanel::OnPulled(const Vector2& value) {
    constexpr float end = 1.01f;
    // Needs a pull past the end: 1.0 is not enough, 1.02 is. Taking the larger coordinate makes
    // this work for both scroll directions.
    if (std::max(value.x, value.y) > end) Raise(Event::LEGION_RED_OnEndDragRefresh);
}

void LobbyLegionRedListPanel::OnGot(const Ref<Envelope>& share) {
    // An open panel gets the same event through its own listener, so it is shown from here just
    // when it is closed. The list is requested again in both cases.
    if (!Core()->UI().IsShow("LobbyGetLuckyMoneyPanel"))
        Core()->UI().Show("LobbyGetLuckyMoneyPanel", {takenEnvelope = share});
    Rebuild();
}

void LobbyLegionRedListPanel::OnLegion() { Core()->UI().Show("LobbyLegionPanel", {legionTabIndex = 0}); }
void LobbyLegionRedListPanel::OnSend() { OpenLuckyMoneySending(); }
void LobbyLegionRedListPanel::OnRule() { ShowRules(); }

// ---- One of them

void LobbyLuckyMoneyInfoPanel::LegionLuckyMoneyInfoDetailIndexBusiness::OnRefresh() {
    // The amount comes from the taker's entry, but the currency from the envelope, so the row
    // needs both.
    const auto taker = panel.info_ ? Entry(panel.info_->GottenPlayers) : nullptr;
    if (!taker) return;
    nameText->SetText(taker->Name.name);
    replyText->SetText(taker->Reply);
    numText->SetText(std::to_string(taker->Num));
    bestImage->SetActive(taker->BestGet);
    icon.Show(panel.info_->LuckyMoneyTypeValue);
}

void LobbyLuckyMoneyInfoPanel::OnShow() {
    Listen<&This::ShowEnvelope>(Event::LEGION_RED_OnQueryInfoCallback_ViewRefresh);
    ShowEnvelope(GetIntentValue(envelopeId));
}

void LobbyLuckyMoneyInfoPanel::ShowEnvelope(const std::string& redId) {
    // Assigned before the checks, so a failed lookup leaves info_ null, which OnDetail, OnHead and
    // the rows test for.
    info_ = Legion().FindLuckyMoney(redId);
    if (redId.empty()) return GameLogging::Error("Can't show an envelope: none selected");
    if (!info_) return GameLogging::Error("Can't show envelope {0}: it no longer exists", redId);
    sender.Show(info_->Name);
    blessingText->SetText(info_->Blessings);
    const bool isMine = info_->SenderUID == UserInfoManager::Instance().RoleId;
    // A reminder is possible for the player's own envelope once they have taken their share and
    // while it is neither DrawOver nor OutOfData. An own envelope that is DrawOver gets the
    // OnceMore text, and someone else's gets SendAgainNeedSendNew; for both, OnSend opens the form
    // for a new one.
    sendsReminder_ = isMine && info_->IsSelfGet && info_->GetType != LuckyMoneyGetType::DrawOver &&
                     info_->GetType != LuckyMoneyGetType::OutOfData;
    sendButtonText->SetText(LocalText(!isMine          ? "Legion.LuckyMoney.SendAgainNeedSendNew"
                                      : sendsReminder_ ? "Legion.LuckyMoney.Resend"
                                                       : "Legion.LuckyMoney.OnceMore"));
    // A refresh goes back to this view even if OnDetail had switched to the other.
    baseInfo->SetActive(false);
    detailInfo->SetActive(true);
    timeText->SetActive(info_->SpendTime > 0);
    timeText->SetText(LocalText("Legion.LuckyMoney.UseTime",
                                LobbyTimerFormat::SetClockFormat(std::int64_t(info_->SpendTime))));
    takerList->Show(info_->GottenPlayers);
}

void LobbyLuckyMoneyInfoPanel::OnDetail() {
    if (!info_) return;
    baseInfo->SetActive(true);
    detailInfo->SetActive(false);
    countText->SetText(LocalText("Legion.LuckyMoney.GetProgress", info_->GottenPieceNum, info_->PieceNum));
    numText->SetText(std::to_string(info_->SumNum));
    icon.Show(info_->LuckyMoneyTypeValue);
    reqActValueText->SetText(std::to_string(info_->WeeklyActivity));
    reqLevelValueText->SetText(LocalText("Legion.LuckyMoney.InfoReqLv", info_->Level));
    const std::string rank = UserRankNameIconDataMgr::Instance().GetRankNameForLegion(info_->RankLevel);
    // A rank above 0 is worded as a requirement; otherwise the plain name stands alone.
    reqDonValueText->SetText(info_->RankLevel > 0 ? LocalText("Legion.LuckyMoney.InfoReqDon", rank) : rank);
}

void LobbyLuckyMoneyInfoPanel::OnSend() {
    if (sendsReminder_)
        Raise(Event::LEGION_RED_OnSendAgain, info_);
    else
        OpenLuckyMoneySending();
    CloseUI();
}

void LobbyLuckyMoneyInfoPanel::OnHead() {
    if (info_ && !info_->SenderUID.empty()) PlayerRow::ShowNameplate(info_->SenderUID);
}
}   // namespace GameUI
