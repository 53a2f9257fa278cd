/*
 * Keeps the lobby's money bar up to date while it is shown. OnShow subscribes to the player's
 * amounts, to touches and to lobby events, and all of these subscriptions belong to whileShown or
 * the panel's own Listen. The mail, message and reward handlers take no data from their event but
 * read the current state from the shared managers, so they can be called at any time to refresh
 * the bar.
 */
#include "lobby/main/lobby_main_money_panel.h"
#include "core/app/user_info_manager.h"
#include "core/assets/ui_asset_set.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/ui_control.h"
#include "lobby/chat/private_chat.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/common/top_bar.h"
#include "lobby/friends/events.h"
#include "lobby/heropages/events.h"
#include "lobby/mail/events.h"
#include "lobby/recharge/events.h"
#include "lobby/recharge/recharge_tables.h"
#include "net/events.h"
#include "net/net_manager.h"

using namespace GameUI;

void LobbyMainMoneyPanel::OnInit(UIPanel& panel) {
    UIRect area = panel.UiRect();   // moves it into the screen's safe area
    // Shifts the bar to the left by the width of the safe area's margin.
    area.SetPositionUi(area.PositionUi() - Vector2(UIControl::Instance().SafeArea.x, 0));
    // Both marks start hidden, because their state is known only when a handler has run.
    redImage->SetActive(false);
    messageIcon->SetActive(false);
}

void LobbyMainMoneyPanel::OnShow() {
    using Panel = LobbyMainMoneyPanel;
    UserInfoManager& player = UserInfoManager::Instance();
    // A notifier calls a new listener at once with its present value, so the amounts are filled in
    // without waiting for a change.
    player.Money.AddListener(whileShown.bind<&Panel::OnGold>(this));
    player.EMoney.AddListener(whileShown.bind<&Panel::OnDiamonds>(this));
    player.PebbleNum.AddListener(whileShown.bind<&Panel::OnPebbles>(this));
    player.vipLevRewardFlag.AddListener(whileShown.bind<&Panel::OnVipReward>(this));
    goldGesture->onTouchDown.Add(whileShown.bind<&Panel::OnGoldDown>(this));
    diamondGesture->onTouchDown.Add(whileShown.bind<&Panel::OnDiamondsDown>(this));
    pebbleGesture->onTouchDown.Add(whileShown.bind<&Panel::OnPebblesDown>(this));
    // The three areas share one release handler, since there is only one description panel to
    // hide.
    for (const auto* const area : {&goldGesture, &diamondGesture, &pebbleGesture})
        (*area)->onTouchUp.Add(whileShown.bind<&Panel::OnGestureUp>(this));
    Listen<&Panel::OnVipReward>(LobbyEvent::LOBBY_VIP_SHOW_VIPVIPREWARD_REDIMAGE);
    Listen<&Panel::OnMessages>(LobbyEvent::FRIEND_CHATPRIVATE);
    Listen<&Panel::OnNewMail>(LobbyEvent::LOBBY_EMAIL_NEWEMAILHINT_REFRESH);
    Listen<&Panel::ShowPing>(LobbyEvent::REFRESH_PING);

    constexpr int initialPingMs = 60;
    wifiPanel->SetActive(false);
    // Shown until the first REFRESH_PING brings a measured value.
    ShowPing(initialPingMs);
    // Brings the mail mark and, through OnMessages, the unread count up to date, as their events
    // may have been raised while the bar was hidden.
    OnNewMail();
}

void LobbyMainMoneyPanel::Describe(int item, const UIGesture& area) {
    const auto corners = area.rectTransform().WorldCorners();
    // The description is placed halfway between the first and the last corner of the touched area.
    ShowItemDescription(*Core(), item, (corners[0] + corners[3]) / 2);
}

void LobbyMainMoneyPanel::OnGestureUp() { Core()->UI().Hide("LobbySmallDescriptionPanel"); }

void LobbyMainMoneyPanel::OnVipReward() {
    // In an approval version the mark is left alone and so stays hidden, as OnInit set it.
    if (!SettingMgr::Instance().ServerSetting().AppStoreApprovalVersion)
        redImage->SetActive(RechargeItemDataMgr::HasVIPReward());
}

void LobbyMainMoneyPanel::OnNewMail() {
    newEmailHint->SetActive(RedPointMgr::Instance().GetRedTypeState(RedPointType::EmailRed));
    OnMessages();   // friend requests arrive this way, too
}

void LobbyMainMoneyPanel::OnMessages() {
    const int unread = PrivateChatDataMgr::Instance().GetFriendMessageSum();
    // 0 gives no text, 99 gives "99", and 100 gives "...", which keeps the label within two digits
    // or three dots.
    messageSumText->SetText(unread < 1 ? "" : unread > 99 ? "..." : std::to_string(unread));
    RedPointMgr& red = RedPointMgr::Instance();
    // The icon depends on the two red points for friends and not on the unread count, so either
    // can show without the other.
    messageIcon->SetActive(red.GetRedTypeState(RedPointType::FriendRed) ||
                           red.GetRedTypeState(RedPointType::EmailFriendAddRedPoint));
}

void LobbyMainMoneyPanel::ShowPing(int milliseconds) {
    const bool isMobile = NetManager::Instance().NetState.Value() == NetState::NET_4G;
    // The qualification is needed: inside this class the plain name would find the method itself,
    // not the function in the namespace.
    GameUI::ShowPing(milliseconds, isMobile, wifiImage->Owner().Get<UISpriteSet>(),
                     {wifiImage.get(), wifiStateImages.get()}, *wifiStateText);
}

void LobbyMainMoneyPanel::OnRecharge() { Raise(LobbyEvent::SHOW_RechargePanel); }
void LobbyMainMoneyPanel::OnFriends() { Core()->UI().Show("LobbyMainFriendPanel"); }
void LobbyMainMoneyPanel::OnMail() { Core()->UI().Show("LobbyEmailPanelTab"); }
void LobbyMainMoneyPanel::OnSettings() { Core()->UI().Show("LobbySettingPanelTab"); }
