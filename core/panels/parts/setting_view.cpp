/*
 * Keeps the options of a settings page and passes init, start, show and hide on to each, in the
 * order in which they were added. Options have to be added before the page's OnInit, as a later
 * one would miss it.
 */
#include "core/panels/parts/setting_view.h"
#include "base/game_logging.h"

namespace GameUI {
bool SettingPage::Add(const std::string& name, const Ref<SettingView>& view) {
    // Compares the names only; the same view under two names would be accepted.
    if (std::ranges::count(views_, name, &std::pair<std::string, Ref<SettingView>>::first)) {
        GameLogging::Error("This page of the settings already has an option {0}", name);
        return false;
    }
    views_.emplace_back(name, view);
    return true;
}

void SettingPage::OnInit(UIPanel& panel) {
    for (const auto& [name, view] : views_) view->OnInit(panel);
}

void SettingPage::OnStart() {
    for (const auto& [name, view] : views_) view->OnStart();
}

void SettingPage::OnShow() {
    for (const auto& [name, view] : views_) view->OnShow();
}

void SettingPage::OnHide() {
    for (const auto& [name, view] : views_) view->OnHide();
}
}   // namespace GameUI
