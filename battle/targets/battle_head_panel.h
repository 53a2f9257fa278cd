/*
 * Declares the target display and a holder that owns it in two layouts. The display keeps
 * references to the hero and its target and redraws through listener callbacks, while OnUpdate
 * covers the distance between them.
 */
#pragma once
#include "battle/actors/character.h"
#include "core/panels/panel.h"
#include "core/panels/panel_sections.h"
#include "core/panels/parts/ui_transformers.h"
#include "core/ui/effects/ui_sprite_text.h"

namespace GameUI {
// Shows the current target of the player's hero: portrait, life, mana and strength.
class BattleHeadPanel final : public UIPanelEnableBase,
                              public IActivePlayerEvent,
                              public IAliveEvent,
                              public IDataEvent {
public:
    explicit BattleHeadPanel(TransformersEnum layout) : layout_(layout) {}

private:
    Ctl<UIComponent> mainPanel{this, "MainPanel"}, blood{this, "goBlood"};
    Ctl<UIImage> headImage{this, "imgHead"}, bloodRedImage{this, "imgBloodRed"}, mpImage{this, "imgMp"};
    Ctl<UISpriteText> hpText{this, "textHp"}, attackText{this, "textAttack"},
        magicAttackText{this, "textMagicAttack"}, defenseText{this, "textDefense"},
        magicDefenseText{this, "textMagicDefense"};
    Ctl<UITransformers> transformers{this, "uiTransformers"};

    void OnEnable() override;
    void OnShow() override { transformers->OnTransformation(layout_); }
    void OnDisable() override;
    void OnUpdate() override;

    void OnActivePlayerChange(ActorRef hero, ActorRef) override;
    void UpdateCurrentEnemy(const ActorRef& target);
    // Serves both the hero and the target. The arguments can be ignored because SetDisplayPanel
    // reads the hero's state itself.
    void OnAliveChange(bool, bool) override { SetDisplayPanel(); }
    void OnDisappear() { SetDisplayPanel(); }
    void OnDataChange(int type, int value, int) override;
    void SetDisplayPanel();
    bool IsNear() const;
    void RaiseTargetBuffs();
    void ShowLife();

    const TransformersEnum layout_;
    // Either may be empty: a hero can be without a target, and without a hero the target is
    // emptied too.
    ActorRef hero_, target_;
    bool isNear_ = false;   // the target is close to the hero
    // Separated by lifetime: while the panel is enabled, while the hero stays the same, and while
    // the target stays the same. Each can be cleared without losing the longer-lived ones.
    Subscriptions listening_, heroListening_, targetListening_;
};

// Each layout is a complete panel with its own state and subscriptions. This object owns both, and
// the references it hands out point to them.
class BattleHeadPanelMultiple final : public BaseMultipleModel {
    UIPanelEnableBase& modelA() override { return *a_; }
    UIPanelEnableBase& modelB() override { return *b_; }
    const Ref<BattleHeadPanel> a_ = make<BattleHeadPanel>(TransformersEnum::LayoutA),
                               b_ = make<BattleHeadPanel>(TransformersEnum::LayoutB);
};
}   // namespace GameUI
