#pragma once
#include "battle/actors/character.h"
#include "battle/actors/skills/hero_skill_model.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_sprite_text.h"

struct BattleWatchHelper {
    static DynamicCharacter* GetActor(int id);   // null if there is none; logs an error unless the id is 0
};

namespace GameUI {
// Shows a hero to spectators: life, mana, results and income. Uses the controls of the row or panel that
// contains it.
class UIWatchPlayerParticularItem final : public Object, public IDataEvent, public IAliveEvent {
    using This = UIWatchPlayerParticularItem;

public:
    explicit UIWatchPlayerParticularItem(ControlOwner* controlOwner) : controlOwner_(controlOwner) {}
    void SetContext(int actorID);   // 0: none
    void OnSelected(bool selected) { selectedImage->SetActive(selected); }

private:
    void Follow();   // binds to the current actor, as riders have several forms
    void OnDataChange(int type, int value, int) override;
    void OnAliveChange(bool isAlive, bool) override;
    void OnSkillActive(bool active);
    void OnSkillCD(float seconds);

    ControlOwner* const controlOwner_;
    Ctl<UIImage> headIcon{controlOwner_, "HeadIcon"}, darkCd{controlOwner_, "DarkCD"},
        hp{controlOwner_, "HP"}, mp{controlOwner_, "MP"}, headFrameBlue{controlOwner_, "HeadFrameBlue"},
        headFrameRed{controlOwner_, "HeadFrameRed"}, selectedImage{controlOwner_, "SelectedImg"},
        skillIndicator{controlOwner_, "SkillIndicator"},
        skillIndicatorGreen{controlOwner_, "SkillIndicator_Green"};   // the ultimate is ready
    Ctl<UIText> heroLevelText{controlOwner_, "HeroLevel"}, killText{controlOwner_, "TextKill_Death_Assists"},
        creepsText{controlOwner_, "TextCreeps"}, moneyText{controlOwner_, "TextMoney"},
        hpText{controlOwner_, "TextHP"};
    Ctl<UISpriteText> aliveTimeText{controlOwner_, "AliveTime"};

    int actorID_ = 0;
    ActorRef actor_;
    Ref<HeroSkillModel> skill4_;
    Subscriptions following_;
};

// Shows the hero that the spectator follows.
class UIWatchPlayerParticularPanel final : public UIPanelBusinessBase, public IActivePlayerEvent {
    const Ref<UIWatchPlayerParticularItem> item_ = make<UIWatchPlayerParticularItem>(this);
    void OnStart() override;
    void OnEnd() override;
    void OnActivePlayerChange(ActorRef hero, ActorRef) override;
    Subscriptions whileStarted_;
};
}   // namespace GameUI
