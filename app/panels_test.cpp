/*
 * Opens the registered screens on a stage, without a server or a battle, and checks their
 * controls, texts, log and touch areas. The tests share the fixture AllPanels, which registers all
 * modules and loads the tables that the screens read. Those that go through PanelClasses::Built()
 * show a panel by its name, let some frames pass, inspect it and destroy it, so that it can't
 * affect the next one. The last two tests open nothing; they compare sets of class names, and a
 * failure prints the names that are left over.
 */
#include "app/modules.h"
#include "base/log.h"
#include "battle/actors/creators.h"
#include "core/app/app_universe.h"
#include "core/app/scene_universe.h"
#include "core/app/universe_classes.h"
#include "core/app/user_info_manager.h"
#include "core/panels/panel_stage.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/touch/finger_hit.h"
#include "lobby/common/red_point_setting_config.h"
#include "lobby/runes/rune_tables.h"
#include "platform/update/check_update_panel.h"
#include "platform/update/unzip_package_panel.h"
#include <gtest/gtest.h>

using namespace GameUI;

namespace {
struct AllPanels : testing::Test, PanelStage {
    AllPanels() : PanelStage({1280, 720}, "en", RegisterModules) {
        SettingMgr::Instance();                            // rates the device
        RedPointDefaultConfigDataMgr::Instance().Load();   // these two as in the lobby
        RuneItemDataMgr::Instance().Load();
        Frames(100);   // until the start is over
    }
};

// The panels before the login continue with the next scene by themselves.
bool GoesOn(const UIPanelBusinessBase& logic) {
    // A dynamic_cast of a pointer gives null for any other type, so each cast serves as a type
    // test.
    return dynamic_cast<const CheckUpdatePanel*>(&logic) || dynamic_cast<const UnZipPackagePanel*>(&logic);
}

// A list's model row must have the controls that the logic of its rows needs. Rows only exist with data.
void CheckRows(const ControlOwner& logic, const UIPanel& panel) {
    for (const CtlBase* const control : logic.Declared()) {
        const Ref<Object> row = control->NewRow();
        // Null if the control makes no rows, or if its rows declare no controls of their own; such
        // a control is skipped below.
        const auto* const rowLogic = dynamic_cast<const ControlOwner*>(row.get());
        const UIComponent* const list = panel.DicComponent()[control->Name()];
        // The view's list is looked up by the declared name. If the view has none, there are no
        // models either, and the control is skipped.
        const auto models = list ? list->Owner().GetAllBelow<UIListItem>() : std::vector<UIListItem*>();
        if (!rowLogic || models.empty()) continue;
        // Compares with the first model only. If the row logic declares "Icon" and "Count", and
        // the model has just "Icon", the missing "Count" is reported unless it is optional.
        for (const CtlBase* const part : rowLogic->Declared())
            EXPECT_TRUE(part->Optional() || models[0]->DicComponent()[part->Name()])
                << panel.Name() << ": the rows of " << control->Name() << " have no " << part->Name();
    }
}

// A screen that is opened on its own has no player, room or battle, and logs that.
const std::set<std::string_view> lacksItsPlace{
    "Can't show a letter: none given",
    "GameException(3018):3018:->The daily task box table isn't loaded",
    "Can't show an envelope: none selected",
    "There is no player whose profile could be shown; closing the screen",
    "The tournament battle has no result",
    "The purchase dialog was opened without goods",
    "Can't show a nameplate: no player id",
    "Can't show photos: no player id",
    "Can't choose loading tips: the battle has no room",
    "The battle shop has no page of this type",
    "Can't reset the camera: the player's hero doesn't exist",
    "The lobby didn't send the player's score; not shown",
    "The lobby sent no daily tasks; requesting them again",
    "Asking the platform to log the player in",
    "The player has no nameplate yet",
    "The player isn't in the battle records; showing blue as their side",
    "The player is no longer in the room",
    "Can't show the rune pages: the local player is unknown",
    "The local player is unknown; assuming side A",
    "Can't load the player's phrases: the local player is unknown",
    "No background for the result screen: skin 0 has no picture",
    "Can't show a player: the room no longer exists",
    "Can't show a seat: the room no longer exists",
    "Can't update the ready state: the room no longer exists",
    "The hero screen was opened without a hero",
    "The rule screen was opened without rules",
    "VIP level 0 is missing from the VIP table",
    "Pet 0 is missing from the pet table",
    "Portrait 0 is missing",
    "Can't report a portrait: none given",
    "Can't show a new announcer: there is none",
    "Can't show the next match: there is no opponent",
    "Can't catch mates: there is no room",
    "Can't show the room chat: there is no room",
    "Can't find the other player: there is no room"};

// Every screen opens, finds its controls, closes and opens again, without errors in the log.
TEST_F(AllPanels, Open) {
    int openedCount = 0;
    for (const std::string& name : PanelClasses::Built()) {
        // Created apart from the panel on the stage, to ask for its type in GoesOn and for its
        // declared controls in CheckRows.
        const Ref<UIPanelBusinessBase> logic = PanelClasses::Create(name);
        if (GoesOn(*logic)) continue;
        if (panels.HasPanel(name)) panels.Destroy(name);   // another panel contains it
        // A new capture for each panel, so that the lines read at the end can be blamed on this
        // name.
        const LogCapture log;
        // The second round shows the panel after it was only hidden, not destroyed. This finds
        // logic that works on the first opening but not on a later one.
        for (int i = 0; i < 2; ++i) {
            panels.Show(name);
            Frames(2);
            const UIUniverse* const universe = panels.FindUI(name);
            ASSERT_TRUE(universe && universe->View()) << name;
            // A text with a key must have a translation: the key "Start" is looked up as
            // "UI.Start", and an empty result is an error. Texts without a key are filled by code
            // and pass.
            for (const auto* const text : universe->View()->Owner().GetAllBelow<UIText>())
                EXPECT_TRUE(text->Key().empty() || !LocalText("UI." + text->Key()).empty())
                    << name << " " << text->Key();
            if (i == 0) CheckRows(*logic, *universe->View());
            panels.HideUI(name);
            Frames();
        }
        // Destroyed before the log is read, so that errors during the destruction count too.
        panels.Destroy(name);
        std::vector<std::string> errors = log.Lines();
        std::erase_if(errors, [](std::string_view line) {
            // Cuts the line at the first carriage return; without one, find gives npos and the
            // whole line is kept. The rest must equal an entry exactly: "Portrait 0 is missing" is
            // excused, "Portrait 7 is missing" is not.
            return lacksItsPlace.contains(line.substr(0, line.find('\r')));   // without the stack trace
        });
        EXPECT_EQ(errors, std::vector<std::string>()) << name;
        ++openedCount;
    }
    // Without this, an empty registry would let the test pass although the loop had checked
    // nothing.
    EXPECT_GT(openedCount, 0);
}

// Controls that have nothing to show leave touches to the battle.
TEST_F(AllPanels, DontBlockTheBattleWhileEmpty) {
    UserInfoManager::Instance().UserState.SetValue(UIEnum::UserState::Battle);
    for (const auto& [panel, place] : {std::pair{"BattleVictoryRequirementPanel", "uiList"},
                                       {"BattleWatchMainPanel", "BuleGetEquipUIList"},
                                       {"BattleWatchMainPanel", "RedGetEquipUIList"},
                                       {"HeroBuffPanel", "playerBuffView"},
                                       {"HeroBuffPanel", "otherBuffView"},
                                       {"LoadingPanel", "strike"}}) {
        panels.Show(panel);
        Frames(2);
        // Not every place in the table has to be a list. Where Get finds none, the control is
        // tested in the state in which its panel shows it.
        if (auto* const list = Object(place).Get<UIList>()) {
            list->SetActive(true);   // also that of an enemy, though there is none
            Frames();
        }
        // The finger must hit nothing at all in the middle of the control; any hot area there
        // would keep the touch from the battle.
        EXPECT_FALSE(HitByFinger(Middle(place))) << place;
        panels.Destroy(panel);
    }
}

// Opens each lobby screen first and the confirmation after it, then asks what a finger would hit
// in the middle of the accept button. A screen that stays in front takes the touch, and its name
// is printed.
TEST_F(AllPanels, DontCoverTheMatchConfirmation) {
    const std::string confirmation = "LobbyMatchSurePanel";
    // Shown while the client waits or loads, or a developer works; a call to a cup makes room by itself.
    const std::set<std::string_view> elsewhere{"GlobalLoadingPanel", "LoadingPanel",
                                               "RunScenePanel",      "UnLoadingTipPanel",
                                               "WindowLineUpPanel",  "WindowCpInvitePanel"};
    for (const std::string& name : PanelClasses::Built()) {
        // The checks by name come first, so a panel's logic is only created when nothing else has
        // excluded it. A panel that is already open is skipped too, because the loop would destroy
        // it at the end.
        if (name.starts_with("Battle") || name.starts_with("Novice") || elsewhere.contains(name) ||
            panels.HasPanel(name) || GoesOn(*PanelClasses::Create(name)))
            continue;
        panels.Show(name);
        panels.Show(confirmation);
        Frames(2);
        const Ref<UIHotArea> hit = HitByFinger(Middle("AcceptButton"));
        // Without any hit the name is empty, which fails just like a wrong one; so the button must
        // be reachable, not merely uncovered.
        EXPECT_EQ(hit ? hit->Owner().Name() : "", "AcceptButton") << name;
        panels.Destroy(confirmation);
        panels.Destroy(name);
    }
}

// Classes that no universe lists are never loaded or started.
TEST_F(AllPanels, EveryRegisteredClassIsListedInAUniverse) {
    // The names are taken before ForgetAll empties the registry. With nothing registered,
    // FindMissing reports everything that a universe lists, so "listed" becomes the full list. If
    // A and B are registered and only B is listed, A remains in "classes" and fails the test.
    // Swapping the first two steps would leave "classes" empty and the test without effect.
    std::set<std::string> classes = UniverseClasses::Names(), listed;
    UniverseClasses::ForgetAll();
    AppUniverse::FindMissing(listed);
    SceneUniverseCreator::FindMissing(listed);
    for (const std::string& name : listed) classes.erase(name);
    EXPECT_EQ(classes, std::set<std::string>());
}

TEST_F(AllPanels, EveryControllerListedForActorsExists) {
    // Compared with an empty set instead of asking whether it is empty, so that a failure prints
    // the names of the missing controllers.
    EXPECT_EQ(ActorCreators::MissingControllers(), std::set<std::string>());
}
}   // namespace
