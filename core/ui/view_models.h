#pragma once
#include "core/app/business_collection.h"
#include "core/ui/ui_component.h"

// Bases for screens whose data stand in their layouts as controls of their own, for plug-ins.
namespace ViewModel {
namespace Base {
class ViewModelBase : public GameUI::UIComponent {
protected:
    ViewModelBase() = default;
};
class ViewModelBusinessBase : public IBusiness {};
}   // namespace Base

class RoomVMBusiness : public Base::ViewModelBusinessBase {};
}   // namespace ViewModel
