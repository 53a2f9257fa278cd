#pragma once
#include "battle/events/interface_args.h"
#include "core/app/universe_parts.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_sprite_text.h"

// Some heroes grow stronger with each hit in a row. Their skills tell of these, and this counts them.
class BattleCombBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnEnd() override { EndComb(); }
    void StartComb(const BattleCombArgs& comb);
    void EndComb();
    void AddCombCount();
    void Tell() const;

    int CombCount_ = 0;
    int FeverComb_ = 5;   // from so many on they are a frenzy
};

// How many there are; a frenzy looks hotter.
class BattleCombPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    Ctl<GameUI::UISpriteText> FeverCombText{this, "FeverCombText"}, NormalCombText{this, "NormalCombText"};
    Ctl<GameUI::UIComponent> FeverComb{this, "FeverComb"}, NormalComb{this, "NormalComb"};

    void OnShow() override;
    void OnCombCount(const BattleCombArgs& comb);
};
