#pragma once
#include "core/ui/ui_panel.h"

// The logic of every screen. All screens stand in assets/configs/UI/uiuniverses.json, with the names of their
// classes where these are called otherwise; each feature adds its classes, from app/:
//
//     PanelClasses::Add<LobbyEmailPanel, LobbyLegionEmailPanel>();
class PanelClasses {
public:
    template <class... Panels> static void Add() {
        (Add(typeid(Panels), [] { return Ref<GameUI::UIPanelBusinessBase>(make<Panels>()); }), ...);
    }
    // A new one each time; none, with a line in the log, when there is no such class.
    static Ref<GameUI::UIPanelBusinessBase> Create(const std::string& panelName);
    static bool Has(const std::string& panelName);
    static std::vector<std::string> Built();   // the names of those that have one
    static void ForgetAll();                   // for tests

private:
    using Make = Ref<GameUI::UIPanelBusinessBase> (*)();
    static void Add(const std::type_info& type, Make create);
};
