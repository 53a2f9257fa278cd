/*
 * Decides which tabs of the legion screen a player sees, and fits the top bar, the rule button and
 * the red marks to that. OnShow and the two events lead to RebuildView, which first shows or hides
 * tabs through initShowToggle and then picks one through SelectTab; OnTab reacts to the selection.
 * LobbyLookLegionListPanel overrides those first two steps and shares the rest.
 */
#include "lobby/legion/screens/lobby_legion_panel.h"
#include "lobby/legion/events.h"
#include "lobby/legion/legion_ui_data_mgr.h"

namespace GameUI {
using Style = UINavigationStyle;

void LobbyLegionPanel::OnInit(UIPanel& panel) { navigation_ = UINavigation::AddTo(panel, "Title.Legion"); }

void LobbyLegionPanel::OnShow() {
    Listen<&This::OnRebuild>(LobbyEvent::LEGION_REBUILD_LEGION_PANEL_VIEW);
    Listen<&This::OnInfo>(LobbyEvent::LEGION_INFOPANEL_REFRESH_INFO);
    RebuildView({});
    Legion().LegionRedImageTag.AddListener(whileShown.bind<&This::OnRedImage>(this));
}

// ---- The visible tabs

void LobbyLegionPanel::ShowTab(std::string_view name, bool shown) {
    if (UIRadio* const tab = (*tabs)[name]) tab->SetActive(shown);
}

// While a legion is being founded, LegionPrepareList is the one tab left: the first loop hides the
// other outside names, and the second hides the inside list until IsFormed.
void LobbyLegionPanel::initShowToggle() {
    const bool inLegion = Legion().IsInLegion, formed = Legion().IsFormed();
    for (const std::string_view name : togglesName_NotIn)
        ShowTab(name, !inLegion || (!formed && name == "LegionPrepareList"));
    for (const std::string_view name : togglesName_In) ShowTab(name, formed);
}

void LobbyLegionPanel::RebuildView(std::optional<int> index) {
    initShowToggle();
    const UIRadio* const tab = tabs->SelectedRadio();
    const bool founding = Legion().IsInLegion && !Legion().IsFormed(),
               unknown = Legion().IsInLegion && Legion().myLegionInfoData.LegionId.empty();
    // Without an index the current tab is kept if it is still visible, so initShowToggle has to
    // run first. Once LegionShop is hidden because the player left the legion, LegionList is
    // selected instead.
    if (!index && tab && tab->Active() && !founding && !unknown) return;
    if (founding)
        SelectTab({"LegionPrepareList"}, 0, "togglesName_NotIn");
    else if (Legion().IsInLegion)
        SelectTab(togglesName_In, index.value_or(0), "togglesName_In");
    else
        SelectTab(togglesName_NotIn, index.value_or(0), "togglesName_NotIn");
}

bool LobbyLegionPanel::SelectTab(const TabNames& names, int index, const char* list) {
    // With six names, indexes 0 to 5 are valid; 6 is logged and leaves the selection alone.
    if (index < 0 || index >= int(names.size())) {
        GameLogging::Info("The legion screen has no tab {1} in {0}", list, index);
        return false;
    }
    const UIRadio* const tab = tabs->SelectedRadio();
    if (!tab || tab->Key != names[index]) tabs->SelectRadio(names[index]);
    return true;
}

void LobbyLegionPanel::OnTab(UIRadio& tab) {
    const bool showsLegionGold = tab.Key == "LegionShop" || tab.Key == "LegionWelfare";
    if (navigation_) navigation_->SetStyle(Style::NormalStyle | (showsLegionGold ? Style::LegionGold : 0));
    ruleButton->SetActive(tab.Key != "LegionRequireList" && tab.Key != "LegionLog");
}

void LobbyLegionPanel::OnRedImage(int tag) {
    // The screen that shows other legions only has their lists.
    const UIRadio* const rewards = (*tabs)["LegionWelfare"];
    // LobbyLookLegionListPanel hides LegionWelfare, so there all three marks stay off even if the
    // player's own legion is formed.
    const bool isOwnLegion = Legion().IsFormed() && rewards && rewards->Active();
    welfareRedImage->SetActive(isOwnLegion && tag & LegionRedImageType::SignIn);
    legionRequireListRedImage->SetActive(isOwnLegion && tag & LegionRedImageType::ApplyNew);
    legionInfoRedImage->SetActive(isOwnLegion && tag & LegionRedImageType::LevelUp);
}

void LobbyLegionPanel::OnRule() {
    static constexpr std::pair<std::string_view, ELegionRuleType> rules[] = {
        {"LegionList", ELegionRuleType::CREATE},        {"LegionCreate", ELegionRuleType::CREATE},
        {"LegionPrepareList", ELegionRuleType::CREATE}, {"LegionMember", ELegionRuleType::JOB},
        {"LegionShop", ELegionRuleType::SHOP},          {"LegionWelfare", ELegionRuleType::MONEY}};
    // Tabs outside the table, such as LegionInfo, get the LEVEL rules, as does a screen with no
    // tab selected.
    const UIRadio* const tab = tabs->SelectedRadio();
    const auto* const rule = std::ranges::find(rules, tab ? std::string_view(tab->Key) : "",
                                               &std::pair<std::string_view, ELegionRuleType>::first);
    LegionRuleDataMgr::ShowRules(rule == std::end(rules) ? ELegionRuleType::LEVEL : rule->second);
}

// ---- Other legions, for members of one

void LobbyLookLegionListPanel::initShowToggle() {
    for (const std::string_view name : togglesName_NotIn) ShowTab(name, true);
    for (const std::string_view name : togglesName_In) ShowTab(name, false);
}

void LobbyLookLegionListPanel::RebuildView(std::optional<int> index) {
    initShowToggle();
    // A refresh without an index goes back to the tab the panel was opened with.
    SelectTab(togglesName_NotIn, index ? *index : GetIntentValue(legionTabIndex), "togglesName_NotIn");
}
}   // namespace GameUI
