/*
 * Shows each part of the battle's loading progress with its percentage, building the whole text
 * anew at each event.
 */
#include "battle/scene/debug_panel.h"
#include "base/class_name.h"
#include "battle/scene/events.h"
#include "battle/scene/progressors.h"

using namespace GameUI;

void DebugPanel::OnStart() {
    ListenTo<&DebugPanel::OnProgress>(running_, this, UILogicEventDefine::UILogicEvent_Battle_LoadInfo);
}

void DebugPanel::OnProgress(const ProgressorProgress& bar) {
    // Without parts, the text shown last stays as it is.
    if (!bar.Group() || bar.Group()->ListProgressor().empty()) return;
    std::string text;
    for (const IProgressor* const part : bar.Group()->ListProgressor())
        text += Format("Progress {0}, Loading Percent {1}\n", ClassName(typeid(*part)),
                       part->Progress().Percentage());
    informationText->SetText(text);
}
