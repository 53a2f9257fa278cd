/*
 * Shows the repair to the player, and starts it. The button or an interrupted repair leads to
 * OnCheckRepair, which hands the work to the device; OnUpdate then looks at the saved state until
 * it is Finish. Two countdowns follow: 5 seconds until success is shown, and 3 until the client
 * restarts. AlertAndRepair works without this panel and leaves it to its caller what comes
 * afterwards.
 */
#include "platform/update/game_repair_panel.h"
#include "base/game_time.h"
#include "core/app/app_universe.h"
#include "core/panels/ui_universe_manager.h"
#include "core/panels/windows/window.h"
#include "platform/device/device.h"
#include "platform/update/update_ports.h"

using namespace GameUI;

namespace {
constexpr float secondsUntilSuccess = 5, secondsUntilRestart = 3;
}   // namespace

void AlertAndRepair(const std::string& text, std::function<void()> afterwards) {
    // From now on, even if the client ends before the text was read, the next start repairs it.
    Device::SetRepairState(Device::GameRepairState::Repairing);
    Alert(text, "", [afterwards = std::move(afterwards)] {
        UIUniverseManager::Instance().Show("GlobalLoadingPanel");
        Device::GameRepair([afterwards] {
            // Otherwise the next start would take the client for broken and repair it again.
            Device::SetRepairState(Device::GameRepairState::None);
            afterwards();
        });
    });
}

void GameRepairPanel::OnShow() {
    countDown_ = CountDown::None;
    repairPanel->SetActive(true);
    successPanel->SetActive(false);
    successText->SetText(LocalText("Game.RepairSuccess"));
    repairButton->SetActive(true);
    waiting->SetActive(false);
    repairText->SetText(LocalText("UI.Repair.Hint"));
    // Without a repair to continue, or in a new version, the state goes back to None, so an old
    // Finish can't start the countdown.
    const bool broken =
        Device::RepairState() == Device::GameRepairState::Repairing && !Device::Instance().IsNewVersion();
    backdropImage->SetActive(broken);
    if (broken)
        OnCheckRepair(true);
    else
        Device::SetRepairState(Device::GameRepairState::None);
}

void GameRepairPanel::OnBtnRepair() {
    StartSourcesWindow::Confirm("Game.Repair", {.okCallback = bind<&GameRepairPanel::OnAgreed>(this)});
}

void GameRepairPanel::OnAgreed(bool agreed) {
    if (agreed)
        // In front of the title, which was opened later.
        UIUniverseManager::Instance().Show("GameRepairPanel");
    OnCheckRepair(agreed);
}

void GameRepairPanel::OnCheckRepair(bool isOn) {
    if (!isOn) return;
    repairButton->SetActive(false);
    waiting->SetActive(true);
    repairText->SetText(LocalText("Game.Repairing"));
    Device::GameRepair();
}

void GameRepairPanel::OnUpdate() {
    if (Device::RepairState() == Device::GameRepairState::Finish) {
        // Cleared at once; a Finish still there at the next update would set the timer back to 5
        // seconds, over and over.
        Device::SetRepairState(Device::GameRepairState::None);
        countDown_ = CountDown::Success;
        timer_ = secondsUntilSuccess;
    }
    if (countDown_ == CountDown::None) return;
    timer_ -= float(Clocks::Client().Elapse()) / 1000;
    if (countDown_ == CountDown::Success) {
        if (timer_ > 0) return;
        repairPanel->SetActive(false);
        successPanel->SetActive(true);
        countDown_ = CountDown::Restart;
        // The text cuts off the fraction, so the player sees 2, 1 and 0.
        timer_ = secondsUntilRestart;
    } else if (timer_ > 0)
        restartText->SetText(Format("{0}({1})", LocalText("Game.ReStart"), int(timer_)));
    else
        OnClickReStartButton();
}

void GameRepairPanel::OnClickReStartButton() {
    // Stops the countdown, so that OnUpdate doesn't ask for a second restart.
    countDown_ = CountDown::None;
    Ports::Device::RestartApp();
}
