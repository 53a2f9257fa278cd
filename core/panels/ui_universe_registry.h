#pragma once
#include "base/singleton.h"
#include <map>
#include <string>
#include <vector>

class SceneObject;
class UIUniverse;

// All panels by name, open or hidden, and their drawing order in each layer.
class UIUniverseRegistry : public TSingleton<UIUniverseRegistry> {
public:
    static constexpr int LayerOrderSpace = 1000, UIOrderSpace = 5;

    void Register(UIUniverse& ui);   // of two panels with the same name, the first counts unless it is closed
    void Unregister(UIUniverse& ui);
    void Bring2Top(UIUniverse& ui);
    // Called before a view is destroyed: moves panels that were part of it elsewhere, because others may
    // still use them.
    void DetachPanels(const SceneObject& view);
    UIUniverse* GetUiUniverse(const std::string& name) const;   // null if there is none
    std::vector<std::string> Names() const;

private:
    std::map<std::string, UIUniverse*> allUI_;
    std::map<int, std::vector<UIUniverse*>> rootUiLayer_;   // the topmost last
};
