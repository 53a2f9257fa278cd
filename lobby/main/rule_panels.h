#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/text/ui_hyper_text.h"

// What the buttons for rules and help open.

// Shows a rule. "ruleType" is its ERuleType.
class LobbyRuleDesPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIText> StoryTitle{this, "StoryTitle"};
    GameUI::Ctl<GameUI::UIText> DesText{this, "DesText"};
    GameUI::Ctl<GameUI::UIButton> close{this, "CloseCreditButton",
                                        GameUI::click<&LobbyRuleDesPanel::CloseUI>};

    void OnShow() override;
};
// Shows one of the long rules. "RuleIndex" is its ERuleType.
class LobbyCommonRuleDesPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIText> StoryTitle{this, "StoryTitle"};
    GameUI::Ctl<GameUI::UIText> Connect{this, "Connect"};
    GameUI::Ctl<GameUI::UIButton> back{this, "CloseCreditButton",
                                       GameUI::click<&LobbyCommonRuleDesPanel::CloseUI>};
    GameUI::Ctl<GameUI::UIButton> close{this, "BtnClose", GameUI::click<&LobbyCommonRuleDesPanel::CloseUI>};

    void OnShow() override;
};

// Texts on tabs, passed to LobbyRuleTabPanel as "RuleTab".
struct RuleTabData : Object {
    int Index = 0;   // the tab that is shown first
    std::string Title;
    std::vector<std::string> Type, Text;   // the title and the content of each tab
};
class LobbyRuleTabPanel final : public GameUI::UIPanelBusinessBase {
    struct TabListItemBusiness final : GameUI::UIListItemBusiness {
        explicit TabListItemBusiness(LobbyRuleTabPanel& panel) : panel_(panel) {}
        void OnRefresh() override;
        void OnBtnClick() { panel_.ShowContentText(Index()); }

    private:
        GameUI::Ctl<GameUI::UIText> BtnText{this, "BtnText"};
        GameUI::Ctl<GameUI::UIImage> Selected{this, "Selected"};
        GameUI::Ctl<GameUI::UIButton> Button{this, "Button", GameUI::click<&TabListItemBusiness::OnBtnClick>};
        LobbyRuleTabPanel& panel_;
    };

    GameUI::Ctl<GameUI::UIText> TitleText{this, "TitleText"};
    GameUI::Ctl<GameUI::UIHyperText> ContentText{this, "ContentText"};
    GameUI::Ctl<GameUI::UIList> TabList{this, "TabList", GameUI::rows<TabListItemBusiness>};
    GameUI::Ctl<GameUI::UIButton> back{this, "BackgroundButton", GameUI::click<&LobbyRuleTabPanel::CloseUI>};
    GameUI::Ctl<GameUI::UIButton> close{this, "CloseButton", GameUI::click<&LobbyRuleTabPanel::CloseUI>};

    void OnShow() override;
    void ShowContentText(int index);

    Ref<RuleTabData> ruleTabData_;
    int selectIndex_ = 0;
};
