#pragma once
#include "core/ui/actions/ua_component.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/forms/ui_radio.h"
#include "lobby/runes/pages/rune_rows.h"

// Panels beside a rune page: its attributes, the rune in a hole, a skill, or runes that fit in.

// All attributes that the page improves, and the skills it uses.
class RunePageInfoPanel : public GameUI::UIPanelBusinessBase {
protected:
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = RunePageInfoPanel;
    explicit RunePageInfoPanel(const RuneView& view) : view_(view) {}
    void OnShow() override;
    void OnClear();

private:
    struct AttrRow final : GameUI::UIListItemBusiness {
        explicit AttrRow(This& panel) : panel(panel) {}
        void OnRefresh() override;
        This& panel;
        Ctl<GameUI::UIHyperText> Name{this, "Name"}, Value{this, "Value"};
    };
    struct SkillRow final : RuneSkillRow {
        explicit SkillRow(This& panel) : panel(panel) {}
        void OnRefresh() override;
        This& panel;
    };
    Ctl<GameUI::UIList> RunePageAttrList{this, "RunePageAttrList", GameUI::rows<AttrRow>},
        RunePageSkillList{this, "RunePageSkillList", GameUI::rows<SkillRow>};
    Ctl<GameUI::UIHyperText> DesHint{this, "DesHint"};
    Ctl<GameUI::UIComponent> RunePageAttrViewPort{this, "RunePageAttrViewPort"},
        RunePageSkillViewPort{this, "RunePageSkillViewPort"};
    Ctl<GameUI::UIRadioGroup> Menu{this, "Menu", GameUI::keys("RunePageBaseInfo", "RunePageSkillInfo"),
                                   GameUI::click<&This::OnMenu>};

    void OnMenu(GameUI::UIRadio& radio);
    void OnPage(Ref<RunePage> page, Ref<RunePage>);
    void ShowAttributes();
    void ShowSkills();

    const RuneView view_;
    std::vector<Ref<RuneSkill>> skills_;
};
class LobbyRunePageInfoPanel final : public RunePageInfoPanel {
public:
    LobbyRunePageInfoPanel() : RunePageInfoPanel(RuneView::Own()) {}

private:
    Ctl<GameUI::UIButton> ClearButton{this, "ClearButton", GameUI::click<&LobbyRunePageInfoPanel::OnClear>};
};
struct LobbyRunePageInfoSharePanel final : RunePageInfoPanel {
    LobbyRunePageInfoSharePanel() : RunePageInfoPanel(RuneView::Shared()) {}
};

// The rune in the chosen hole.
class RuneHolePanel : public GameUI::UIPanelBusinessBase {
protected:
    template <class T> using Ctl = GameUI::Ctl<T>;
    explicit RuneHolePanel(const RuneView& view) : view_(view) {}
    void OnShow() override;
    void OnHide() override;
    Ref<Rune> Shown() const { return hole_ ? hole_->Rune.Value() : nullptr; }
    virtual void OnRune(Ref<Rune> rune, Ref<Rune>);
    virtual void OnClose() { view_.side.SetValue(RunePageAuxiliaryType::RunePageInfoPanel); }

    const RuneView view_;
    Ref<RuneHole> hole_;

private:
    void OnHole(Ref<RuneHole> hole, Ref<RuneHole>);
    Ctl<GameUI::UIImage> RuneImage{this, "RuneImage"};
    Ctl<GameUI::UIText> LevelText{this, "LevelText"}, NameText{this, "NameText"};
    Ctl<GameUI::UIHyperText> AttributeText1{this, "AttributeText1"};
    Ctl<GameUI::UIButton> CloseButton{this, "CloseButton", GameUI::click<&RuneHolePanel::OnClose>};
    Subscriptions runeListening_;
};
class LobbyRuneReplacePanel final : public RuneHolePanel {
public:
    LobbyRuneReplacePanel() : RuneHolePanel(RuneView::Own()) {}

private:
    using This = LobbyRuneReplacePanel;
    Ctl<GameUI::UIButton> ReplaceButton{this, "ReplaceButton", GameUI::click<&This::OnReplace>},
        UnuseButton{this, "UnuseButton", GameUI::click<&This::OnRemove>},
        UpgradeButton{this, "UpgradeButton", GameUI::click<&This::OnUpgrade>};
    Ctl<GameUI::UIImage> Image{this, "Image"};   // on UpgradeButton

    void OnRune(Ref<Rune> rune, Ref<Rune>) override;
    void OnClose() override;
    void OnReplace() { view_.side.SetValue(RunePageAuxiliaryType::RuneReplaceBagPanel); }
    void OnRemove();
    void OnUpgrade();
};
struct LobbyRuneReplaceSharePanel final : RuneHolePanel {
    LobbyRuneReplaceSharePanel() : RuneHolePanel(RuneView::Shared()) {}
};

// The selected skill. For great runes, the player chooses which skill the page uses.
class RuneSkillPanel : public GameUI::UIPanelBusinessBase {
protected:
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = RuneSkillPanel;
    explicit RuneSkillPanel(const RuneView& view) : view_(view) {}
    void OnShow() override;

private:
    struct LobbyRuneSkillIndex final : RuneSkillRow {
        explicit LobbyRuneSkillIndex(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        void OnClick() override;
        This& panel;
    };
    Ctl<GameUI::UIList> UIList_RuneSkill{this, "UIList_RuneSkill", GameUI::rows<LobbyRuneSkillIndex>};
    Ctl<GameUI::UIText> OpenHintText{this, "OpenHintText"};
    Ctl<GameUI::UIButton> CloseButton{this, "CloseButton", GameUI::click<&This::OnClose>};

    void OnSkill(Ref<RuneSkill> skill, Ref<RuneSkill>);
    void ShowLevelOf(const RuneSkill& skill);   // the level that opens the skill
    void OnType();
    void Rebuild();
    void OnClose() { view_.side.SetValue(RunePageAuxiliaryType::RunePageInfoPanel); }
    Ref<RuneCategory> Great() const;   // the great runes' category if it is shown, else null

    const RuneView view_;
};
struct LobbyRuneSkillBagPanel final : RuneSkillPanel {
    LobbyRuneSkillBagPanel() : RuneSkillPanel(RuneView::Own()) {}
};
struct LobbyRuneSkillBagSharePanel final : RuneSkillPanel {
    LobbyRuneSkillBagSharePanel() : RuneSkillPanel(RuneView::Shared()) {}
};

// Shows a skill that the player has just gained.
class WindowRuneSkillPanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIText> ContentText{this, "ContentText"},
        RuneSkillNameText{this, "RuneSkillNameText"};
    GameUI::Ctl<GameUI::UIImage> RuneSkillIconImage{this, "RuneSkillIconImage"};
    GameUI::Ctl<GameUI::UIFxImage> UIEffect{this, "UIEffect"};
    GameUI::Ctl<GameUI::UIButton> Button{this, "Button", GameUI::click<&WindowRuneSkillPanel::CloseUI>};
    void OnShow() override;
    void OnHide() override;
};

// The player's runes of the current category with a free copy. A tap puts one into the page.
class LobbyRuneInlayBagPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyRuneInlayBagPanel;
    struct RuneInlayBagItem final : RuneRow {
        explicit RuneInlayBagItem(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnClick() override;
        This& panel;
    };
    Ctl<GameUI::UIList> RuneList{this, "RuneList", GameUI::rows<RuneInlayBagItem>};
    Ctl<GameUI::UIText> OperateText{this, "OperateText"};
    Ctl<GameUI::UIButton> CloseButton{this, "CloseButton", GameUI::click<&This::OnClose>},
        OperateButton{this, "OperateButton", GameUI::click<&This::OnShop>};

    void OnShow() override;
    void OnUpdate() override;
    void OnHide() override { chosen_.clear(); }
    void Rebuild();
    void OnClose();
    void OnShop();
    void Put(Rune& rune);
    std::vector<Ref<Rune>> runes_;
    std::deque<Ref<Rune>> chosen_;   // to be put in one by one, as each changes the page for the next
};

// A rune's card in the next panel: the rune in the hole, or its replacement.
class RuneReplaceItem final : public GameUI::UIContainer, public GameUI::ControlOwner {
public:
    bool main = false;
    const Ref<Rune>& Context() const { return rune_; }
    void SetContext(const Ref<Rune>& rune);

protected:
    void OnInit() override;

private:
    void OnClick();
    GameUI::Ctl<GameUI::UIImage> Icon{this, "Icon"};
    GameUI::Ctl<GameUI::UIText> Name{this, "Name"}, Level{this, "Level"};
    GameUI::Ctl<GameUI::UIHyperText> Des{this, "Des"};
    GameUI::Ctl<GameUI::UIButton> Click{this, "Click", GameUI::click<&RuneReplaceItem::OnClick>};
    Ref<Rune> rune_;
};
class LobbyRuneReplaceBagPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyRuneReplaceBagPanel;
    struct RuneReplaceBagItemBusiness final : RuneRow {
        explicit RuneReplaceBagItemBusiness(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override { SelectImage->SetActive(selected); }
        void OnClick() override;
        This& panel;
        Ctl<GameUI::UIImage> SelectImage{this, "SelectImage"};
    };
    Ctl<GameUI::UIList> RuneList{this, "RuneList", GameUI::rows<RuneReplaceBagItemBusiness>};
    Ctl<RuneReplaceItem> Item1{this, "Item1"}, Item2{this, "Item2"};
    Ctl<GameUI::UIButton> CloseButton{this, "CloseButton", GameUI::click<&This::OnClose>},
        OperateButton{this, "OperateButton", GameUI::click<&This::OnReplace>};

    void OnInit(GameUI::UIPanel&) override { Item1->main = true; }
    void OnShow() override;
    void OnHide() override;
    void OnType(RuneType type, RuneType);
    void OnClose();
    void OnReplace();
    std::vector<Ref<Rune>> runes_;
};
