#pragma once
#include "battle/events/interface_args.h"
#include "core/app/universe_parts.h"
#include "core/panels/panel.h"
#include "core/ui/effects/ui_sprite_text.h"

// Counts hits in a row, for heroes who get stronger with each of them. Their skills report the hits.
class BattleCombBusiness final : public BaseSceneBusiness {
    using This = BattleCombBusiness;
    void OnStart() override;
    void OnEnd() override { EndComb(); }
    void OnCombStart(const BattleCombArgs& comb);
    void EndComb();
    void AddCombCount();
    void RaiseCombCount() const;

    int combCount_ = 0;
    int feverComb_ = 5;   // number of hits that starts the fever
};

namespace GameUI {
// Shows the number of hits in a row; during a fever it looks hotter.
class BattleCombPanel final : public UIPanelBusinessBase {
    Ctl<UISpriteText> feverCombText{this, "FeverCombText"}, normalCombText{this, "NormalCombText"};
    Ctl<UIComponent> feverComb{this, "FeverComb"}, normalComb{this, "NormalComb"};

    void OnShow() override;
    void OnCombCount(const BattleCombArgs& comb);
};
}   // namespace GameUI
