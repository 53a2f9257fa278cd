/*
 * Keeps one panel per name and, for each layer, a list from back to front. Bring2Top turns a place
 * in that list into a drawing order. The pointers don't own the panels, so a panel must be
 * unregistered before it is gone.
 */
#include "core/panels/ui_universe_registry.h"
#include "base/game_logging.h"
#include "core/panels/ui_universe.h"
#include "core/ui/ui_root.h"
#include <ranges>

void UIUniverseRegistry::Register(UIUniverse& ui) {
    // Of two copies of a screen, the one that is opening counts, not one that is closed.
    if (UIUniverse* const existing = GetUiUniverse(ui.Name());
        existing && existing != &ui && !existing->Started())
        Unregister(*existing);
    // The name is still taken if another copy is started or this panel is registered already;
    // returning here keeps the layer list free of duplicates.
    if (!allUI_.try_emplace(ui.Name(), &ui).second) return;
    if (ui.Layer() < int(EUIPanelLayer::Min) || ui.Layer() > int(EUIPanelLayer::Max))
        GameLogging::Error("Screen {0} has an invalid layer", ui.Name());
    rootUiLayer_[ui.Layer()].push_back(&ui);
}

void UIUniverseRegistry::Unregister(UIUniverse& ui) {
    // A copy that lost its name to another must not remove the one that now holds it.
    if (GetUiUniverse(ui.Name()) != &ui) return;
    allUI_.erase(ui.Name());
    std::erase(rootUiLayer_[ui.Layer()], &ui);
}

UIUniverse* UIUniverseRegistry::GetUiUniverse(const std::string& name) const {
    const auto found = allUI_.find(name);
    return found == allUI_.end() ? nullptr : found->second;
}

std::vector<std::string> UIUniverseRegistry::Names() const {
    const auto names = std::views::keys(allUI_);
    return {names.begin(), names.end()};
}

void UIUniverseRegistry::Bring2Top(UIUniverse& ui) {
    if (!ui.IsRoot()) return;
    std::vector<UIUniverse*>& layer = rootUiLayer_[ui.Layer()];
    const auto found = std::find(layer.begin(), layer.end(), &ui);
    if (found == layer.end())
        return GameLogging::Error("Can't bring screen {0} to the front: it isn't open", ui.Name());
    // Moves the panel to the end and keeps the others in order: bringing A up turns A, B, C into
    // B, C, A.
    std::rotate(found, found + 1, layer.end());
    // In layer 2 the panels get 2005, 2010 and so on. The 200th gets 3000, still below 3005, where
    // layer 3 begins.
    int order = ui.Layer() * LayerOrderSpace;
    for (UIUniverse* const universe : layer)   // all of them: some below it may have been removed
        if (order += UIOrderSpace; universe->Order() != order) universe->SetOrder(order);
}

void UIUniverseRegistry::DetachPanels(const SceneObject& view) {
    // Loops over a copy, so the iteration stays valid if SetMount changes the registry.
    for (const auto& [name, ui] : std::map(allUI_))
        if (ui->Mount() && (ui->Mount() == &view || ui->Mount()->IsBelow(view)))
            ui->SetMount(&UIRoot::Instance().Mount(), true);
}
