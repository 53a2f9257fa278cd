/*
 * Collects the controls that an owner declares as members, in their order of construction, and
 * later binds each to the component of that name.
 */
#include "core/ui/ctl.h"
#include "base/game_logging.h"

namespace GameUI {
CtlBase::CtlBase(ControlOwner* owner, std::string name, bool optional)
    : name_(std::move(name)), optional_(optional) {
    owner->declared_.push_back(this);
}

void ControlOwner::BindControls(UIContainer& container) {
    for (CtlBase* declared : declared_) {
        UIComponent* const control = container.DicComponent()[declared->Name()];
        const bool fits = declared->Bind(control);
        // Bind also accepts null, since casting null gives null, so a missing control passes only
        // if it is optional.
        if (fits && (control || declared->Optional())) continue;
        if (control)
            GameLogging::Error("{0}: {1} is a {2}, not a {3}", container.Name(), declared->Name(),
                               ClassName(typeid(*control)), declared->WantedClass());
        else
            GameLogging::Error("{0} has no {1} {2}", container.Name(), declared->WantedClass(),
                               declared->Name());
        if (!declared->Optional()) declared->CreateMissing(container.Owner());
    }
}
}   // namespace GameUI
