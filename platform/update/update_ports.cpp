/*
 * Connects the updates to the statistics and to the game's windows, by thin wrappers that fill in
 * the options these need.
 */
#include "platform/update/update_ports.h"
#include "core/app/ports.h"
#include "core/panels/windows/must_choose.h"
#include "core/panels/windows/window.h"

using GameUI::StartSourcesWindow;

void ReportStep(AnalyticsLogDefine::Key step) {
    Ports::AnySDK::SetValue(AnalyticsLogDefine::category_login, step);
}

// `closed` runs whatever value the window passes, and must not be empty, because calling an empty
// std::function throws.
void Alert(const std::string& text, const std::string& title, std::function<void()> closed, int seconds) {
    StartSourcesWindow::Alert(
        text,
        {.title = title, .okCallback = [closed = std::move(closed)](bool) { closed(); }, .timeout = seconds});
}

void Confirm(const std::string& text, const std::string& ok, std::function<void(bool agreed)> closed) {
    StartSourcesWindow::Confirm(
        text, {.title = "Notice.Friendly", .okCallback = GameUI::MustChoose{std::move(closed)}, .okStr = ok});
}
