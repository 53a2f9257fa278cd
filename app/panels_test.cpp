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
#include "lobby/home/red_point_setting_config.h"
#include "platform/update/check_update_panel.h"
#include "platform/update/unzip_package_panel.h"
#include <gtest/gtest.h>

namespace {
struct AllPanels : testing::Test, GameUI::PanelStage {
    AllPanels() : PanelStage({1280, 720}, "en", RegisterModules) {
        SettingMgr::Instance();                            // rates the device
        RedPointDefaultConfigDataMgr::Instance().Load();   // as in the lobby
        Frames(100);                                       // until the start is over
    }
};

// The panels before the login continue with the next scene by themselves.
bool GoesOn(const GameUI::UIPanelBusinessBase& logic) {
    return dynamic_cast<const CheckUpdatePanel*>(&logic) || dynamic_cast<const UnZipPackagePanel*>(&logic);
}

// A list's model row must have the controls that the logic of its rows needs. Rows only exist with data.
void CheckRows(const GameUI::ControlOwner& logic, const GameUI::UIPanel& panel) {
    for (const GameUI::CtlBase* const control : logic.Declared()) {
        const Ref<Object> row = control->NewRow();
        const auto* const asks = dynamic_cast<const GameUI::ControlOwner*>(row.get());
        const GameUI::UIComponent* const list = panel.DicComponent()[control->Name()];
        const auto models =
            list ? list->Owner().GetAllBelow<GameUI::UIListItem>() : std::vector<GameUI::UIListItem*>();
        if (!asks || models.empty()) continue;
        for (const GameUI::CtlBase* const part : asks->Declared())
            EXPECT_TRUE(part->Optional() || models[0]->DicComponent()[part->Name()])
                << panel.Name() << ": the rows of " << control->Name() << " have no " << part->Name();
    }
}

// A screen that is opened on its own has no player, room or battle, and logs that.
const std::set<std::string_view> lacksItsPlace{
    "A letter is opened that is none",
    "GameException(3018):3018:->There is no table of the daily tasks' boxes",
    "No envelope is chosen",
    "Nobody is there whose profile could be shown; the screen closes",
    "Nobody says how the tournament's battle ended",
    "Nobody says what is to be bought",
    "Nobody says whose name plate is to be shown",
    "Nobody says whose photos are to be shown",
    "The battle has no room that would say which advice fits",
    "The battle's shop has no page of this type",
    "The camera can't go back: the player's hero isn't here",
    "The lobby didn't say how the player did, and no score is shown",
    "The lobby hasn't told the daily tasks; it is asked again",
    "The platform is asked who the player is",
    "The player has no name plate yet",
    "The player isn't among those of the battle; the blue side counts as his",
    "The player isn't in his room any more",
    "The player isn't known, and neither are his runes",
    "The player isn't known, and neither is his side",
    "The player isn't known, and neither is whom he hears",
    "The result has no picture behind it: skin 0 has none",
    "The room has gone, and its players aren't shown",
    "The room has gone, and its seats show nobody",
    "The room has gone, and nobody can be ready",
    "The screen of a hero opens without one",
    "The screen of rules opens without any",
    "The table of VIP levels lacks 0",
    "The table of heads lacks 0",
    "The table of pets lacks 0",
    "There is no head 0",
    "There is no head to report",
    "There is no new voice to show",
    "There is no opponent to show",
    "There is no room to catch mates for",
    "There is no room to talk in",
    "There is no room, and nobody else in it"};

// Every screen opens, finds its controls, closes and opens again, without errors in the log.
TEST_F(AllPanels, Open) {
    int opened = 0;
    for (const std::string& name : PanelClasses::Built()) {
        const Ref<GameUI::UIPanelBusinessBase> logic = PanelClasses::Create(name);
        if (GoesOn(*logic)) continue;
        if (panels.HasPanel(name)) panels.Destroy(name);   // another panel contains it
        const LogCapture log;
        for (int i = 0; i < 2; ++i) {
            panels.Show(name);
            Frames(2);
            const UIUniverse* const universe = panels.FindUI(name);
            ASSERT_TRUE(universe && universe->View()) << name;
            for (const auto* const text : universe->View()->Owner().GetAllBelow<GameUI::UIText>())
                EXPECT_TRUE(text->Key().empty() || !LocalText("UI." + text->Key()).empty())
                    << name << " " << text->Key();
            if (i == 0) CheckRows(*logic, *universe->View());
            panels.HideUI(name);
            Frames();
        }
        panels.Destroy(name);
        std::vector<std::string> faults = log.Lines();
        std::erase_if(faults, [](std::string_view line) {
            return lacksItsPlace.contains(line.substr(0, line.find('\r')));   // without the stack trace
        });
        EXPECT_EQ(faults, std::vector<std::string>()) << name;
        ++opened;
    }
    EXPECT_GT(opened, 0);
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
        EXPECT_FALSE(GameUI::HitByFinger(Middle(place))) << place;
        panels.Destroy(panel);
    }
}

TEST_F(AllPanels, DontCoverTheMatchConfirmation) {
    const std::string sure = "LobbyMatchSurePanel";
    // Shown while the client waits or loads, or a developer works; a call to a cup makes room by itself.
    const std::set<std::string_view> elsewhere{"GlobalLoadingPanel", "LoadingPanel",
                                               "RunScenePanel",      "UnLoadingTipPanel",
                                               "WindowLineUpPanel",  "WindowCpInvitePanel"};
    for (const std::string& name : PanelClasses::Built()) {
        if (name.starts_with("Battle") || name.starts_with("Novice") || elsewhere.contains(name) ||
            panels.HasPanel(name) || GoesOn(*PanelClasses::Create(name)))
            continue;
        panels.Show(name);
        panels.Show(sure);
        Frames(2);
        const Ref<GameUI::UIHotArea> hit = GameUI::HitByFinger(Middle("AcceptButton"));
        EXPECT_EQ(hit ? hit->Owner().Name() : "", "AcceptButton") << name;
        panels.Destroy(sure);
        panels.Destroy(name);
    }
}

// Classes that no universe lists are never loaded or started.
TEST_F(AllPanels, EveryRegisteredClassIsListedInAUniverse) {
    std::set<std::string> classes = UniverseClasses::Names(), listed;
    UniverseClasses::ForgetAll();
    AppUniverse::FindMissing(listed);
    SceneUniverseCreator::FindMissing(listed);
    for (const std::string& name : listed) classes.erase(name);
    EXPECT_EQ(classes, std::set<std::string>());
}

TEST_F(AllPanels, EveryControllerListedForActorsExists) {
    EXPECT_EQ(ActorCreators::Missing(), std::set<std::string>());
}
}   // namespace
