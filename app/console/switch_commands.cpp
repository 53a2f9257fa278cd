/*
 * Builds the table of console commands that turn something on or off. A switch may be stored on
 * the device, set in the running client, or both; one that is only stored takes effect when it is
 * next read. Setting() gives access to the running values and StoreSwitch to the stored ones,
 * while Show opens or closes a screen. The other rows set a property of a singleton directly.
 */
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

using namespace GameUI;

namespace {
// Returns a reference, so that SetValue changes the shared settings and not a copy.
PMConfig& Setting() { return SettingMgr::Instance().PMSetting(); }

// Writes and saves at once, so the switch is kept even if the client ends right after the command.
void StoreSwitch(PrefsDefine::Key key, bool on) {
    PrefsDataManager::WriteData(key, on);
    PrefsDataManager::Save();
}

void Show(const char* panel, bool show) {
    if (show)
        UIHelper::ShowPanel(panel);
    else
        UIHelper::HidePanel(panel);
}

// For a switch that is both stored and running, change both places together: otherwise the client
// would behave differently after its next start.
const ConsoleCommand commands[] = {
    {"NF", "command", "shows a number for every healing",
     [](OnOff s) { Setting().NumberEffect.SetValue(s.on); }},
    {"ShowMsg", "command", "logs the lobby's messages",
     [](OnOff s) {
         // Stored for later starts, then set for this one.
         StoreSwitch(PrefsDefine::PMConfigLobbyMsg, s.on);
         Setting().LobbyMsg.SetValue(s.on);
     }},
    {"ShowGetRes", "command", "logs each loaded asset", [](OnOff s) { Setting().ShowGetRes.SetValue(s.on); }},
    {"OpenRecord", "command", "records battles, where recording is enabled; takes effect at the next start",
     [](OnOff s) {
         // The stored value is the one that counts for the next start.
         StoreSwitch(PrefsDefine::RecordIsOpen, s.on);
         Setting().OpenRecord.SetValue(s.on);
     }},
    {"MapHack", "command", "shows all actors, if the battle server accepts cheats",
     [](OnOff s) {
         StoreSwitch(PrefsDefine::MapHack, s.on);
         Setting().MapHack.SetValue(s.on);
     }},
    {"WwiseRunInBackground", "command", "keeps the sound on while the client is in the background",
     [](OnOff s) {
         StoreSwitch(PrefsDefine::WwiseRunInBackground, s.on);
         Setting().WwiseRunInBackground.SetValue(s.on);
     }},
    {"OpenWwiseLog", "command", "logs each sound event",
     [](OnOff s) {
         StoreSwitch(PrefsDefine::WwiseLogIsOpen, s.on);
         Setting().OpenWwiseLog.SetValue(s.on);
     }},
    {"OpenGuide", "command", "turns the guide for new players on or off; takes effect at the next login",
     [](OnOff s) { StoreSwitch(PrefsDefine::GuideIsOpen, s.on); }},
    {"DebugInput", "command", "logs what each finger touches",
     [](OnOff s) { StoreSwitch(PrefsDefine::DebugInputDispatcher, s.on); }},
    {"Development", "bOn", "turns developer mode on or off; takes effect at the next start",
     [](bool on) { PrefsDataManager::WriteData(PrefsDefine::Development, on); }},
    {"NetTest", "on", "measures the network and reports it",
     [](bool on) { SettingMgr::Instance().ServerSetting().NetDataCollect = on; }},
    {"SetPlugin", "bOn", "simulates a plugged-in headset",
     [](bool on) { Device::Instance().HeadsetPlugState.SetValue(on); }},
    {"PauseApp", "pause", "pauses or resumes the client",
     [](bool pause) { GameApp::Instance().Pause.SetValue(pause); }},
    {"OpenRes", "command", "shows the loaded assets", [](OnOff s) { ResGUIMgr::Open(s.on); }},
    {"OpenPM", "command", "opens the practice menu, if the battle server accepts cheats",
     [](OnOff s) {
         // Only opening is checked. Closing works on every server, so a menu that is still open
         // can be closed anywhere.
         if (s.on && !BattleDataManager::Instance().GrantsFavours)
             throw std::invalid_argument("this battle server accepts no cheats");
         Show("BattleTrainingPanel", s.on);
     }},
    {"OpenMemoryPanel", "command", "shows the memory usage", [](OnOff s) { Show("GameMemoryPanel", s.on); }},
};
}   // namespace

// Tables() lists these commands first, before those of Battle(), Lobby() and Device().
PMClientCommands::Table PMClientCommands::Switches() { return commands; }
