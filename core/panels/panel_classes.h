#pragma once
#include "core/ui/ui_panel.h"

// The logic of every screen, by the screen's name. All names are known from the first day; each feature adds
// the classes that it has, from app/:
//
//     PanelClasses::Add<LobbyMailPanel, LobbyMailTextPanel>();
//
// A name without its class is a screen that isn't built yet.
class PanelClasses {
public:
    template <class... Panels> static void Add() {
        (Add(typeid(Panels), [] { return Ref<GameUI::UIPanelBusinessBase>(make<Panels>()); }), ...);
    }
    // A new one each time; none, with a line in the log, when there is no such class.
    static Ref<GameUI::UIPanelBusinessBase> Create(std::string_view panelName);
    static bool Has(std::string_view panelName);

    static std::vector<std::string> Names();   // of all panels
    static int Missing();                      // how many of them have no class
    static void ForgetAll();                   // for tests

private:
    using Make = Ref<GameUI::UIPanelBusinessBase> (*)();
    static void Add(const std::type_info& type, Make create);
};
