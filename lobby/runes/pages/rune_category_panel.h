#pragma once
#include "core/ui/effects/ui_fx_image.h"
#include "lobby/runes/pages/rune_rows.h"

// The category that a layout is for.
class RuneCategoryMono final : public Component {
public:
    HAS_FIELDS;
    RuneType runeType = RuneType::ItConcerns;
};

// A category of a rune page: its holes, its skills and its level.
class RuneCategoryPanel : public GameUI::UIPanelBusinessBase {
protected:
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = RuneCategoryPanel;
    explicit RuneCategoryPanel(const RuneView& view) : view_(view) {}
    void OnShow() override;
    void OnHide() override;

private:
    struct RuneInlayItemBusiness final : GameUI::UIListItemBusiness {
        explicit RuneInlayItemBusiness(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnClear() override { listening.Clear(); }
        void OnClick() override;
        void OnSelected(bool selected) override;
        void OnLock(bool locked, bool);
        void OnNextMark(bool next, bool);
        void OnRune(Ref<Rune> rune, Ref<Rune>);
        void OnInlay(const EventArg& change);

        This& panel;
        Ref<RuneHole> hole;
        Subscriptions listening;
        Ctl<GameUI::UIImage> Icon{this, "Icon"}, LockImage{this, "LockImage"},
            SelectImage{this, "SelectImage"};
        Ctl<GameUI::UIText> Text_UnLock{this, "Text_UnLock", GameUI::optional},
            Text_Level{this, "Text_Level"};
        Ctl<GameUI::UIFxImage> FxImage{this, "FxImage", GameUI::optional};
        Ctl<GameUI::UIImage> RedPoint{this, "RedPoint"};
    };
    struct RuneSkillItemBusiness final : GameUI::UIListItemBusiness {
        explicit RuneSkillItemBusiness(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnClear() override { listening.Clear(); }
        void OnClick() override;
        void OnActive(bool active, bool);
        This& panel;
        Subscriptions listening;
        Ctl<GameUI::UIImage> Icon{this, "Icon"};
    };

    Ctl<GameUI::UIList> RuneList{this, "RuneList", GameUI::rows<RuneInlayItemBusiness>},
        RuneSkillList{this, "RuneSkillList", GameUI::rows<RuneSkillItemBusiness>};
    Ctl<GameUI::UIImage> RuneCategoryLevelImage{this, "RuneCategoryLevelImage"};
    Ctl<GameUI::UIText> RuneCategoryLevelText{this, "RuneCategoryLevelText"};

    void OnPage(Ref<RunePage> page, Ref<RunePage>);
    void OnLevel(int level, int);
    void OnChips() { RuneList->RefreshAll(); }
    void ShowSkills();
    void SelectNextHole();
    void ClearSelection() { RuneList->UnSelect(); }

    const RuneView view_;
    RuneType type_ = RuneType::None;
    Ref<RuneCategory> category_;
    Subscriptions levelListening_;
};
struct LobbyRuneCategoryPanel final : RuneCategoryPanel {
    LobbyRuneCategoryPanel() : RuneCategoryPanel(RuneView::Own()) {}
};
struct LobbyRuneCategorySharePanel final : RuneCategoryPanel {
    LobbyRuneCategorySharePanel() : RuneCategoryPanel(RuneView::Shared()) {}
};
