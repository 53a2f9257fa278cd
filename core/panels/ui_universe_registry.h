#pragma once
#include "base/singleton.h"
#include <map>
#include <string>
#include <vector>

class SceneObject;
class UIUniverse;

// All panels by their names, open or hidden, and in each layer which is drawn over which.
class UIUniverseRegistry : public TSingleton<UIUniverseRegistry> {
public:
    static constexpr int LayerOrderSpace = 1000, UIOrderSpace = 5;

    void Register(UIUniverse& ui);   // of two with one name, the first counts
    void Unregister(UIUniverse& ui);
    void Bring2Top(UIUniverse& ui);
    // Before a view ends: panels that were a part of it, and that others still want, wait elsewhere.
    void MoveOut(const SceneObject& view);
    UIUniverse* GetUiUniverse(const std::string& name) const;   // null: there is none
    std::vector<std::string> Names() const;

private:
    std::map<std::string, UIUniverse*> allUI_;
    std::map<int, std::vector<UIUniverse*>> rootUiLayer_;   // the topmost last
};
