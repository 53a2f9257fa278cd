#include "app/console/commands.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/panels/res_gui_mgr.h"
#include "core/panels/windows/window.h"
#include "core/settings/setting_mgr.h"
#include "core/start/game_app.h"
#include "platform/device/device.h"

namespace {
PMConfig& Setting() { return SettingMgr::Instance().PMSetting(); }
void Keep(PrefsDefine::Key key, bool on) {
    PrefsDataManager::WriteData(key, on);
    PrefsDataManager::Save();
}
void Show(const char* panel, bool show) {
    show ? GameUI::UIHelper::ShowPanel(panel) : GameUI::UIHelper::HidePanel(panel);
}

const ConsoleCommand commands[] = {
    {"NF", "command", "Number Effect", [](OnOff s) { Setting().NumberEffect.SetValue(s.on); }},
    {"ShowMsg", "command", "Show lobby msg",
     [](OnOff s) {
         Keep(PrefsDefine::PMConfigLobbyMsg, s.on);
         Setting().LobbyMsg.SetValue(s.on);
     }},
    {"ShowGetRes", "command", "资源加载开关", [](OnOff s) { Setting().ShowGetRes.SetValue(s.on); }},
    {"MapHack", "command", "全图开关",
     [](OnOff s) {
         Keep(PrefsDefine::MapHack, s.on);
         Setting().MapHack.SetValue(s.on);
     }},
    {"WwiseRunInBackground", "command", "wwise后台可运行",
     [](OnOff s) {
         Keep(PrefsDefine::WwiseRunInBackground, s.on);
         Setting().WwiseRunInBackground.SetValue(s.on);
     }},
    {"OpenRecord", "command", "本地录像开关",
     [](OnOff s) {
         Keep(PrefsDefine::RecordIsOpen, s.on);
         Setting().OpenRecord.SetValue(s.on);
     }},
    {"OpenWwiseLog", "command", "声音log开关",
     [](OnOff s) {
         Keep(PrefsDefine::WwiseLogIsOpen, s.on);
         Setting().OpenWwiseLog.SetValue(s.on);
     }},
    {"OpenGuide", "command", "新手引导开关", [](OnOff s) { Keep(PrefsDefine::GuideIsOpen, s.on); }},
    {"DebugInput", "command", "调试点击事件", [](OnOff s) { Keep(PrefsDefine::DebugInputDispatcher, s.on); }},
    {"Development", "bOn", "Development mode",
     [](bool on) { PrefsDataManager::WriteData(PrefsDefine::Development, on); }},
    {"NetTest", "on", "网络测速",
     [](bool on) { SettingMgr::Instance().ServerSetting().NetDataCollect = on; }},
    {"SetPlugin", "bOn", "SetPlugin", [](bool on) { Device::Instance().HeadsetPlugState.SetValue(on); }},
    {"PauseApp", "pause", "Resume Application!!!!",
     [](bool pause) { GameApp::Instance().Pause.SetValue(pause); }},
    {"OpenRes", "command", "查看分析数据", [](OnOff s) { ResGUIMgr::Open(s.on); }},
    {"OpenPM", "command", "训练营PM界面", [](OnOff s) { Show("BattleTrainingPanel", s.on); }},
    {"OpenMemoryPanel", "command", "内存信息开关", [](OnOff s) { Show("GameMemoryPanel", s.on); }},
};
}   // namespace

PMClientCommands::Table PMClientCommands::Switches() { return commands; }
