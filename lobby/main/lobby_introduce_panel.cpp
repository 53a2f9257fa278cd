/*
 * Shows the news pictures page by page and decides whether they may pop up. The list determines
 * the number of pages and a repeating timer turns them; a touch, a web page or hiding the panel
 * stops that timer. A tap on a picture goes from its row either to the panel's web page call or to
 * another screen. The pictures and flags come from the shared GameIntroduceData.
 */
#include "lobby/main/lobby_introduce_panel.h"
#include "base/numbers.h"
#include "core/events/analytics_log_define.h"
#include "core/events/game_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/common/events.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/signin/events.h"
#include "lobby/tournaments/events.h"
#include "net/ask_lobby.h"
#include "platform/sdk/any_sdk.h"
#include "platform/sdk/events.h"
#include "protocol/messages/server_config.h"

using namespace GameUI;

static constexpr int timeDefine = 5000;   // milliseconds for each page

// Null for an index outside the list, so a row without a picture loads and opens nothing.
static const GameIntroduceData::IntroduceData* Picture(int index) {
    const auto& pictures = GameIntroduceData::Instance().AllIntroduceDatas;
    return index >= 0 && index < int(pictures.size()) ? &pictures[index] : nullptr;
}

void LobbyIntroducePanel::OnShow() {
    const GameIntroduceData& data = GameIntroduceData::Instance();
    // Closing the web page restarts the timer that OpenURl has stopped.
    Listen<&LobbyIntroducePanel::StartTimer>(LevelEventDefine::SDK_WEBVIEW_HIDE);
    pageList->Show(data.AllIntroduceDatas);
    // The count comes from the list, so the list has to be filled first.
    page->SetPageCount(pageList->Count());
    if (data.IsNewData) AskLobbyInTurn(GameMsg::ReadIntroduceRequest());
    StartTimer();
    page->TouchDownEventDelegate.Add(whileShown.bind<&LobbyIntroducePanel::OnTouchDown>(this));
    page->TouchUpEventDelegate.Add(whileShown.bind<&LobbyIntroducePanel::OnTouchUp>(this));
    AnySDK::Instance().SetValue(AnalyticsLogDefine::category_funcIntroduce,
                                GetIntentValue(introductionOpener) == IntroductionOpener::Button
                                    ? AnalyticsLogDefine::event_funcIntroduce_enterClick
                                    : AnalyticsLogDefine::event_funcIntroduce_enterPop);
}

void LobbyIntroducePanel::OnClose() {
    Raise(LobbyEvent::LOBBY_POP_READY);
    CloseUI();
}

void LobbyIntroducePanel::StartTimer() {
    // Without this, the old timer would go on beside the new one, and timer_ could no longer stop
    // it.
    StopTimer();
    timer_ = GameApp::AddTimer(timeDefine, bind<&LobbyIntroducePanel::OnTimerTickCallBack>(this), true);
}

void LobbyIntroducePanel::OnTimerTickCallBack() {
    const int current = page->GetPageNum(), last = pageList->Count() - 1;
    if (last < 1) return;
    // With three pages the numbers run 0, 1, 2, 1, 0: the step becomes -1 at 2 and 1 at 0, and
    // page 1 keeps it. With fewer than two pages there is nowhere to turn, hence the return above.
    if (current == last) step_ = -1;
    if (current == 0) step_ = 1;
    page->SetCurrentPage(current + step_);
}

void LobbyIntroducePanel::OnTouchDown() {
    StopTimer();
    openedWebPage_ = false;
}

void LobbyIntroducePanel::OnTouchUp() {
    // The order of click and release doesn't matter: after a click the flag prevents the start,
    // and a click that comes later stops the timer again in OpenURl.
    if (!openedWebPage_) StartTimer();
}

void LobbyIntroducePanel::OpenURl(const std::string& url) {
    StopTimer();
    openedWebPage_ = true;
    AnySDK::Instance().WebLoadUrl(AnySDK::WebViewStyle::NewPageWebView, AnySDK::WebUrlType::WebLink, url);
}

void LobbyIntroducePanel::IntroducePageItemBusiness::OnRefresh() {
    if (const auto* const picture = Picture(Index()))
        contentImage->SetSpriteAsync(picture->ImgRes, LoadType::Http);
}

void LobbyIntroducePanel::IntroducePageItemBusiness::OnClick() {
    const auto* const picture = Picture(Index());
    if (!picture || picture->Uri.empty()) return;
    constexpr auto& events = AnalyticsLogDefine::event_funcIntroduce_contentArr;
    // A picture without an analytics event still opens its target.
    if (const auto event = Entry(events))
        AnySDK::Instance().SetValue(AnalyticsLogDefine::category_funcIntroduce, event.get());
    const auto screen = ParseNumber<int>(picture->Uri);
    if (!screen) return panel.OpenURl(picture->Uri);
    Raise(LobbyEvent::LOBBY_POP_CLEAR);
    UIHelper::UISkip(*screen);
}

bool LobbyIntroducePopUnit::OnPop(const std::string& panelName) {
    const GameIntroduceData& data = GameIntroduceData::Instance();
    // A current room rules the window out, and so does an empty list, even if IsNeedPop is set.
    if (data.AllIntroduceDatas.empty() || !data.IsNeedPop || !NoviceGuideManager::IsGuideFinished() ||
        MobaRoom::RoomMgr::Instance().CurRoom())
        return false;
    Raise(LobbyEvent::LOBBY_POP_SHOWWIND, panelName);
    return true;
}
