#pragma once
#include "battle/actors/character.h"
#include "core/app/universe_parts.h"
#include "core/panels/parts/setting_view.h"
#include "core/settings/setting_types.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/text/ui_text.h"

// Each hero uses the button layout that the player has assigned to it. Choosing another one during the battle
// assigns that one to the hero.
class BattleSkillPositionBusiness final : public BaseSceneBusiness, public IActivePlayerEvent {
    void OnStart() override;
    void OnActivePlayerChange(ActorRef hero, ActorRef lastHero) override;
    void OnSkillPositionChange();
    int HeroId() const;   // the lobby's id for the active hero
    ActorRef activePlayer_;
    int arrangedHeroId_ = 0;
};

namespace GameUI {
// The choice of a button layout in the battle's settings. The buttons move at once.
class DiySkillSettingView final : public SettingView {
public:
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;

private:
    void OnDiySkillToggle(UIRadio& radio);
    Ctl<UIRadioGroup> group{this, "SkillPosition", click<&DiySkillSettingView::OnDiySkillToggle>};
    CtlRow<UIText> diySkillSettingText{this, "TextPosition{0}", 4, 1};
    DiySkillMode pageId_{};   // the layout when the view was opened
};
}   // namespace GameUI
