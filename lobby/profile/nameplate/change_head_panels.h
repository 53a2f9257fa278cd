/*
 * Declares the panels that change a player's portrait and its frame. ChangeHeadPanel holds what
 * they share: the list, the selected id, the filter and the button with its action. Its
 * constructor takes the kind of item, and the subclasses supply the tabs and say through TypeOf,
 * Describe and Wear how an item is sorted, described and put on. The items themselves come from
 * the shared CustomManager.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "lobby/profile/nameplate/custom_manager.h"

// Changes the player's portrait or its frame, without the other pages: tabs by how they are obtained, and
// beside the list the selected one's description and a button.
class ChangeHeadPanel : public GameUI::UIPanelBusinessBase {
protected:
    // The class is outside the GameUI namespace, so this alias lets it and its subclasses write
    // Ctl without a prefix.
    template <class T> using Ctl = GameUI::Ctl<T>;
    explicit ChangeHeadPanel(CustomType type) : type_(type) {}

    struct Row final : GameUI::UIListItemBusiness {
        // Keeps a reference to the panel, so a row must not outlive it.
        explicit Row(ChangeHeadPanel& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        Ctl<GameUI::UIImage> HeadImage{this, "HeadImage"}, Background{this, "Background"},
            SignImage{this, "SignImage"}, LockImage{this, "LockImage"};
        ChangeHeadPanel& panel;
    };
    Ctl<GameUI::UIImage> SelectHeroImage{this, "SelectHeroImage"};
    Ctl<GameUI::UIText> DesPanelText{this, "DesPanelText"}, HintText{this, "HintText"},
        ChangeHeroBtnTxt{this, "ChangeHeroBtnTxt"};
    Ctl<GameUI::UIButton> ChangeHeroBtn{this, "ChangeHeroBtn", GameUI::click<&ChangeHeadPanel::OnAction>},
        CloseButton{this, "CloseButton", GameUI::click<&ChangeHeadPanel::CloseUI>};
    Ctl<GameUI::UIList> Content{this, "Content", GameUI::rows<Row>};

    void Open();
    void Fill(int type);   // a type from the table, or All
    // Negative, to be told apart from the types in the table.
    static constexpr int All = -1;
    void ShowChosen();
    // Looks the kind up on each call and returns a reference to it, so the panel keeps no copy
    // that could go stale.
    CustomBase& Kind() const { return CustomManager::Instance().Kind(type_); }

    // These are pure virtual and must not be called from the base constructor, when the subclass
    // doesn't exist yet.
    virtual int TypeOf(int id) const = 0;
    virtual void Describe(int id) = 0;
    virtual void Wear(int id) = 0;

    // With All as the first filter, a Fill(filter_) before a tab has set another one asks for all
    // types.
    int chosen_ = 0, filter_ = All;

private:
    void OnAction();
    // What the button does with the selected one.
    enum class Action { None, Wear, Unlock, Get };
    Action ActionFor(int id) const;

    // Fixed by the constructor, so a panel deals with one kind for its whole life.
    const CustomType type_;
    std::vector<int> ids_;   // ids in the list
};

class LobbyChangHeadPanel final : public ChangeHeadPanel {
    // The keys name the radio buttons of this panel and differ from those of the frames; a click
    // on one goes to OnTab.
    Ctl<GameUI::UIRadioGroup> TypeToggle{this, "TypeToggle",
                                         GameUI::keys("Normal", "Activity", "Vip", "Unopened"),
                                         GameUI::click<&LobbyChangHeadPanel::OnTab>};

public:
    LobbyChangHeadPanel() : ChangeHeadPanel(CustomType::Head) {}

private:
    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void OnTab(GameUI::UIRadio& tab);
    // Passes the current filter again, so a refresh stays with the type chosen before.
    void OnRefresh() { Fill(filter_); }
    int TypeOf(int id) const override;
    void Describe(int id) override;
    void Wear(int id) override;
};

// The counterpart for frames, with its own tabs and two more texts, and an OnChanged that the
// portrait panel doesn't have.
class LobbyChangHeadBoxPanel final : public ChangeHeadPanel {
    Ctl<GameUI::UIRadioGroup> TypeToggle{this, "TypeToggle",
                                         GameUI::keys("All", "Def", "Shop", "VIP", "Activy"),
                                         GameUI::click<&LobbyChangHeadBoxPanel::OnTab>};
    Ctl<GameUI::UIText> TimeText{this, "TimeText"}, OkHintText{this, "OkHintText"};

public:
    LobbyChangHeadBoxPanel() : ChangeHeadPanel(CustomType::HeadBox) {}

private:
    void OnInit(GameUI::UIPanel&) override;
    void OnShow() override;
    void OnTab(GameUI::UIRadio& tab);
    void OnRefresh() { Fill(filter_); }
    void OnChanged();
    int TypeOf(int id) const override;
    void Describe(int id) override;
    void Wear(int id) override;
};
