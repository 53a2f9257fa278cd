#pragma once
#include "base/singleton.h"
#include "base/subscriptions.h"
#include "base/timer.h"
#include "core/panels/windows/window_structs.h"

// The queue of alerts and questions. One is on the screen; a more urgent one, or a newer one that is as
// urgent, takes its place, and it waits for its next turn. While the player is shown messages of others
// (UserCheckPanel), only the most urgent ones come through.
namespace GameUI {
class CommonWindowMgr : public Object, public TSingleton<CommonWindowMgr> {
public:
    void Init() override;
    void Dispose() override;
    void ShowCommonWindow(const Ref<WindowConfirmStruct>& winStruct);
    // Takes back what says this, as it has settled itself; nobody is called.
    void Withdraw(const std::string& content);
    bool Says(const std::string& content) const;   // or will, in its turn

private:
    void Show(const Ref<WindowConfirmStruct>& winStruct);
    void ShowNext();
    void PushAndSort(const Ref<WindowConfirmStruct>& winStruct);
    bool MayShow(const WindowConfirmStruct& winStruct) const;

    void OnPlayerCloseWindow();
    void OnUserCheckPanelShow();
    void OnUserCheckPanelClose();
    void OnClearCurrWinStruct() { mCurrWinStruct_ = nullptr; }
    void OnClearWindowList() { windowList_.clear(); }
    void OnTimeCallBack();   // each second

    Ref<WindowConfirmStruct> mCurrWinStruct_;
    std::vector<Ref<WindowConfirmStruct>> windowList_;   // the next one is the last
    Ref<TimerManagerBase> timerMgr_;
    Subscriptions listening_;
    bool isShowUserCheckPanel_ = false;
};
}   // namespace GameUI
