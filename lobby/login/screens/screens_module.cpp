/*
 * Makes the login screens known to the program in one call, which registers their panel classes,
 * three data managers and the character test for RegexTools.
 */
#include "base/regex_tools.h"
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "core/ui/forms/text_white_list.h"
#include "lobby/lobby_module.h"
#include "lobby/login/screens/lobby_create_role_panel.h"
#include "lobby/login/screens/lobby_home_panel.h"
#include "lobby/login/screens/lobby_login_help_panel.h"
#include "lobby/login/screens/login_effect_panel.h"
#include "lobby/login/screens/login_select_server_panel.h"
#include "lobby/login/screens/win_moni_sdk_panel.h"
#include "lobby/login/screens/window_line_up_panel.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/user_name.h"

using namespace GameUI;

void RegisterLoginScreens() {
    PanelClasses::Add<LobbyHomePanel, LoginEffectPanel, LoginSelectServerPanel, LobbyCreateRolePanel,
                      WinMoniSDKPanel, LobbyLoginHelpPanel, WindowLineUpPanel>();
    UniverseClasses::Add<UserHeadDataMgr, UserNameDataMgr, LobbyHelpDataMgr>();
    // The lambda captures nothing and fetches the white list for each character, so the list is
    // not needed yet when this registration runs.
    RegexTools::SetWhiteList([](char32_t c) { return TextWhiteList::Instance().IsCharInWhiteList(c); });
}
