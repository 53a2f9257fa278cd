/*
 * Puts tabs into a panel and checks which page is visible, and with which pet, after taps and
 * after hiding the tabs. Two radios name the same panel class but pass different numbers, and a
 * third names none. The logic of a page writes its number to a static, which the test reads next
 * to the panel's name.
 */
#include "core/panels/panel.h"
#include "core/panels/panel_stage.h"
#include "core/ui/lists/ui_tab.h"
#include <gtest/gtest.h>

namespace {
using namespace GameUI;

constexpr PanelValue<int> petId{"Pet"};
struct LobbyTrainingArenaGroupPanel : UIPanelBusinessBase {};

struct LobbySelectHeroPanel : UIPanelBusinessBase {
    void OnShow() override { shown = GetIntentValue(petId); }
    static inline int shown = 0;
};

TEST(UITab, HasAPanelForEachTab) {
    PanelStage stage;
    PanelClasses::Add<LobbyTrainingArenaGroupPanel, LobbySelectHeroPanel>();
    UIPanel& bag = *stage.Open("LobbyTrainingArenaGroupPanel").Proxy();
    const Ref<UIComponent> tabs = UIComponent::GetUIComponentFromSceneObject(LoadTemplate(R"(
UITab Tabs anchor=fill content=Page
    UIRadio A anchor=topleft group=Tabs key=a value=LobbySelectHeroPanel
    UIRadio B anchor=top group=Tabs key=b value=LobbySelectHeroPanel
    UIRadio C anchor=topright group=Tabs key=c
    UIComponent Page anchor=fill margin=0,0,0,100)",
                                                                                          "test", nullptr));
    dynamic_cast<UITab&>(*tabs).AddParameter("a", {petId = 3});
    dynamic_cast<UITab&>(*tabs).AddParameter("b", {petId = 5});
    // Radio A registered first and kept the plain name; B found it taken, so its value was
    // rewritten.
    EXPECT_EQ(stage.Find<UIRadio>("B").Value, "$LobbySelectHeroPanel_Tab_b");
    bag.AddChild(tabs.get(), "");
    stage.Frames(10);
    const auto page = [&] {   // name of the visible page; there is never more than one
        std::string names;
        for (const UIPanel* const panel : stage.Object("Page").GetAllBelow<UIPanel>())
            if (panel->Visiable())
                names += panel->Context()->Name() + Format(" {0}", LobbySelectHeroPanel::shown);
        return names;
    };
    EXPECT_EQ(page(), "LobbySelectHeroPanel 3");
    stage.Tap("B");
    stage.Frames(10);
    EXPECT_EQ(page(), "$LobbySelectHeroPanel_Tab_b 5");
    // C has no value, so OnSelected returns before it replaces currPanel_, and B's page stays.
    stage.Tap("C");   // opens nothing
    EXPECT_EQ(page(), "$LobbySelectHeroPanel_Tab_b 5");
    stage.Tap("A");
    stage.Frames(10);
    // The number is back to 3, so OnShow ran again: the static holds what the latest page wrote.
    EXPECT_EQ(page(), "LobbySelectHeroPanel 3");
    tabs->SetActive(false);
    EXPECT_EQ(page(), "");
    tabs->SetActive(true);
    EXPECT_EQ(page(), "LobbySelectHeroPanel 3");
}
}   // namespace
