#pragma once
#include "battle/actors/character.h"
#include "core/app/universe_parts.h"
#include "core/panels/parts/setting_view.h"
#include "core/settings/setting_types.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/text/ui_text.h"

// Each hero plays with the arrangement of buttons to which the player has bound him, until he chooses another
// one in the battle; that is his from then on.
class BattleSkillPositionBusiness final : public BaseSceneBusiness, public IActivePlayerEvent {
    void OnStart() override;
    void OnActivePlayerChange(ActorRef cur, ActorRef last) override;
    void OnSkillPositionChange();
    int HeroId() const;   // as the lobby knows him
    ActorRef activePlayer_;
    int placedFor_ = 0;   // that hero
};

// The choice between the arrangements, in the battle's settings. The buttons move at once.
class DiySkillSettingView final : public GameUI::SettingView {
public:
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;

private:
    void OnDiySkillToggle(GameUI::UIRadio& radio);
    GameUI::Ctl<GameUI::UIRadioGroup> group_{this, "SkillPosition",
                                             GameUI::click<&DiySkillSettingView::OnDiySkillToggle>};
    GameUI::CtlRow<GameUI::UIText> textDiySkillSetting_{this, "TextPosition{0}", 4, 1};
    DiySkillMode pageId_{};   // when it was shown
};
