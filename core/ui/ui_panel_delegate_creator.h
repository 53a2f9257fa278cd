#pragma once
#include "base/class_factory.h"
#include "core/ui/view_delegate.h"

namespace GameLogic {
// Makes the delegates of screens by the names of their classes. Whoever opens a screen makes its delegate
// directly; this is for plug-ins that have the name only.
class UIPanelDelegateCreator : public ClassFactory<IViewDelegate> {
public:
    Ref<IViewDelegate> CreateUIDelegate(std::string_view className) const { return Create(className); }
};
}   // namespace GameLogic
