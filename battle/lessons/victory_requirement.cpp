/*
 * Fills and shows the list of hints for a one-on-one battle. The business adds the hints when the
 * battle starts and takes them away on request or after 20 seconds; the panel listens to the
 * shared list and shows it again when it changes. A click on a row goes out as an event that the
 * business answers, so the panel doesn't alter the list itself.
 */
#include "battle/lessons/victory_requirement.h"
#include "battle/lessons/events.h"
#include "core/app/core_util.h"
#include "core/settings/events.h"
#include "engine/text/localization.h"

using namespace GameUI;

static TSimpleNotifierList<VictoryRequirementData>& Hints() {
    return BattleVictoryRequirementDataMgr::Instance().TSN_List;
}

void BattleVictoryRequirementHelper::Remove(const Ref<VictoryRequirementData>& data) {
    // args holds a reference of its own, so the hint stays valid even if the row takes on another
    // one meanwhile.
    VictoryRequirementArgs args{data};
    Raise(BattleEvent::BATTLE_VICTORY_REQUIREMENT_REMOVE, args);
}

void BattleVictoryRequirementBusiness::OnStart() {
    if (!SceneHelper::IsBattle1v1(Core().SceneType())) return;
    Listen<&This::OnRemove>(BattleEvent::BATTLE_VICTORY_REQUIREMENT_REMOVE);
    Listen<&This::OnInsStart>(UILogicEventDefine::UILogicEvent_Ins_Start);
}

void BattleVictoryRequirementBusiness::OnInsStart() {
    // Narrower than the check in OnStart: other one-on-one scenes get no hints.
    if (Core().SceneType() != SceneType::SingleWay1v1Arena) return;
    for (const char* number : {"1", "2", "3"})
        Hints().Add(make<VictoryRequirementData>(std::string("VictoryRequirement.Tiile") + number,
                                                 std::string("VictoryRequirement.Content") + number));
    Core().UI().Show("BattleVictoryRequirementPanel");
    Core().Timer().AddTimer(20'000, bind<&This::OnTime>(this));
}

void BattleVictoryRequirementBusiness::OnRemove(const VictoryRequirementArgs& args) {
    Hints().Remove(args.data);
}

void BattleVictoryRequirementPanel::OnShow() {
    Hints().AddListener(listening_.bind<&BattleVictoryRequirementPanel::OnList>(this));
}

void BattleVictoryRequirementPanel::OnList(const std::vector<Ref<VictoryRequirementData>>& hints) {
    list->Show(hints);
}

void BattleVictoryRequirementPanel::VictoryRequirementItem::OnRefresh() {
    // Stored before the check, so a row without a hint holds null and a click on it does nothing.
    data_ = Hints().Get(Index());
    if (!data_) return;
    titleText->SetText(LocalText(data_->title));
    contentText->SetText(LocalText(data_->content));
}

void BattleVictoryRequirementPanel::VictoryRequirementItem::OnDismiss() {
    if (data_) BattleVictoryRequirementHelper::Remove(data_);
}
