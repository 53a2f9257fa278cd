/*
 * Declares a panel listing a player's battles, with the common behaviour in a base class and the
 * source of the records in two derived ones. The base decides when to rebuild, scroll and react to
 * clicks; it reaches the data through private virtual methods that the derived panels override.
 * One serves the player's own battles, the other those of an observed player.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_scroll.h"
#include "lobby/profile/observe_user_info.h"

enum class NotesOpenType : int { Normal, TabClick };   // TabClick: the list starts again
// The typed key under which the opener passes its NotesOpenType; OnShow reads it with
// GetIntentValue.
inline constexpr PanelValue<NotesOpenType> notesOpenType{"TabParameter"};

namespace GameUI {
// A player's battles, latest first: those of one kind, or all. More are loaded when the last one is visible.
class BattleNotes : public UIPanelBusinessBase {
protected:
    struct TypeToggleUIListItemBusiness final : PanelRow<BattleNotes> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        Ctl<UIText> label{this, "Label"};
        Ctl<UIImage> checkmark{this, "Checkmark"};
    };

    // Defined in the source file, so the layout of a row can change without touching this header.
    class NotesUIListItemBusiness;
    Ctl<UIList> battleRecordsListGrid{this, "BattleRecordsListGrid"},
        typeList{this, "TypeToggle", rows<TypeToggleUIListItemBusiness>};
    Ctl<UIScroll> scrollPanel{this, "ScrollPanel"};
    Ctl<UIComponent> noMore{this, "NoMore"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    // Derived panels call this whenever their records have changed; it reads the count afresh and
    // uses up curSelectIndex_.
    void Rebuild();
    int curSelectIndex_ = 0;   // restored when the player returns from a battle's details

private:
    virtual std::string GetPlayerUid() const = 0;
    // Has to agree with RecordAt: indexes from 0 to the count minus 1 are the rows that get asked
    // for.
    virtual int GetCurCount() const = 0;
    virtual Ref<BattleRecordsData> RecordAt(int index) const = 0;   // or null
    virtual void InitRecordsListView() = 0;                         // for another kind of battles
    // Called when the last row refreshes, which can happen repeatedly for the same count.
    virtual void OnLastRowShown() = 0;
    virtual void OnChosen(int index) = 0;
    virtual void OnBattleResultCallback() = 0;
    void Choose(int index);
};

class LobbyPersonalInfoNotesPanel final : public BattleNotes {   // the player's own
    void OnShow() override;
    void OnRefreshRecords(const EventArg& argument);
    std::string GetPlayerUid() const override;
    int GetCurCount() const override;
    Ref<BattleRecordsData> RecordAt(int index) const override;
    void InitRecordsListView() override;
    void OnLastRowShown() override;
    void OnChosen(int index) override;
    void OnBattleResultCallback() override;
};

class LobbyObserveUserInfoNotesPanel final : public BattleNotes {
    void OnShow() override;
    void OnRecordRefresh();
    std::string GetPlayerUid() const override;
    int GetCurCount() const override;
    Ref<BattleRecordsData> RecordAt(int index) const override;
    void InitRecordsListView() override;
    void OnLastRowShown() override;
    void OnChosen(int index) override;
    void OnBattleResultCallback() override;
};
}   // namespace GameUI
