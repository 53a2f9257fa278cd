/*
 * Declares the category panel once and fixes its data source at construction: a RuneView, either
 * the player's own or a shared one. Holes and skills are rows that reach the panel through
 * PanelRow and keep their own subscriptions. The two final classes at the end differ only in the
 * view they pass.
 */
#pragma once
#include "core/ui/effects/ui_fx_image.h"
#include "lobby/runes/pages/rune_rows.h"

struct RuneInlayArgs;

// The category that a layout is for.
class RuneCategoryMono final : public Component {
public:
    HAS_FIELDS;
    RuneType runeType = RuneType::ItConcerns;
};

namespace GameUI {
// A category of a rune page: its holes, its skills and its level.
class RuneCategoryPanel : public UIPanelBusinessBase {
protected:
    using This = RuneCategoryPanel;
    explicit RuneCategoryPanel(const RuneView& view) : view_(view) {}
    void OnShow() override;
    void OnHide() override;

private:
    struct RuneInlayItemBusiness final : PanelRow<This> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        // The listeners are bound to this row, so they must end when it is cleared. The hole
        // itself stays set.
        void OnClear() override { listening.Clear(); }
        void OnClick() override;
        void OnSelected(bool selected) override;
        void OnLock(bool locked);
        void OnNextMark(bool next);
        void OnRune(Ref<Rune> rune);
        void OnInlay(const RuneInlayArgs& inlay);

        Ref<RuneHole> hole;
        Subscriptions listening;
        Ctl<UIImage> icon{this, "Icon"}, lockImage{this, "LockImage"}, selectImage{this, "SelectImage"};
        // Not every layout has this text, so test it before use; the same goes for the effect
        // below.
        Ctl<UIText> unlockText{this, "Text_UnLock", optional}, levelText{this, "Text_Level"};
        Ctl<UIFxImage> effect{this, "FxImage", optional};
        Ctl<UIImage> redPoint{this, "RedPoint"};
    };

    struct RuneSkillItemBusiness final : PanelRow<This> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnClear() override { listening.Clear(); }
        void OnClick() override;
        void OnActive(bool active);
        Subscriptions listening;
        Ctl<UIImage> icon{this, "Icon"};
    };

    Ctl<UIList> runeList{this, "RuneList", rows<RuneInlayItemBusiness>},
        runeSkillList{this, "RuneSkillList", rows<RuneSkillItemBusiness>};
    Ctl<UIImage> runeCategoryLevelImage{this, "RuneCategoryLevelImage"};
    Ctl<UIText> runeCategoryLevelText{this, "RuneCategoryLevelText"};

    void OnPage(Ref<RunePage> page);
    void OnLevel(int level);
    // Refreshing makes each row bind to its hole again, so OnRefresh must stand being repeated.
    void OnChips() { runeList->RefreshAll(); }
    void ShowSkills();
    void SelectNextHole();
    void ClearSelection() { runeList->UnSelect(); }

    const RuneView view_;
    RuneType type_ = RuneType::None;
    // Null while the panel is hidden; rows and handlers then do nothing or report an error.
    Ref<RuneCategory> category_;
    // Kept apart from whileShown because the category can change while the panel stays up, and
    // then only the old level listener must go.
    Subscriptions levelListening_;
};

struct LobbyRuneCategoryPanel final : RuneCategoryPanel {
    LobbyRuneCategoryPanel() : RuneCategoryPanel(RuneView::Own()) {}
};

struct LobbyRuneCategorySharePanel final : RuneCategoryPanel {
    LobbyRuneCategorySharePanel() : RuneCategoryPanel(RuneView::Shared()) {}
};
}   // namespace GameUI
