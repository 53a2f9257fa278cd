/*
 * Carries red envelopes between the screens, the server and the legion's shared data. Screens
 * raise events, the handlers here turn them into requests, and the handlers of the answers update
 * the shared lists before raising a refresh event for the screens. Two lists matter: the history,
 * which is loaded in pages, and the queue of envelopes that have just arrived and wait to be
 * shown. Each update checks that queue, so an envelope that came at a bad moment appears once the
 * player is free.
 */
#include "lobby/legion/lucky_money_business.h"
#include "base/game_time.h"
#include "core/app/core_util.h"
#include "core/app/scene_universe_mgr.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/page_universe.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/legion/events.h"
#include "lobby/legion/legion_requests.h"
#include "lobby/legion/screens/lucky_money_panels.h"
#include "lobby/mail/user_message_business.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include "protocol/messages/legion_envelopes.h"

using namespace GameMsg;
using GameUI::Window;
namespace Event = LobbyEvent;
static LegionUIDataMgr& Legion() { return LegionUIDataMgr::Instance(); }

// The last event is raised by OnPushNewRed in this class, so a new envelope gets its first chance
// to be shown at once, without waiting for the next update.
void LegionLuckyMoneyBusiness::OnStart() {
    Listen<&This::OnQueryInfoCallback>(Event::LEGION_RED_OnQueryInfoCallBack);
    Listen<&This::OnQueryListCallback>(Event::LEGION_RED_OnQueryListCallback);
    Listen<&This::OnSendLuckyMoney>(Event::LEGION_RED_OnSendLuckyMoney);
    Listen<&This::OnSendGetLuckyMoneyCallback>(Event::LEGION_RED_OnSendGetLuckyMoneyCallback);
    Listen<&This::OnSendGetLuckyMoney>(Event::LEGION_RED_OnSendGetLuckyMoney);
    Listen<&This::OnQueryList>(Event::LEGION_RED_OnQueryList);
    Listen<&This::OnEndDragRefresh>(Event::LEGION_RED_OnEndDragRefresh);
    Listen<&This::OnQueryInfo>(Event::LEGION_RED_OnQueryInfo);
    Listen<&This::OnSendAgainLuckyMoney>(Event::LEGION_RED_OnSendAgain);
    Listen<&This::OnSendAgainLuckyMoneyCallbackFails>(Event::LEGION_RED_OnSendAgainCallbackFails);
    Listen<&This::OnSendAgainLuckyMoneyCallbackSucceed>(Event::LEGION_RED_OnSendAgainCallbackSucceed);
    Listen<&This::OnPushNewRed>(Event::LEGION_RED_OnPushNewRed);
    Listen<&This::CheckLegionLuckyMoneyShow>(Event::LEGION_RED_OnPushNewRed_ShowRed);
}

// ---- The history

void LegionLuckyMoneyBusiness::OnQueryInfo(const std::string& redId) {
    LegionRequests::Tell<&LegionQueryRedEnvelopeInfoRequest::RedId>(redId);
}

// Fills in the details of an envelope, adding it to the history if it isn't known yet, and opens
// the details panel unless that is already shown.
void LegionLuckyMoneyBusiness::OnQueryInfoCallback(const LegionQueryRedEnvelopeInfoResponse& answer) {
    Ref<LegionLuckyMoneyInfoData> envelope = Legion().FindLuckyMoney(*answer.Res.RedId);
    if (!envelope)
        Legion().lstLegionLuckyMoneyInfosInHistory.push_back(envelope = make<LegionLuckyMoneyInfoData>());
    envelope->Take(answer.Res);
    // Take sets this flag only from entries that have SnatchedNum, so here it is found by looking
    // for the player's own id among the takers.
    envelope->IsSelfGet = std::ranges::count(envelope->GottenPlayers, SummonerMgr::Instance().PlayerUid,
                                             &LegionLuckyMoneyGottenPlayer::UID) > 0;
    // An open panel redraws itself on this event. A closed one is opened below with the same id.
    Raise(Event::LEGION_RED_OnQueryInfoCallback_ViewRefresh, envelope->RedId);
    if (!Core().UI().IsShow("LobbyLuckyMoneyInfoPanel"))
        Core().UI().Show("LobbyLuckyMoneyInfoPanel", {envelopeId = envelope->RedId});
}

// Starts again from the first page. The end mark is cleared too, or dragging would load nothing
// after a history that had been read to its end.
void LegionLuckyMoneyBusiness::OnQueryList() {
    Legion().allHistoryQueryDone = false;
    Query(0);
}

// The length of the history is the offset of the next page: after 6 envelopes it asks from offset
// 6. The delay keeps repeated drags from asking for the same page again while the answer is under
// way.
void LegionLuckyMoneyBusiness::OnEndDragRefresh() {
    const std::int64_t now = Clocks::Client().Now();
    if (Legion().allHistoryQueryDone || now < nextPageAt_) return;
    nextPageAt_ = now + 1000;
    Query(int(Legion().lstLegionLuckyMoneyInfosInHistory.size()));
}

// Offset 0 asks for 6 envelopes, a later offset for 3.
void LegionLuckyMoneyBusiness::Query(int offset) {
    constexpr int first = 6, more = 3;
    LegionRequests::AskInTurn<&LegionQueryRedEnvelopeListRequest::Offset,
                              &LegionQueryRedEnvelopeListRequest::Count>(offset, offset ? more : first);
}

// Merges a page into the history. An empty page means that the end is reached, which stops
// OnEndDragRefresh until OnQueryList starts over.
void LegionLuckyMoneyBusiness::OnQueryListCallback(const LegionQueryRedEnvelopeListResponse& answer) {
    auto& history = Legion().lstLegionLuckyMoneyInfosInHistory;
    Legion().allHistoryQueryDone = answer.Res.empty();
    // The offset of the answered request tells a fresh start from a further page. Only a fresh
    // start drops the old entries, and it must do so before the loop adds the new ones.
    if (AnsweredRequest<&LegionQueryRedEnvelopeListRequest::Offset>(0) == 0) history.clear();
    for (const auto& entry : answer.Res) {
        Ref<LegionLuckyMoneyInfoData> envelope = Legion().FindLuckyMoney(*entry.RedId);
        if (!envelope) {
            history.push_back(envelope = make<LegionLuckyMoneyInfoData>());
            // Something new has come, so the next drag may ask at once. A page that brings only
            // known envelopes leaves the delay running.
            nextPageAt_ = 0;
        }
        envelope->Take(entry);
    }
    Raise(Event::LEGION_RED_OnQueryListCallback_ViewRefresh);
}

// ---- Sending one

void OpenLuckyMoneySending() {
    // Level 20 is enough, level 19 gets the hint. The offer to send a new envelope after a failed
    // reminder goes through this same check.
    constexpr int level = 20;
    if (UserInfoManager::Instance().Level.Value() < level)
        return Window::Hint("Legion.LuckyMoney.NeedLevelToSend");
    GameUI::UIHelper::ShowPanel("LobbySendLuckyMoneyPanel");
}

void LegionLuckyMoneyBusiness::OnSendLuckyMoney(const LegionLuckyMoneyInfoData& envelope) {
    // The two kinds of envelope have separate request types with the same field names, so a
    // generic lambda fills either. The values go out as they stand in the envelope.
    const auto send = [&](auto request) {
        request.RedNum = envelope.PieceNum;
        request.RedMoney = envelope.SumNum;
        request.Content = envelope.Blessings;
        request.ReqLevel = envelope.Level;
        request.ReqLadderLevel = envelope.RankLevel;
        request.ReqWeekActiveness = envelope.WeeklyActivity;
        LegionRequests::AskInTurn(request);
    };
    if (envelope.LuckyMoneyTypeValue == LuckyMoneyType::EMoney)
        send(LegionSendEMoneyRedEnvelopeRequest());
    else
        send(LegionSendCMoneyRedEnvelopeRequest());
}

// Only the id is sent, so the envelope must be one that the server has already numbered, not a new
// one from the form.
void LegionLuckyMoneyBusiness::OnSendAgainLuckyMoney(const LegionLuckyMoneyInfoData& envelope) {
    LegionRequests::AskInTurn<&LegionNotifyAgainRedEnvelopeRequest::RedId>(envelope.RedId);
}

void LegionLuckyMoneyBusiness::OnSendAgainLuckyMoneyCallbackSucceed() {
    Window::Hint("Legion.LuckyMoney.SendAgainSucceed");
}

// The confirming button leads to the form for a new envelope. The other button just closes the
// question.
void LegionLuckyMoneyBusiness::OnSendAgainLuckyMoneyCallbackFails() {
    Window::Confirm("Legion.LuckyMoney.SendAgainFails", {.okCallback =
                                                             [](bool yes) {
                                                                 if (yes) OpenLuckyMoneySending();
                                                             },
                                                         .okStr = "Legion.LuckyMoney.SendAgainNeedSendNew",
                                                         .cancelStr = "Message.Determine"});
}

// ---- Taking a share

void LegionLuckyMoneyBusiness::OnPushNewRed(const PushLegionRedSend& push) {
    const auto envelope = make<LegionLuckyMoneyInfoData>();
    envelope->Take(push);
    // The envelope must be in the queue before the event below is raised, because
    // CheckLegionLuckyMoneyShow does nothing while the queue is empty.
    Legion().lstLegionLuckyMoneyShowReadyToGet.push_back(envelope);
    ++Legion().myMemberInfoData.NewRedOpenNum;
    Legion().RefreshRedImageTag();
    Raise(Event::LEGION_RED_OnPushNewRed_ShowRed);
}

// Opens the panel without naming an envelope and without taking one from the queue. It can be
// called often, as it does nothing while the panel is shown or the player is busy or in
// matchmaking.
void LegionLuckyMoneyBusiness::CheckLegionLuckyMoneyShow() {
    const bool hasTime = !UserMessageBusiness::IsBusy() && !MobaRoom::RoomMgr::Instance().IsMatching();
    if (hasTime && !Legion().lstLegionLuckyMoneyShowReadyToGet.empty() &&
        !Core().UI().IsShow("LobbyGetLuckyMoneyPanel"))
        Core().UI().Show("LobbyGetLuckyMoneyPanel");
}

// Shows envelopes that arrived while the player was looking for a match or choosing a hero.
void LegionLuckyMoneyBusiness::OnUpdate(float) {
    // This runs on each update, so the usual case of an empty queue leaves first.
    if (Legion().lstLegionLuckyMoneyShowReadyToGet.empty()) return;
    const SceneUniverse* const scene = SceneUniverseMgr::Instance().FocusScene();
    const PageUniverse* const page = scene ? scene->FocusPage() : nullptr;
    // A page with windows open is left undisturbed, and so is a moment with no focused scene or
    // page. The queue keeps the envelope for a later update.
    if (page && !page->HasWindows()) CheckLegionLuckyMoneyShow();
}

void LegionLuckyMoneyBusiness::OnSendGetLuckyMoney(const std::string& redId) {
    LegionRequests::AskInTurn<&LegionSnatchRedEnvelopeRequest::RedId>(redId);
}

void LegionLuckyMoneyBusiness::OnSendGetLuckyMoneyCallback(const LegionSnatchRedEnvelopeResponse& answer) {
    int& waiting = Legion().myMemberInfoData.NewRedOpenNum;
    // The count stops at 0, so an answer for an envelope that wasn't counted as new can't make it
    // negative.
    waiting = std::max(0, waiting - 1);
    Legion().RefreshRedImageTag();
    const auto share = make<LegionLuckyMoneyInfoData>();
    share->LuckyMoneyTypeValue = answer.RedType;
    // In this object SumNum is the amount the player has received, not the envelope's total. It is
    // made for the event only and isn't put into a list.
    share->SumNum = answer.Money;
    share->RedId = *answer.RedId;
    // The envelope stays in the queue and is only marked as taken.
    for (const auto& envelope : Legion().lstLegionLuckyMoneyShowReadyToGet)
        if (envelope->RedId == share->RedId) envelope->IsSelfGet = true;
    Raise(Event::LEGION_RED_GetLuckyMoneyCallback_ViewRefresh, share);
}
