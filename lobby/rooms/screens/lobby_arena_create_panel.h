/*
 * Declares the panel for creating a custom room and the two helpers of its type selector, one for
 * the current choice and one for a row of the list. The helpers store no choice themselves: they
 * read the offered types through TypeAt, and a selection is written to the panel's
 * toggleRoomType_. The controls are bound by name, and most name the method that handles their
 * clicks.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/forms/ui_radio.h"
#include "core/ui/forms/ui_select.h"
#include "protocol/messages/room_types.h"

namespace GameUI {
// Creates a custom room: its map, its mode, and who may watch. Opened by the button for custom rooms on the
// lobby's main screen.
class LobbyArenaCreatePanel final : public UIPanelBusinessBase {
    struct SelectRoomTypeData {
        // This is the type before ban/pick is taken into account.
        MobaRoom::RoomType m_type;
        // Holds the finished text from LocalText, not its key.
        std::string m_name;
    };

    struct RoomTypeSelectBusiness : UISelectBusiness {
        Ctl<UIText> currentText{this, "txtCurr"};
        explicit RoomTypeSelectBusiness(LobbyArenaCreatePanel& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnSelected(int index) override;
        // A reference, so this object must not be used after the panel is gone.
        LobbyArenaCreatePanel& panel;
    };

    struct RoomTypeSelectItemBusiness : PanelRow<LobbyArenaCreatePanel> {
        Ctl<UIText> nameText{this, "txtName"};
        Ctl<UIImage> selectedImage{this, "imgSelected"};
        using PanelRow::PanelRow;
        void OnRefresh() override;
        // The mark follows the selection alone; OnRefresh leaves it untouched.
        void OnSelected(bool selected) override { selectedImage->SetActive(selected); }
    };

    Ctl<UISelect> select{this, "RoomTypeSelect", rows<RoomTypeSelectItemBusiness>};
    Ctl<UIImage> mapImage{this, "ImageMap"};
    Ctl<UIText> mapNameText{this, "TextMapName"}, mapExplainText{this, "TextMapExplain"};
    Ctl<UIInputField> roomPasswordInput{this, "InputFieldPassword"};
    Ctl<UIRadioGroup> selectModeGroup{this, "SelectMode", click<&LobbyArenaCreatePanel::OnClick_SelectMode>};
    // It has no click handler, because InstanceType reads the selected button when the room is
    // created.
    Ctl<UIRadioGroup> custom1V1Mode{this, "Custom1V1Mode"};
    Ctl<UICheckBox> witnessToggle{this, "Witness", click<&LobbyArenaCreatePanel::OnClick_SelectWitness>},
        refereeToggle{this, "Referee", click<&LobbyArenaCreatePanel::OnClick_SelectReferee>},
        competitionToggle{this, "Compotition", click<&LobbyArenaCreatePanel::OnClick_SelectCompetition>};
    Ctl<UIButton> createButton{this, "CreateButton", click<&LobbyArenaCreatePanel::CreateRoom>},
        roomsButton{this, "RoomsButton", click<&LobbyArenaCreatePanel::OnClickRooms>},
        backButton{this, "BackButton", click<&LobbyArenaCreatePanel::CloseUI>};

    void OnInit(UIPanel&) override;
    void OnStart() override;
    void OnShow() override;

    // Returns null for an index outside the list. The pointer leads into roomTypes_ and is valid
    // only until that list is filled again.
    const SelectRoomTypeData* TypeAt(int index) const;
    MobaRoom::RoomType SelectedType() const;   // the type to create
    void OnChangeRoomType();
    void OnClick_SelectMode(UIRadio& radio);
    void OnClick_SelectWitness(UICheckBox& box, bool on) { Allow(box, on, isWitness_); }
    void OnClick_SelectReferee(UICheckBox& box, bool on) { Allow(box, on, isReferee_); }
    // The target flag comes in by reference, so the boxes for watching and for referees share one
    // check.
    static void Allow(UICheckBox& box, bool on, bool& allowed);
    void OnClick_SelectCompetition(UICheckBox& box, bool on);
    void OnMatchResponseEventListener(int tournament);
    void OnMatchTeamMsgEventListener() { competitionToggle->SetIsOn(false); }
    void CreateRoom();
    void OnClickRooms();
    int InstanceType() const;   // the map; 0: that of the mode

    std::vector<SelectRoomTypeData> roomTypes_;
    // The selector's choice, which never holds T5V5_RANK_BP_CUSTOM; SelectedType derives that one.
    MobaRoom::RoomType toggleRoomType_ = MobaRoom::RoomType::Custom5V5;
    // Kept while another type is selected, though it has no effect there.
    bool isBPMode_ = false;    // heroes are banned and picked in turns
    bool isWitness_ = false;   // players without a seat may watch
    bool isReferee_ = false;   // the referees' seats are open
};
}   // namespace GameUI
