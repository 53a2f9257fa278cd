#pragma once
#include "base/singleton.h"
#include "base/subscriptions.h"
#include "base/timer.h"
#include "core/panels/windows/window_structs.h"

// The queue of alerts and questions. One is shown at a time; a more urgent one, or a newer one with the same
// priority, replaces it, and it is shown again later. While messages from other players are shown
// (UserCheckPanel), only the most urgent ones appear.
namespace GameUI {
class CommonWindowMgr : public Object, public TSingleton<CommonWindowMgr> {
public:
    void Init() override;
    void Dispose() override;
    void ShowCommonWindow(const Ref<WindowConfirmStruct>& winStruct);
    // Removes windows with this text, because the matter is settled. Their callbacks aren't called.
    void Withdraw(const std::string& content);
    bool HasWindow(const std::string& content) const;   // shown or waiting

private:
    void Show(const Ref<WindowConfirmStruct>& winStruct);
    void ShowNext();
    void PushAndSort(const Ref<WindowConfirmStruct>& winStruct);
    bool MayShow(const WindowConfirmStruct& winStruct) const;

    void OnPlayerCloseWindow();
    void OnUserCheckPanelShow();
    void OnUserCheckPanelClose();
    void OnClearCurrWinStruct() { current_ = nullptr; }
    void OnClearWindowList() { windowList_.clear(); }
    void OnTimeCallBack();   // called every second

    Ref<WindowConfirmStruct> current_;
    std::vector<Ref<WindowConfirmStruct>> windowList_;   // the last one is shown next
    Ref<TimerManagerBase> timerMgr_;
    Subscriptions listening_;
    bool isShowUserCheckPanel_ = false;
};
}   // namespace GameUI
