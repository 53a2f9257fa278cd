/*
 * Runs the lobby's main screen by passing its life cycle to a fixed set of parts and by starting
 * what concerns the screen as a whole. Starting adds the money bar, the broadcast strip and the
 * subscriptions that last until the end; each showing asks for fresh data and offers the waiting
 * windows. The parts are called first, so a listener that a part adds in OnShow already hears the
 * events raised afterwards. Most windows are held back until the novice guide is finished.
 */
#include "lobby/main/lobby_main_new_panel.h"
#include "core/app/user_info_manager.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/parts/ui_com_dic_switch.h"
#include "lobby/achievements/medals.h"
#include "lobby/common/lobby_panel_manager.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/mail/events.h"
#include "lobby/mail/user_message_business.h"
#include "lobby/main/broadcasts/broadcast_mgr.h"
#include "lobby/main/event_buttons.h"
#include "lobby/main/events.h"
#include "lobby/main/lobby_news.h"
#include "lobby/main/main_menus.h"
#include "lobby/main/main_red_points.h"
#include "lobby/main/mode_buttons.h"
#include "lobby/main/player_card.h"
#include "lobby/main/rank_block.h"
#include "lobby/rooms/events.h"
#include "lobby/runes/events.h"
#include "lobby/tournaments/events.h"
#include "net/ask_lobby.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/messages/events.h"

using namespace GameUI;

namespace {
void RegisterNotification(const std::string& uid) {
    // Before a login there is no account to which notifications could be tied.
    if (uid.empty()) return;
    AnySDK& sdk = AnySDK::Instance();
    if (sdk.PushRegister()) sdk.PushSetUserAccount(uid);   // desktops have no push notifications
}
}   // namespace

// The parts are handled in this order in each phase. They keep a reference to this screen, so they
// mustn't outlive it.
LobbyMainNewPanel::LobbyMainNewPanel()
    : parts_{make<PlayerCard>(*this),   make<RankBlock>(*this),    make<MainMenus>(*this),
             make<ModeButtons>(*this),  make<EventButtons>(*this), make<LobbyNews>(*this),
             make<MainRedPoints>(*this)} {}

void LobbyMainNewPanel::OnInit(UIPanel& panel) {
    UIComDicSwitch::RefreshToComDic("LobbyMainNewPanel", panel.DicComponent());
    // Init binds a part's controls before the part's own OnInit runs, which may therefore use
    // them.
    for (const auto& part : parts_) part->Init(panel);
}

void LobbyMainNewPanel::OnStart() {
    ShowSub("LobbyMainMoneyPanel", "TopRightMoney");
    AddBroadcast();
    for (const auto& part : parts_) part->OnStart();
    // These subscriptions continue while the screen is hidden, so both handlers must cope with
    // that; OnEnd removes them.
    ListenTo<&LobbyMainNewPanel::OnCheckEvaluate>(whileStarted_, this, LobbyEvent::PUSH_EVALUATE_NOTIFY);
    ListenTo<&LobbyMainNewPanel::AddBroadcast>(whileStarted_, this,
                                               LobbyEvent::LOBBY_REFRESH_NORMAL_BROADCAST);
    // The reference is weak: a panel that still exists from an earlier start is kept, and one that
    // is gone is created again.
    if (!propStatusPanel_)
        propStatusPanel_ = LobbyPanelManager::AddPropStatusPanel(
            *this, "LobbyMainNewPanel", "LobbyPropStatusInMainPanel", "PropPanel", true, 190);
    RegisterNotification(UserInfoManager::Instance().UID.Value());
    TellLobby(GameMsg::QueryDiscountShopInfoRequest());
}

void LobbyMainNewPanel::OnEnd() {
    for (const auto& part : parts_) part->End();
    whileStarted_.Clear();
}

void LobbyMainNewPanel::OnShow() {
    for (const auto& part : parts_) part->OnShow();
    Raise(LobbyEvent::USER_UPGRADE_CHECK_SHOW_PANEL);
    Raise(LobbyEvent::RUNE_QueryRune);
    RaisePopReady();
    OnCheckEvaluate();
    CheckHaveMedalNoShow();
    Raise(LobbyEvent::LOBBY_REQUEST_LADDER_REWARDINFO);
    Raise(LobbyEvent::LOBBY_REFRESH_BROADCAST_PANEL, true);
    Raise(LobbyEvent::LOBBY_REFRESH_RUNECHIP_NUM);
}

void LobbyMainNewPanel::OnUpdate() {
    for (const auto& part : parts_) part->OnUpdate();
}

void LobbyMainNewPanel::OnHide() {
    // Hide ends a part's whileShown subscriptions before it calls the part's OnHide.
    for (const auto& part : parts_) part->Hide();
    Raise(LobbyEvent::LOBBY_REFRESH_BROADCAST_PANEL, false);
}

// Lets one of the server's own texts run, in a strip of its own.
void LobbyMainNewPanel::AddBroadcast() {
    // New texts are added at each call, but the strip is opened only if there is none.
    BroadcastMgr::Instance().AddNormalTypeData();
    if (!messageBroadPanel_) messageBroadPanel_ = ShowSub("MessageNormalTypeBroadPanel", "messageBoradPanel");
}

// Starts the queue of windows, once the guide is finished or has asked for it.
void LobbyMainNewPanel::RaisePopReady() {
    NoviceBehaviorPlayer* const guide = NoviceBehaviorPlayer::Focused();
    const bool requestedByGuide = guide && guide->GetData(BehaviorDataDicDef::GuideFinish) == 1;
    // The request is used up here. A guide that has set the value to 1 starts the queue once, even
    // if it doesn't count as finished; the next showing finds 0 and depends on IsGuideFinished.
    if (requestedByGuide) guide->SetData(BehaviorDataDicDef::GuideFinish, 0);
    if (requestedByGuide || NoviceGuideManager::IsGuideFinished()) Raise(LobbyEvent::LOBBY_POP_READY);
}

void LobbyMainNewPanel::OnCheckEvaluate() {
    // The delay means that the conditions are checked after the screen has opened, when other
    // windows may already be in front of it.
    Core()->Timer().AddTimer(200, bind<&LobbyMainNewPanel::ShowEvaluatePanel>(this));
}

void LobbyMainNewPanel::ShowEvaluatePanel() {
    // A reference, so that clearing it below changes the player's data. If two timers are running,
    // the second one finds false and does nothing.
    bool& canEvaluate = UserInfoManager::Instance().CanEvaluate;
    const CoreUIHelper& panels = Core()->UI();
    if (!canEvaluate || !NoviceGuideManager::IsGuideFinished() || panels.IsShow("LobbyPerWeekOnPanel") ||
        panels.IsShow("LobbyActivityPanel") || !panels.IsShow("LobbyMainNewPanel"))
        return;
    Core()->UI().Show("LobbyEvaluatePanel");
    canEvaluate = false;
}

void LobbyMainNewPanel::CheckHaveMedalNoShow() {
    const NamePlateMedalDataMgr& medals = NamePlateMedalDataMgr::Instance();
    // A medal window that is already open, or a busy message queue, postpones this to the next
    // showing.
    if (NoviceGuideManager::IsGuideFinished() && !medals.completeMedalShowQueue.empty() && !medals.inShow &&
        !UserMessageBusiness::IsBusy())
        Core()->UI().Show("WindowGetMedalPanel");
}
