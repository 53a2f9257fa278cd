/*
 * Declares the legion screen and its variant for looking at other legions, which differ in the two
 * name lists handed to the protected constructor and in two virtual methods. The lists decide what
 * initShowToggle shows, and their order gives the tab indexes that RebuildView and SelectTab use.
 */
#pragma once
#include "core/ui/lists/ui_tab.h"
#include "lobby/common/top_bar.h"
#include "lobby/legion/screens/legion_parts.h"

inline constexpr PanelValue<int> legionTabIndex{"ShowIndex"};

namespace GameUI {
// The legion's screen: its pages, or, for players without a legion, the ways into one.
class LobbyLegionPanel : public LegionPanel {
    using This = LobbyLegionPanel;

protected:
    using TabNames = std::vector<std::string_view>;

    // The lists hold string_views, so the names must outlive the panel, as the literals below do.
    LobbyLegionPanel(TabNames outside, TabNames inside)
        : togglesName_NotIn(std::move(outside)), togglesName_In(std::move(inside)) {}

    virtual void initShowToggle();
    virtual void RebuildView(std::optional<int> index);
    void ShowTab(std::string_view name, bool shown);
    bool SelectTab(const TabNames& names, int index, const char* list);   // false if there is no such tab
    const TabNames togglesName_NotIn, togglesName_In;
    // Both classes split these nine keys between their two name lists. A key in neither list would
    // be passed over when initShowToggle sets what is visible.
    Ctl<UITab> tabs{this, "TabGrounp",
                    keys("LegionInfo=LobbyLegionInfoPanel", "LegionMember=LobbyLegionMemberPanel",
                         "LegionShop=LobbyLegionShopPanel", "LegionWelfare=LobbyLegionWelfarePanel",
                         "LegionRequireList=LobbyLegionRequireListPanel", "LegionLog=LobbyLegionLogPanel",
                         "LegionList=LobbyLegionListPanel", "LegionPrepareList=LobbyLegionPrepareListPanel",
                         "LegionCreate=LobbyLegionCreatePanel"),
                    click<&This::OnTab>};

public:
    LobbyLegionPanel()
        : LobbyLegionPanel({"LegionList", "LegionPrepareList", "LegionCreate"},
                           {"LegionInfo", "LegionMember", "LegionShop", "LegionWelfare", "LegionRequireList",
                            "LegionLog"}) {}

private:
    Ctl<UIImage> welfareRedImage{this, "WelfareRedImage"}, legionInfoRedImage{this, "LegionInfoRedImage"},
        legionRequireListRedImage{this, "LegionRequireListRedImage"};
    Ctl<UIButton> ruleButton{this, "BtnRule", click<&This::OnRule>};

    void OnInit(UIPanel& panel) override;
    void OnShow() override;
    void OnTab(UIRadio& tab);
    // An index makes RebuildView select a tab anew, while OnInfo passes none and so can keep the
    // current one.
    void OnRebuild(int index) { RebuildView(index); }
    void OnInfo() { RebuildView({}); }
    void OnRedImage(int);
    void OnRule();
    Ref<UINavigation> navigation_;
};

// Shows other legions to players who are in one.
class LobbyLookLegionListPanel final : public LobbyLegionPanel {
    void initShowToggle() override;
    void RebuildView(std::optional<int> index) override;

public:
    // LegionCreate is in the inside list here, which this class hides, so founding a legion isn't
    // offered.
    LobbyLookLegionListPanel()
        : LobbyLegionPanel({"LegionList", "LegionPrepareList"},
                           {"LegionCreate", "LegionInfo", "LegionMember", "LegionShop", "LegionWelfare",
                            "LegionRequireList", "LegionLog"}) {}
};
}   // namespace GameUI
