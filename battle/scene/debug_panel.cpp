#include "battle/scene/debug_panel.h"
#include "base/class_name.h"
#include "battle/scene/events.h"
#include "battle/scene/progressors.h"

using namespace GameUI;

void DebugPanel::OnStart() {
    UIEventManager::Instance().AddEventListener(UILogicEventDefine::UILogicEvent_Battle_LoadInfo,
                                                running_.bind<&DebugPanel::LoadInfo>(this));
}
void DebugPanel::LoadInfo(const EventArg& progress) {
    const auto* const bar = progress.As<ProgressorProgress>();
    if (!bar || !bar->Group() || bar->Group()->ListProgressor().empty()) return;
    std::string text;
    for (const IProgressor* const part : bar->Group()->ListProgressor())
        text += Format("Progress {0}, Loading Percent {1}\n", ClassName(typeid(*part)),
                       part->Progress().Percentage());
    InformationText->SetText(text);
}
