#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/chat/phrases.h"
#include "lobby/role/settings.h"
#include <array>

namespace GameUI {
// Lets the player choose phrases, to be sent with one tap during battles. The lobby stores them, and battles
// read the device's copy.
class LobbyPreWarTalkPanel final : public UIPanelBusinessBase {
    using This = LobbyPreWarTalkPanel;
    using Slots = std::array<int, BattleTalkDataMgr::chosenCount>;   // ids of phrases; 0: none

    struct LeftListItemBusiness final : PanelRow<LobbyPreWarTalkPanel> {   // a phrase to choose
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        Ctl<UIText> contentText{this, "TxtContent"};
        Ctl<UIImage> selectedImage{this, "ImgSelected"};
    };

    struct RightListItemBusiness final : PanelRow<LobbyPreWarTalkPanel> {   // a place for a phrase
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnAdd() { panel.SetSlot(Index(), panel.chosenId_); }
        void OnRemove() { panel.SetSlot(Index(), 0); }
        Ctl<UIButton> addButton{this, "BtnAdd", click<&RightListItemBusiness::OnAdd>},
            removeButton{this, "BtnRemove", click<&RightListItemBusiness::OnRemove>};
        Ctl<UIText> contentText{this, "TxtContent"};
        Ctl<UIImage> backImage{this, "ImgBack"};
    };

    Ctl<UIRadioGroup> radioGroup{this, "radioGroup", keys("ToggleAtt", "ToggleDef"),
                                 click<&This::OnLeftToggle>};
    Ctl<UIList> leftListView{this, "lstLeft", rows<LeftListItemBusiness>},
        rightListView{this, "lstRight", rows<RightListItemBusiness>};
    Ctl<UIButton> editButton{this, "EditBtn", click<&This::OnEdit>},
        cancelButton{this, "CancelBtn", click<&This::OnCancel>},
        confirmButton{this, "ConfirmBtn", click<&This::OnConfirm>},
        resetButton{this, "RestBtn", click<&This::OnReset>};

    void OnShow() override;
    void OnHide() override;
    void OnLeaveAnswer(bool yes);   // after the question whether to save changes
    void OnLeftToggle(UIRadio& radio);
    void OnEdit() { SetEditing(true); }
    void OnCancel();
    void OnConfirm();
    void OnReset();
    void OnResetAnswer(bool yes);
    void OnDownloadSettingFromServer(const UserSettingArgs& args);

    static Slots Read(std::string_view text);   // phrases that don't exist anymore leave their places empty
    static std::string Write(const Slots& slots);
    void LoadPhrases(const std::string& text);   // the stored phrases, or else the defaults
    void Save();
    void SetSlot(int slot, int phrase);
    void SetEditing(bool editing);
    void RefreshLists();

    BattleTalkType page_ = BattleTalkType::Attack;
    std::vector<const BattleTalkData*> shown_;   // phrases of the page that have no place yet
    int chosenId_ = 0;                           // the selected one; 0: none
    Slots editedSlots_{}, savedSlots_{};
    bool isEditing_ = false;
};
}   // namespace GameUI
