#include "battle/lessons/victory_requirement.h"
#include "battle/lessons/events.h"
#include "core/app/core_util.h"
#include "core/settings/events.h"
#include "engine/text/localization.h"

using Business = BattleVictoryRequirementBusiness;
using Panel = BattleVictoryRequirementPanel;

static TSimpleNotifierList<VictoryRequirementData>& Hints() {
    return BattleVictoryRequirementDataMgr::Instance().TSN_List;
}

void BattleVictoryRequirementHelper::Remove(const Ref<VictoryRequirementData>& data) {
    VictoryRequirementArgs args{data};
    Raise(BattleEvent::BATTLE_VICTORY_REQUIREMENT_REMOVE, args);
}

void Business::OnStart() {
    if (!SceneHelper::IsBattle1v1(Core().SceneType())) return;
    Listen<&Business::OnRemove>(BattleEvent::BATTLE_VICTORY_REQUIREMENT_REMOVE);
    Listen<&Business::OnInsStart>(UILogicEventDefine::UILogicEvent_Ins_Start);
}
void Business::OnInsStart() {
    if (Core().SceneType() != SceneType::SingleWay1v1Arena) return;
    for (const char* number : {"1", "2", "3"})
        Hints().Add(make<VictoryRequirementData>(std::string("VictoryRequirement.Tiile") + number,
                                                 std::string("VictoryRequirement.Content") + number));
    Core().UI().Show("BattleVictoryRequirementPanel");
    Core().Timer().AddTimer(20'000, bind<&Business::OnTime>(this));
}
void Business::OnRemove(const VictoryRequirementArgs& args) { Hints().Remove(args.data); }

void Panel::OnShow() { Hints().AddListener(listening_.bind<&Panel::OnList>(this)); }
void Panel::OnList(const std::vector<Ref<VictoryRequirementData>>& hints) { uiList->Show(hints); }
void Panel::VictoryRequirementItem::OnRefresh() {
    data_ = Hints().Get(Index());
    if (data_ == nullptr) return;
    title->SetText(LocalText(data_->title));
    content->SetText(LocalText(data_->content));
}
void Panel::VictoryRequirementItem::OnDismiss() {
    if (data_ != nullptr) BattleVictoryRequirementHelper::Remove(data_);
}
