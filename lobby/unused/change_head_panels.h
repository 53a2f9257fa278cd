#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "lobby/profile/nameplate/custom_manager.h"

namespace GameUI {
// Changes the player's portrait or its frame, without the other pages: tabs by how they are obtained, and
// beside the list the selected one's description and a button.
class ChangeHeadPanel : public UIPanelBusinessBase {
protected:
    explicit ChangeHeadPanel(CustomType type) : type_(type) {}

    struct Row final : PanelRow<ChangeHeadPanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        Ctl<UIImage> headImage{this, "HeadImage"}, background{this, "Background"},
            signImage{this, "SignImage"}, lockImage{this, "LockImage"};
    };

    Ctl<UIImage> selectHeroImage{this, "SelectHeroImage"};
    Ctl<UIText> descPanelText{this, "DesPanelText"}, hintText{this, "HintText"},
        changeHeroButtonText{this, "ChangeHeroBtnTxt"};
    Ctl<UIButton> changeHeroButton{this, "ChangeHeroBtn", click<&ChangeHeadPanel::OnAction>},
        closeButton{this, "CloseButton", click<&ChangeHeadPanel::CloseUI>};
    Ctl<UIList> contentList{this, "Content", rows<Row>};

    void Open();
    void Fill(int type);   // a type from the table, or All
    static constexpr int All = -1;
    void ShowChosen();
    CustomBase& Kind() const { return CustomManager::Instance().Kind(type_); }

    virtual int TypeOf(int id) const = 0;
    virtual void Describe(int id) = 0;
    virtual void Wear(int id) = 0;

    int chosenId_ = 0, filter_ = All;

private:
    void OnAction();
    // What the button does with the selected one.
    enum class Action { None, Wear, Unlock, Get };
    Action ActionFor(int id) const;

    const CustomType type_;
    std::vector<int> ids_;   // ids in the list
};

// Not used yet: players change their portraits in LobbyCustomPanel.
class LobbyChangHeadPanel final : public ChangeHeadPanel {
    Ctl<UIRadioGroup> typeToggle{this, "TypeToggle", keys("Normal", "Activity", "Vip", "Unopened"),
                                 click<&LobbyChangHeadPanel::OnTab>};

public:
    LobbyChangHeadPanel() : ChangeHeadPanel(CustomType::Head) {}

private:
    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnTab(UIRadio& tab);
    void OnRefresh() { Fill(filter_); }
    int TypeOf(int id) const override;
    void Describe(int id) override;
    void Wear(int id) override;
};

// Not used yet: players change their frames in LobbyCustomPanel.
class LobbyChangHeadBoxPanel final : public ChangeHeadPanel {
    Ctl<UIRadioGroup> typeToggle{this, "TypeToggle", keys("All", "Def", "Shop", "VIP", "Activy"),
                                 click<&LobbyChangHeadBoxPanel::OnTab>};
    Ctl<UIText> timeText{this, "TimeText"}, okHintText{this, "OkHintText"};

public:
    LobbyChangHeadBoxPanel() : ChangeHeadPanel(CustomType::HeadBox) {}

private:
    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnTab(UIRadio& tab);
    void OnRefresh() { Fill(filter_); }
    void OnChanged();
    int TypeOf(int id) const override;
    void Describe(int id) override;
    void Wear(int id) override;
};
}   // namespace GameUI
