#pragma once
#include "battle/hud/arranged_panel.h"
#include "battle/items/battle_shop_button_business.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/touch/ui_gesture.h"

struct BattleItemSlot;

namespace GameUI {
// The player's pet, which delivers what the hero buys away from the shop. While a finger rests on it, the
// quick-buy cards show what it carries; when idle, it talks.
class BattlePetPanel final : public ArrangedPanel,
                             public IDataEvent,
                             public IActivePlayerEvent,
                             public IActivePetEvent {
    using This = BattlePetPanel;
    Ctl<UIImage> petIcon{this, "petIcon"}, petTalkPanel{this, "petTalkPanel"};
    Ctl<UIComponent> shopIcon{this, "ShopIcon"};   // on the right, shown if there is no pet
    Ctl<UIText> petTalkText{this, "petTalkText"};
    Ctl<UIFxImage> upItem{this, "UpItem"}, downItem{this, "DownItem"};
    Ctl<UIButton> undoButton{this, "UndoBtn", click<&BattlePetPanel::OnUndo>};
    Ctl<UIGesture> petGo{this, "pet"};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnHide() override;
    void Arrange() override;

    void OnActivePlayerChange(ActorRef hero, ActorRef lastHero) override;
    void OnActivePetChange(ActorRef pet, ActorRef lastPet) override;
    void OnDataChange(int index, int value, int lastValue) override;
    void SetPetIcon();
    void SetUndo();

    void OnTouchDown();
    void OnTouchUp();
    void OnUndo();
    void OnItemEffect(int effect);

    void CheckMoney();
    void Talk(int number);
    Routine TypeText(std::string text);
    void HideTalk() { petTalkPanel->SetActive(false); }

    ActorRef hero_, pet_;
    bool touched_ = false, isTyping_ = false;
    Color bubbleColor_;   // before it fades
    Subscriptions heroListening_, petListening_;
};
}   // namespace GameUI
