/*
 * Registers the classes of the profile pages in one call: the panels with PanelClasses, and three
 * data classes with UniverseClasses.
 */
#include "core/app/universe_classes.h"
#include "core/panels/panel_classes.h"
#include "lobby/lobby_module.h"
#include "lobby/profile/info/attribute_panels.h"
#include "lobby/profile/info/battle_notes.h"
#include "lobby/profile/info/credit_panels.h"
#include "lobby/profile/info/personal_info_panel.h"
#include "lobby/profile/info/profile_panels.h"

using namespace GameUI;

void RegisterProfileInfo() {
    // Show takes a panel's name as a string, such as "LobbyPersonalInfoKDAStatePanel", spelled
    // exactly like the class listed here, so rename both together.
    PanelClasses::Add<LobbyPersonalInfoPanel, LobbyObserveUserInfoPanel, LobbyPersonalInfoCreditDesPanel,
                      LobbyPersonalInfoKDAStatePanel, LobbyPersonalInfoAttributePanel,
                      LobbyObserveUserInfoAttributePanel, LobbyPersonalInfoNotesPanel,
                      LobbyObserveUserInfoNotesPanel, LobbyCreditPanel, LobbyCreditPanel_Other,
                      LobbyObserveOtherNamePlatePanel, LobbySettingUserInfoCopy, LobbyChangeSexPanel,
                      LobbyUserUpgradePanel>();
    UniverseClasses::Add<CreditDataManager, CreditStateDataMgr, CreditStateBuness>();
}
