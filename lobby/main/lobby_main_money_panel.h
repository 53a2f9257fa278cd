/*
 * Binds the money bar's controls to their handlers. Each control is found by the name in its
 * declaration, and buttons receive their click handler there, too, while touch areas and amounts
 * are connected in OnShow. The short handlers here pass a value on to a text or an item's number
 * to Describe.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/touch/ui_gesture.h"
#include "protocol/messages/named_goods.h"

namespace GameUI {
// The right end of the lobby's upper edge: the player's money, buttons for friends, letters and settings, and
// the connection. A finger on an amount shows which currency it is.
class LobbyMainMoneyPanel final : public UIPanelBusinessBase {
    // The names in quotes must match the controls in the panel, whatever their spelling. The texts
    // called "dimensity" show the diamonds.
    Ctl<UIText> goldText{this, "textGold"}, dimensityText{this, "textDimensity"},
        pebbleText{this, "PebbleTxt"};
    Ctl<UIGesture> goldGesture{this, "GoldGesture"}, pebbleGesture{this, "PebbleGesture"},
        diamondGesture{this, "DimondGesture"};
    // Of the three currencies, only the diamonds have a button that leads to the recharge screen.
    Ctl<UIButton> diamondButton{this, "DimensityButton", click<&LobbyMainMoneyPanel::OnRecharge>};
    Ctl<UIImage> redImage{this, "RedImage"};   // a reward for the VIP level is waiting
    Ctl<UIButton> friendButton{this, "Friend", click<&LobbyMainMoneyPanel::OnFriends>},
        emailButton{this, "btnEmail", click<&LobbyMainMoneyPanel::OnMail>},
        settingButton{this, "btnSetting", click<&LobbyMainMoneyPanel::OnSettings>},
        wifiButton{this, "btnWiFi", click<&LobbyMainMoneyPanel::OnWifi>};
    // Follows the mail's red point, whereas messageIcon follows those for friends.
    Ctl<UIComponent> newEmailHint{this, "newEmailHint"};
    Ctl<UIImage> messageIcon{this, "MessageIcon"};
    Ctl<UIText> messageSumText{this, "MessageSum"};
    Ctl<UIImage> wifiImage{this, "WifiImage"}, wifiStateImages{this, "wifiStateImages"};
    // Hidden at each opening of the bar; the button for the connection then turns it on and off.
    Ctl<UIComponent> wifiPanel{this, "WifiPanel"};
    Ctl<UIText> wifiStateText{this, "wifiStateText"};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;

    void OnGold(int now) { goldText->SetText(std::to_string(now)); }
    void OnDiamonds(int now) { dimensityText->SetText(std::to_string(now)); }
    void OnPebbles(int now) { pebbleText->SetText(std::to_string(now)); }
    // The area serves only to place the description beside the finger's target.
    void Describe(int item, const UIGesture& area);
    void OnGoldDown() { Describe(GoodsId::GoldItem, *goldGesture); }
    void OnDiamondsDown() { Describe(GoodsId::DiamondItem, *diamondGesture); }
    void OnPebblesDown() { Describe(GoodsId::PebbleItem, *pebbleGesture); }
    void OnGestureUp();

    void OnVipReward();
    void OnNewMail();
    void OnMessages();
    void ShowPing(int milliseconds);

    void OnRecharge();
    void OnFriends();
    void OnMail();
    void OnSettings();
    void OnWifi() { wifiPanel->SetActive(!wifiPanel->Active()); }
};
}   // namespace GameUI
