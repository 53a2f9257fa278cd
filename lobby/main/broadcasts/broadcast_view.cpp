/*
 * Ties a slider to the broadcast setting and, while the view is shown, writes each change of it to
 * the preferences.
 */
#include "lobby/main/broadcasts/broadcast_view.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/settings/setting_mgr.h"
#include "lobby/main/broadcasts/broadcast_mgr.h"

using namespace GameUI;

static auto& Setting() { return SettingMgr::Instance().CurrentSetting().BroadCastState; }

void BroadcastView::OnStart() { slider->SetNormalizedValue(Setting().Value() ? 1 : 0); }
void BroadcastView::OnShow() { Setting().AddListener(whileShown.bind<&BroadcastView::OnVibrate>(this)); }
void BroadcastView::OnVibrate(bool shown) { PrefsDataManager::WriteData(PrefsDefine::SettingBroad, shown); }

void BroadcastView::OnBroadcastClick(UISlider&, float value) {
    // The lower half of the slider counts as off: 0.2 calls SetSwitch(true), which stores false.
    BroadcastMgr::Instance().SetSwitch(value < 0.5f);
}
