/*
 * Fills the rule panels when they open, either from the rule table by type or from the tabs passed
 * in with the intent. In the tabbed panel, ShowContentText stores the selected index, from which
 * each row decides whether it is marked.
 */
#include "lobby/main/rule_panels.h"
#include "lobby/windows/rule_data.h"

using namespace GameUI;

// An unknown rule leaves the texts as they were.
static void ShowRule(ERuleType type, UIText& title, UIText& content) {
    const RuleData* const rule =
        type != ERuleType::Unknown ? RuleDataManager::Instance().GetRuleData(type) : nullptr;
    if (!rule) return;
    title.SetText(rule->Title());
    content.SetText(rule->Content());
}

void LobbyRuleDesPanel::OnShow() { ShowRule(GetIntentValue(ruleType), *storyTitleText, *descText); }

void LobbyCommonRuleDesPanel::OnShow() { ShowRule(GetIntentValue(ruleIndex), *storyTitleText, *connectText); }

void LobbyRuleTabPanel::OnShow() {
    ruleTabData_ = GetIntentValue(ruleTabs);
    // The rows and ShowContentText read ruleTabData_ without checking it, so the panel stops here
    // when it is null.
    if (!ruleTabData_) return GameLogging::Error("The rule screen was opened without rules");
    titleText->SetText(ruleTabData_->Title);
    ShowContentText(ruleTabData_->Index);
    tabList->Show(ruleTabData_->Type);
}

void LobbyRuleTabPanel::ShowContentText(int index) {
    const std::vector<std::string>& texts = ruleTabData_->Text;
    // With three texts, 0 to 2 pass; another index leaves the text and the selection as they were.
    if (index < 0 || index >= int(texts.size()))
        return GameLogging::Error("There is no rule at index {0}", index);
    contentText->SetText(texts[index]);
    UIRect rect = contentText->UiRect();
    rect.SetPositionUi({rect.PositionUi().x, 0});   // scrolls to the top
    selectIndex_ = index;
    // Moves the mark from the former tab to the new one.
    tabList->RefreshAll();
}

void LobbyRuleTabPanel::TabListItemBusiness::OnRefresh() {
    buttonText->SetText(*Entry(panel.ruleTabData_->Type));
    selected->SetActive(panel.selectIndex_ == Index());
}
