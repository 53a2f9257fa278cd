#pragma once
#include "core/panels/panel.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/text/ui_hyper_text.h"

// What the buttons for rules and help open.

// Texts on tabs.
struct RuleTabData : Object {
    int Index = 0;   // the tab that is shown first
    std::string Title;
    std::vector<std::string> Type, Text;   // the title and the content of each tab
};

inline constexpr PanelValue<Ref<RuleTabData>> ruleTabs{"RuleTab"};

namespace GameUI {
// Shows a rule.
class LobbyRuleDesPanel final : public UIPanelBusinessBase {
    Ctl<UIText> storyTitleText{this, "StoryTitle"};
    Ctl<UIText> descText{this, "DesText"};
    Ctl<UIButton> closeButton{this, "CloseCreditButton", click<&LobbyRuleDesPanel::CloseUI>};

    void OnShow() override;
};

// Shows one of the long rules.
class LobbyCommonRuleDesPanel final : public UIPanelBusinessBase {
    Ctl<UIText> storyTitleText{this, "StoryTitle"};
    Ctl<UIText> connectText{this, "Connect"};
    Ctl<UIButton> backButton{this, "CloseCreditButton", click<&LobbyCommonRuleDesPanel::CloseUI>};
    Ctl<UIButton> closeButton{this, "BtnClose", click<&LobbyCommonRuleDesPanel::CloseUI>};

    void OnShow() override;
};

// Shows a RuleTabData.
class LobbyRuleTabPanel final : public UIPanelBusinessBase {
    struct TabListItemBusiness final : PanelRow<LobbyRuleTabPanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnBtnClick() { panel.ShowContentText(Index()); }

    private:
        Ctl<UIText> buttonText{this, "BtnText"};
        Ctl<UIImage> selected{this, "Selected"};
        Ctl<UIButton> button{this, "Button", click<&TabListItemBusiness::OnBtnClick>};
    };

    Ctl<UIText> titleText{this, "TitleText"};
    Ctl<UIHyperText> contentText{this, "ContentText"};
    Ctl<UIList> tabList{this, "TabList", rows<TabListItemBusiness>};
    Ctl<UIButton> backButton{this, "BackgroundButton", click<&LobbyRuleTabPanel::CloseUI>};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&LobbyRuleTabPanel::CloseUI>};

    void OnShow() override;
    void ShowContentText(int index);

    Ref<RuleTabData> ruleTabData_;
    int selectIndex_ = 0;
};
}   // namespace GameUI
