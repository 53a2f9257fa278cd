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
    explicit UIWatchPlayerParticularItem(ControlOwner* place) : place_(place) {}
    void SetContext(int actorID);   // 0: none
    void OnSelected(bool selected) { SelectedImg->SetActive(selected); }

private:
    void Follow();   // binds to the current actor, as riders have several forms
    void OnDataChange(int type, int value, int) override;
    void OnAliveChange(bool alive, bool) override;
    void OnSkillActive(bool active);
    void OnSkillCD(float seconds);

    ControlOwner* const place_;
    Ctl<UIImage> HeadIcon{place_, "HeadIcon"}, DarkCD{place_, "DarkCD"}, HP{place_, "HP"}, MP{place_, "MP"},
        HeadFrameBlue{place_, "HeadFrameBlue"}, HeadFrameRed{place_, "HeadFrameRed"},
        SelectedImg{place_, "SelectedImg"}, SkillIndicator{place_, "SkillIndicator"},
        SkillIndicator_Green{place_, "SkillIndicator_Green"};   // the ultimate is ready
    Ctl<UIText> HeroLevel{place_, "HeroLevel"}, TextKill{place_, "TextKill_Death_Assists"},
        TextCreeps{place_, "TextCreeps"}, TextMoney{place_, "TextMoney"}, TextHP{place_, "TextHP"};
    Ctl<UISpriteText> AliveTime{place_, "AliveTime"};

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
    void OnActivePlayerChange(ActorRef current, ActorRef) override;
    Subscriptions whileStarted_;
};
}   // namespace GameUI
