#pragma once
#include "base/class_factory.h"
#include "core/ui/view_delegate.h"

namespace GameLogic {
// Creates the delegates of screens by class name. For plug-ins, which only know the name; other code creates
// delegates directly.
class UIPanelDelegateCreator : public ClassFactory<IViewDelegate> {
public:
    Ref<IViewDelegate> CreateUIDelegate(std::string_view className) const { return Create(className); }
};
}   // namespace GameLogic
