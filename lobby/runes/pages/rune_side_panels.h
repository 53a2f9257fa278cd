/*
 * Shows what belongs beside a rune page: its totals, the rune in one hole, its skills, and lists
 * of runes to put in. The first three kinds share a base class that works on a RuneView, and small
 * final classes only choose between RuneView::Own() and RuneView::Shared(). Such a panel gives way
 * to another by setting view_.side, so the panels need not know each other. Whatever changes the
 * player's page is bound only in the classes for the own view and in the two bag panels.
 */
#pragma once
#include "core/ui/actions/ua_component.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/forms/ui_radio.h"
#include "lobby/runes/pages/rune_rows.h"

// Panels beside a rune page: its attributes, the rune in a hole, a skill, or runes that fit in.

namespace GameUI {
// All attributes that the page improves, and the skills it uses.
class RunePageInfoPanel : public UIPanelBusinessBase {
protected:
    using This = RunePageInfoPanel;
    // view_ is a const copy, so a panel stays with the view that its constructor chose for as long
    // as it lives.
    explicit RunePageInfoPanel(const RuneView& view) : view_(view) {}
    void OnShow() override;
    // Declared here but bound to no control of this class. Only LobbyRunePageInfoPanel connects it
    // to a button, so the shared variant offers no way to clear the page.
    void OnClear();

private:
    struct AttrRow final : PanelRow<This> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        Ctl<UIHyperText> nameText{this, "Name"}, valueText{this, "Value"};
    };

    struct SkillRow final : PanelRow<This, RuneSkillRow> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
    };

    Ctl<UIList> runePageAttrList{this, "RunePageAttrList", rows<AttrRow>},
        runePageSkillList{this, "RunePageSkillList", rows<SkillRow>};
    Ctl<UIHyperText> descHintText{this, "DesHint"};
    Ctl<UIComponent> runePageAttrViewPort{this, "RunePageAttrViewPort"},
        runePageSkillViewPort{this, "RunePageSkillViewPort"};
    Ctl<UIRadioGroup> menu{this, "Menu", keys("RunePageBaseInfo", "RunePageSkillInfo"), click<&This::OnMenu>};

    void OnMenu(UIRadio& radio);
    void OnPage(Ref<RunePage> page);
    void ShowAttributes();
    void ShowSkills();

    const RuneView view_;
    std::vector<Ref<RuneSkill>> skills_;
};

class LobbyRunePageInfoPanel final : public RunePageInfoPanel {
public:
    LobbyRunePageInfoPanel() : RunePageInfoPanel(RuneView::Own()) {}

private:
    Ctl<UIButton> clearButton{this, "ClearButton", click<&LobbyRunePageInfoPanel::OnClear>};
};

// Adds no controls of its own, and so leaves out the clear button that the own view has.
struct LobbyRunePageInfoSharePanel final : RunePageInfoPanel {
    LobbyRunePageInfoSharePanel() : RunePageInfoPanel(RuneView::Shared()) {}
};

// The rune in the chosen hole.
class RuneHolePanel : public UIPanelBusinessBase {
protected:
    explicit RuneHolePanel(const RuneView& view) : view_(view) {}
    void OnShow() override;
    void OnHide() override;
    // Null has two meanings here: no hole has been chosen yet, or the chosen hole is empty.
    // Callers that must tell them apart have to look at hole_.
    Ref<Rune> ShownRune() const { return hole_ ? hole_->Rune.Value() : nullptr; }
    // A derived panel overrides this to bring its own controls in line with the rune, as
    // LobbyRuneReplacePanel does for its three buttons.
    virtual void OnRune(Ref<Rune> rune);
    virtual void OnClose() { view_.side.SetValue(RunePageAuxiliaryType::RunePageInfoPanel); }

    const RuneView view_;
    Ref<RuneHole> hole_;

private:
    void OnHole(Ref<RuneHole> hole);
    Ctl<UIImage> runeImage{this, "RuneImage"};
    Ctl<UIText> levelText{this, "LevelText"}, nameText{this, "NameText"};
    Ctl<UIHyperText> attributeText1{this, "AttributeText1"};
    // The pointer names the base method, but OnClose is virtual, so a click on
    // LobbyRuneReplacePanel runs that class's override. If OnClose lost its virtual, the button
    // would skip the override.
    Ctl<UIButton> closeButton{this, "CloseButton", click<&RuneHolePanel::OnClose>};
    // As the last member it is destroyed first, while the controls and hole_ still exist.
    Subscriptions runeListening_;
};

class LobbyRuneReplacePanel final : public RuneHolePanel {
public:
    LobbyRuneReplacePanel() : RuneHolePanel(RuneView::Own()) {}

private:
    using This = LobbyRuneReplacePanel;
    Ctl<UIButton> replaceButton{this, "ReplaceButton", click<&This::OnReplace>},
        unuseButton{this, "UnuseButton", click<&This::OnRemove>},
        upgradeButton{this, "UpgradeButton", click<&This::OnUpgrade>};
    Ctl<UIImage> image{this, "Image"};   // on upgradeButton

    void OnRune(Ref<Rune> rune) override;
    void OnClose() override;
    // Only switches the side panel; this call changes no rune. The exchange itself belongs to
    // LobbyRuneReplaceBagPanel::OnReplace.
    void OnReplace() { view_.side.SetValue(RunePageAuxiliaryType::RuneReplaceBagPanel); }
    void OnRemove();
    void OnUpgrade();
};

struct LobbyRuneReplaceSharePanel final : RuneHolePanel {
    LobbyRuneReplaceSharePanel() : RuneHolePanel(RuneView::Shared()) {}
};

// The selected skill. For great runes, the player chooses which skill the page uses.
class RuneSkillPanel : public UIPanelBusinessBase {
protected:
    using This = RuneSkillPanel;
    explicit RuneSkillPanel(const RuneView& view) : view_(view) {}
    void OnShow() override;

private:
    struct LobbyRuneSkillIndex final : PanelRow<This, RuneSkillRow> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        void OnClick() override;
    };

    Ctl<UIList> runeSkillList{this, "UIList_RuneSkill", rows<LobbyRuneSkillIndex>};
    Ctl<UIText> openHintText{this, "OpenHintText"};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&This::OnClose>};

    void OnSkill(Ref<RuneSkill> skill);
    void ShowLevelOf(const RuneSkill& skill);   // the level that opens the skill
    void OnType();
    void Rebuild();
    // Not virtual, unlike RuneHolePanel::OnClose: both skill panels go back to the page's totals.
    void OnClose() { view_.side.SetValue(RunePageAuxiliaryType::RunePageInfoPanel); }
    Ref<RuneCategory> GreatCategory() const;   // the great runes' category if it is shown, else null

    const RuneView view_;
};

struct LobbyRuneSkillBagPanel final : RuneSkillPanel {
    LobbyRuneSkillBagPanel() : RuneSkillPanel(RuneView::Own()) {}
};

struct LobbyRuneSkillBagSharePanel final : RuneSkillPanel {
    LobbyRuneSkillBagSharePanel() : RuneSkillPanel(RuneView::Shared()) {}
};

// Shows a skill that the player has just gained.
class WindowRuneSkillPanel final : public UIPanelBusinessBase {
    Ctl<UIText> contentText{this, "ContentText"}, runeSkillNameText{this, "RuneSkillNameText"};
    Ctl<UIImage> runeSkillIconImage{this, "RuneSkillIconImage"};
    Ctl<UIFxImage> effect{this, "UIEffect"};
    // CloseUI is inherited, so the button needs no handler in this class.
    Ctl<UIButton> button{this, "Button", click<&WindowRuneSkillPanel::CloseUI>};
    // RuneBusiness::OnPushPassiveSkillChange opens this panel by name and passes no skill along,
    // so OnShow has to find out for itself which one to show.
    void OnShow() override;
    void OnHide() override;
};

// The player's runes of the current category with a free copy. A tap puts one into the page.
class LobbyRuneInlayBagPanel final : public UIPanelBusinessBase {
    using This = LobbyRuneInlayBagPanel;

    struct RuneInlayBagItem final : PanelRow<This, RuneRow> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnClick() override;
    };

    Ctl<UIList> runeList{this, "RuneList", rows<RuneInlayBagItem>};
    Ctl<UIText> operateText{this, "OperateText"};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&This::OnClose>},
        operateButton{this, "OperateButton", click<&This::OnShop>};

    void OnShow() override;
    void OnUpdate() override;
    // Runes still waiting their turn are dropped with the panel, so that none goes into a page
    // after the player has left.
    void OnHide() override { runesToInsert_.clear(); }
    void StartOver();   // with another page or category
    void OnInlay();
    void Rebuild();
    void OnClose();
    void OnShop();
    void InsertRune(Rune& rune);
    std::vector<Ref<Rune>> runes_;
    std::deque<Ref<Rune>> runesToInsert_;   // one by one, as each changes the page for the next
    std::int64_t nextInsertAt_ = 0;         // until then, the next one waits for that change
};

// A rune's card in the next panel: the rune in the hole, or its replacement.
class RuneReplaceItem final : public UIContainer, public ControlOwner {
public:
    // Tells two cards of one class apart. LobbyRuneReplaceBagPanel::OnInit sets it for item1, and
    // item2 keeps false.
    bool main = false;
    // Returns a reference to the member itself, which the next SetContext may change. Copy the Ref
    // to hold on to the present rune.
    const Ref<Rune>& Context() const { return rune_; }
    void SetContext(const Ref<Rune>& rune);

protected:
    void OnInit() override;

private:
    void OnClick();
    Ctl<UIImage> icon{this, "Icon"};
    Ctl<UIText> nameText{this, "Name"}, levelText{this, "Level"};
    Ctl<UIHyperText> descText{this, "Des"};
    Ctl<UIButton> clickButton{this, "Click", click<&RuneReplaceItem::OnClick>};
    Ref<Rune> rune_;
};

class LobbyRuneReplaceBagPanel final : public UIPanelBusinessBase {
    using This = LobbyRuneReplaceBagPanel;

    struct RuneReplaceBagItemBusiness final : PanelRow<This, RuneRow> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override { selectImage->SetActive(selected); }
        void OnClick() override;
        Ctl<UIImage> selectImage{this, "SelectImage"};
    };

    Ctl<UIList> runeList{this, "RuneList", rows<RuneReplaceBagItemBusiness>};
    Ctl<RuneReplaceItem> item1{this, "Item1"}, item2{this, "Item2"};
    // The exchange has a button of its own here, whereas the button of the same name in
    // LobbyRuneInlayBagPanel leads to OnShop and the rows do the work.
    Ctl<UIButton> closeButton{this, "CloseButton", click<&This::OnClose>},
        operateButton{this, "OperateButton", click<&This::OnReplace>};

    void OnInit(UIPanel&) override { item1->main = true; }
    void OnShow() override;
    void OnHide() override;
    void OnType();
    void OnClose();
    void OnReplace();
    std::vector<Ref<Rune>> runes_;
};
}   // namespace GameUI
