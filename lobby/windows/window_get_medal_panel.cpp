/*
 * Works off a shared queue of medal ids. RefreshData takes the front id and displays its medal,
 * and OK repeats this until the queue is empty, then closes the window. Hiding the window discards
 * the ids still waiting.
 */
#include "lobby/windows/window_get_medal_panel.h"
#include "core/events/ui_event_manager.h"
#include "core/settings/define_config_mgr.h"
#include "core/sound/wwise_controller.h"
#include "lobby/share/events.h"

using namespace GameUI;

static NamePlateMedalDataMgr& Medals() { return NamePlateMedalDataMgr::Instance(); }

void WindowGetMedalPanel::OnInit(UIPanel&) { shareButton->SetActive(DefineConfigMgr::SupporSharePermission); }

void WindowGetMedalPanel::OnShow() {
    WwiseHelper::PostUISoundEvent("ui_honor_get");
    Medals().inShow = true;   // further medals join the queue of this window
    RefreshData();
}

void WindowGetMedalPanel::OnHide() {
    Medals().inShow = false;
    Medals().completeMedalShowQueue.clear();
}

void WindowGetMedalPanel::RefreshData() {
    std::deque<int>& waiting = Medals().completeMedalShowQueue;
    if (waiting.empty()) return;
    const MedalData* const medal = Medals().GetMedalData(waiting.front());
    // Removed before the check below, so an id without data can't block the queue: the next click
    // moves on to the following medal.
    waiting.pop_front();
    if (!medal) return;
    initData_ = *medal;
    medalImage->SetSpriteAsync(medal->medalPath);
    medalNameText->SetText(medal->MedalName());
    descText->SetText(medal->MedalDes());
}

void WindowGetMedalPanel::OnClickOK() {
    if (Medals().completeMedalShowQueue.empty())
        CloseUI();
    else
        RefreshData();
}

void WindowGetMedalPanel::OnShareBtnClick() { Raise(LobbyEvent::MEDAL_SHARE, initData_); }
