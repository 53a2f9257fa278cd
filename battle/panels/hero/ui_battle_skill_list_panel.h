#pragma once
#include "battle/actors/skills/hero_skill_model.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_sprite_text.h"
#include "core/ui/lists/ui_list.h"

namespace GameUI {
// The skills of the hero that a spectator watches.
class UIBattleSkillListPanel final : public UIPanelBusinessBase, public IActivePlayerEvent {
public:
    // One skill of that hero: its level, remaining cooldown and charges.
    class WatchPlayerSkillItem final : public UIListItemBusiness {
        // skillLevel and skill4Level: for skills with five levels, and for those with three.
        Ctl<UIImage> skillIcon{this, "SkillIcon"}, darkCd{this, "DarkCD"}, skillLevel{this, "SkillLevel"},
            skill4Level{this, "Skill4Level"};
        Ctl<UISpriteText> cdTimeText{this, "CDTime"}, tierLevelText{this, "tierLevel"};

    public:
        explicit WatchPlayerSkillItem(const UIBattleSkillListPanel& panel) : panel_(panel) {}

    private:
        void OnRefresh() override;
        void OnUpdate(float) override;
        void OnClear() override { listening_.Clear(); }
        void OnDispose() override { listening_.Clear(); }
        bool IsCharged() const { return skill_->LevelModel && skill_->LevelModel->MaxTierLevel != 0; }
        void OnCD(float seconds);
        void OnLevel(int level);
        void OnActive(bool active) { darkCd->SetActive(!active); }
        void OnTier(const SkillStateInfo* tier);
        void ShowCD(float seconds, float duration);

        const UIBattleSkillListPanel& panel_;
        Ref<HeroSkillModel> skill_;
        SkillStateInfo tier_;   // as last reported
        Subscriptions listening_;
    };

private:
    Ctl<UIList> skillUiList{this, "ListViewPort", rows<WatchPlayerSkillItem>};

    void OnStart() override;
    void OnEnd() override;
    void OnActivePlayerChange(ActorRef hero, ActorRef) override;

    std::vector<Ref<HeroSkillModel>> skills_;
    Subscriptions running_;
};
}   // namespace GameUI
