#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/chat/phrases.h"
#include "lobby/role/settings.h"
#include <array>

// The player chooses the phrases that he can send with one tap during battles. The lobby keeps them, and the
// device has a copy, which battles read.
class LobbyPreWarTalkPanel final : public GameUI::UIPanelBusinessBase {
    template <class T> using Ctl = GameUI::Ctl<T>;
    using This = LobbyPreWarTalkPanel;
    using Slots = std::array<int, BattleTalkDataMgr::chosen>;   // ids of phrases; 0: none

    struct LeftListItemBusiness final : GameUI::UIListItemBusiness {   // a phrase to choose
        explicit LeftListItemBusiness(LobbyPreWarTalkPanel& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        Ctl<GameUI::UIText> txtContent{this, "TxtContent"};
        Ctl<GameUI::UIImage> imgSelected{this, "ImgSelected"};
        LobbyPreWarTalkPanel& panel;
    };
    struct RightListItemBusiness final : GameUI::UIListItemBusiness {   // a place for one
        explicit RightListItemBusiness(LobbyPreWarTalkPanel& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnAdd() { panel.SetSlot(Index(), panel.chosenId_); }
        void OnRemove() { panel.SetSlot(Index(), 0); }
        Ctl<GameUI::UIButton> btnAdd{this, "BtnAdd", GameUI::click<&RightListItemBusiness::OnAdd>},
            btnRemove{this, "BtnRemove", GameUI::click<&RightListItemBusiness::OnRemove>};
        Ctl<GameUI::UIText> txtContent{this, "TxtContent"};
        Ctl<GameUI::UIImage> imgBack{this, "ImgBack"};
        LobbyPreWarTalkPanel& panel;
    };

    Ctl<GameUI::UIRadioGroup> radioGroup{this, "radioGroup", GameUI::keys("ToggleAtt", "ToggleDef"),
                                         GameUI::click<&This::OnLeftToggle>};
    Ctl<GameUI::UIList> leftListView{this, "lstLeft", GameUI::rows<LeftListItemBusiness>},
        rightListView{this, "lstRight", GameUI::rows<RightListItemBusiness>};
    Ctl<GameUI::UIButton> editBtn{this, "EditBtn", GameUI::click<&This::OnEdit>},
        cancelBtn{this, "CancelBtn", GameUI::click<&This::OnCancel>},
        confirmBtn{this, "ConfirmBtn", GameUI::click<&This::OnConfirm>},
        resetBtn{this, "RestBtn", GameUI::click<&This::OnReset>};

    void OnShow() override;
    void OnHide() override;
    void OnLeaveAnswer(bool yes);   // who leaves unsaved changes behind is asked
    void OnLeftToggle(GameUI::UIRadio& radio);
    void OnEdit() { SetEditing(true); }
    void OnCancel();
    void OnConfirm();
    void OnReset();
    void OnResetAnswer(bool yes);
    void OnDownloadSettingFromServer(const UserSettingArgs& setting);

    static Slots Read(std::string_view text);   // phrases that don't exist any more leave their places empty
    static std::string Write(const Slots& slots);
    void Take(const std::string& text);   // what is stored, or the standard ones
    void Save();
    void SetSlot(int slot, int phrase);
    void SetEditing(bool editing);
    void RefreshLists();

    BattleTalkType page_ = BattleTalkType::Attack;
    std::vector<const BattleTalkData*> shown_;   // of that page, those that stand in no place
    int chosenId_ = 0;                           // among them; 0: none
    Slots editing_{}, saved_{};
    bool isEditing_ = false;
};
