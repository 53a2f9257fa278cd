/*
 * Keeps the length of a streak of hits in BattleCombBusiness and sends it to BattleCombPanel by
 * event. A start resets the count and opens the panel, each hit raises the count, and an end
 * closes the panel without sending a count.
 */
#include "battle/panels/hero/battle_comb.h"
#include "battle/events/battle_ui_panel_helper.h"
#include "battle/panels/events.h"

using namespace GameUI;

void BattleCombBusiness::OnStart() {
    Listen<&This::OnCombStart>(BattleEvent::BATTLE_COMB_START);
    Listen<&This::EndComb>(BattleEvent::BATTLE_COMB_END);
    Listen<&This::AddCombCount>(BattleEvent::BATTLE_COMB_ADD);
}

void BattleCombBusiness::OnCombStart(const BattleCombArgs& comb) {
    feverComb_ = comb.feverComb;
    combCount_ = 0;
    BattleUIPanelHelper::BattleUIPanel("BattleCombPanel", true);
    RaiseCombCount();
}

void BattleCombBusiness::AddCombCount() {
    ++combCount_;
    RaiseCombCount();
}

void BattleCombBusiness::EndComb() {
    combCount_ = 0;
    BattleUIPanelHelper::BattleUIPanel("BattleCombPanel", false);
}

void BattleCombBusiness::RaiseCombCount() const {
    // With a threshold of 5, the fifth hit is the first of the fever. The test against zero keeps
    // a new streak normal even if the threshold is 0.
    const bool isFever = combCount_ > 0 && combCount_ >= feverComb_;
    BattleCombArgs comb{feverComb_, isFever ? CombState::FeverState : CombState::NormalState, combCount_};
    Raise(BattleEvent::BATTLE_COMB_SET_COMB_COUNT, comb);
}

void BattleCombPanel::OnShow() {
    Listen<&BattleCombPanel::OnCombCount>(BattleEvent::BATTLE_COMB_SET_COMB_COUNT);
    // Replaces what the previous streak left in the controls until the next count arrives.
    OnCombCount({});
}

void BattleCombPanel::OnCombCount(const BattleCombArgs& comb) {
    const bool isFever = comb.combState == CombState::FeverState;
    feverComb->SetActive(isFever && comb.combCount != 0);
    normalComb->SetActive(!isFever && comb.combCount != 0);
    (isFever ? feverCombText : normalCombText)->SetText(std::to_string(comb.combCount));
}
