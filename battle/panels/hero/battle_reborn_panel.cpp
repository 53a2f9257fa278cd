/*
 * Measures the countdown from a start time on the battle's clock, and raises the reborn event as
 * soon as the panel is shown, not when the time is over.
 */
#include "battle/panels/hero/battle_reborn_panel.h"
#include "base/game_time.h"
#include "battle/panels/events.h"
#include "battle/world/battle_data_manager.h"
#include "core/events/game_event_manager.h"

using namespace GameUI;

void BattleRebornPanel::OnShow() {
    startTime_ = Clocks::Battle().Now();
    GameEventManager::Instance().RaiseEvent(LevelEventDefine::ELE_ACTOR_REBORN_EVENT,
                                            BattleDataManager::Instance().ActivePlayer.Value());
}

void BattleRebornPanel::OnUpdate() {
    // After 1200 ms, left is 1800: the text shows 1.8 and the slider stands at 0.4.
    const int left = rebornTime - int(Clocks::Battle().Now() - startTime_);
    timeText->SetText(Format("{0:F1}", float(left) / 1000));
    slider->SetValue(1 - float(left) / rebornTime);
    if (left <= 0) CloseUI();
}
