#pragma once
#include "core/ui/ui_component.h"
#include "core/unused/business_collection.h"

// Base classes for plug-ins: for screens whose data is kept in controls of their layouts.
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
