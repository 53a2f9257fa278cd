#pragma once
#include "core/ui/ui_panel.h"

// The logic classes of all screens. The screens are listed in assets/configs/UI/uiuniverses.json, with the
// name of the class if it differs from the screen's. Each feature adds its classes, from app/:
//
//     PanelClasses::Add<LobbyEmailPanel, LobbyLegionEmailPanel>();
class PanelClasses {
public:
    template <class... Panels> static void Add() {
        (Add(typeid(Panels), [] { return Ref<GameUI::UIPanelBusinessBase>(make<Panels>()); }), ...);
    }

    // Creates a new object each time. Returns null if there is no such class, which is logged.
    static Ref<GameUI::UIPanelBusinessBase> Create(const std::string& panelName);
    static bool Has(const std::string& panelName);
    static std::vector<std::string> Built();   // names of the panels that have a class
    static void ForgetAll();                   // for tests

private:
    using Make = Ref<GameUI::UIPanelBusinessBase> (*)();
    static void Add(const std::type_info& type, Make create);
};
