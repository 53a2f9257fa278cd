#include "app/console/commands.h"
#include "battle/world/battle_data_manager.h"
#include "core/assets/prefs_data_manager.h"
#include "core/assets/prefs_define.h"
#include "core/panels/res_gui_mgr.h"
#include "core/panels/windows/window.h"
#include "core/settings/setting_mgr.h"
#include "core/sound/wwise_controller.h"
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
    {"NF", "command", "shows numbers over who is hit",
     [](OnOff s) { Setting().NumberEffect.SetValue(s.on); }},
    {"ShowMsg", "command", "writes the lobby's messages into the log",
     [](OnOff s) {
         Keep(PrefsDefine::PMConfigLobbyMsg, s.on);
         Setting().LobbyMsg.SetValue(s.on);
     }},
    {"ShowGetRes", "command", "writes each asset that is loaded into the log",
     [](OnOff s) { Setting().ShowGetRes.SetValue(s.on); }},
    {"OpenRecord", "command", "records what happens, where records are on; from the next start on",
     [](OnOff s) {
         Keep(PrefsDefine::RecordIsOpen, s.on);
         Setting().OpenRecord.SetValue(s.on);
     }},
    {"MapHack", "command", "shows everybody, where the battle server grants favours",
     [](OnOff s) {
         Keep(PrefsDefine::MapHack, s.on);
         Setting().MapHack.SetValue(s.on);
     }},
    {"WwiseRunInBackground", "command", "sound goes on while the client is in the background",
     [](OnOff s) {
         Keep(PrefsDefine::WwiseRunInBackground, s.on);
         Setting().WwiseRunInBackground.SetValue(s.on);
     }},
    {"OpenWwiseLog", "command", "writes each sound event into the log",
     [](OnOff s) {
         Keep(PrefsDefine::WwiseLogIsOpen, s.on);
         Setting().OpenWwiseLog.SetValue(s.on);
     }},
    {"OpenGuide", "command", "whether the guide leads new players; from the next login on",
     [](OnOff s) { Keep(PrefsDefine::GuideIsOpen, s.on); }},
    {"DebugInput", "command", "writes what each finger touches into the log",
     [](OnOff s) { Keep(PrefsDefine::DebugInputDispatcher, s.on); }},
    {"Development", "bOn", "developers' mode, from the next start on",
     [](bool on) { PrefsDataManager::WriteData(PrefsDefine::Development, on); }},
    {"NetTest", "on", "measures the network and reports it",
     [](bool on) { SettingMgr::Instance().ServerSetting().NetDataCollect = on; }},
    {"SetPlugin", "bOn", "as if a headset was plugged in",
     [](bool on) { Device::Instance().HeadsetPlugState.SetValue(on); }},
    {"PauseApp", "pause", "pauses the client, or lets it go on",
     [](bool pause) { GameApp::Instance().Pause.SetValue(pause); }},
    {"OpenRes", "command", "shows which assets are loaded", [](OnOff s) { ResGUIMgr::Open(s.on); }},
    {"OpenPM", "command", "opens the practice menu, where the battle server grants favours",
     [](OnOff s) {
         if (s.on && !BattleDataManager::Instance().GrantsFavours)
             throw std::invalid_argument("this battle's server grants no favours");
         Show("BattleTrainingPanel", s.on);
     }},
    {"OpenMemoryPanel", "command", "shows how much memory is used",
     [](OnOff s) { Show("GameMemoryPanel", s.on); }},
};
}   // namespace

PMClientCommands::Table PMClientCommands::Switches() { return commands; }
