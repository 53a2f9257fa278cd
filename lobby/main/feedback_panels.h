/*
 * Declares two panels that send the player's opinion to the lobby. In the complaint panel, the
 * check boxes and the input field all lead to OnRefreshCommitBtn, which decides how the commit
 * button looks, and OnSubmitComplain reads the same controls when it is pressed.
 */
#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_input_field.h"
#include <array>

namespace GameUI {
// Lets players report problems of the game: they tick topics, write a text, or both.
class LobbyComplainPanel final : public UIPanelBusinessBase {
    // Pairs a topic's check box with its caption. Both names come from one stem: "Block" binds
    // "BlockToggle" and "BlockText".
    struct CheckData {
        CheckData(LobbyComplainPanel* panel, const std::string& name)
            : checkBox{panel, name + "Toggle", click<&LobbyComplainPanel::OnRefreshCommitBtn>},
              typeText{panel, name + "Text"} {}

        Ctl<UICheckBox> checkBox;
        Ctl<UIText> typeText;
    };

    // The position decides the caption's number, so inserting a topic in the middle shifts the
    // captions of those after it. A new topic also needs a larger array size.
    std::array<CheckData, 8> topics{{{this, "Block"},
                                     {this, "Eletricity"},
                                     {this, "Operate"},
                                     {this, "Flow"},
                                     {this, "Rhythm"},
                                     {this, "Art"},
                                     {this, "Effect"},
                                     {this, "Skill"}}};
    Ctl<UIInputField> complainInfoInput{this, "InputFieldComplain"};
    Ctl<UIButton> sendButton{this, "Commit", click<&LobbyComplainPanel::OnSubmitComplain>};
    Ctl<UIButton> backButton{this, "ButtonBack", click<&LobbyComplainPanel::CloseUI>};

    void OnInit(UIPanel&) override;
    void OnHide() override;
    void OnInputFieldValueChange(const std::string& text);
    // Also the click handler of the check boxes, hence without parameters.
    void OnRefreshCommitBtn();
    void OnSubmitComplain();
    std::string Option() const;   // the ticked topics
};

// Asks the player for a review in the store.
class LobbyEvaluatePanel final : public UIPanelBusinessBase {
    Ctl<UIButton> okButton{this, "OkButton", click<&LobbyEvaluatePanel::OnOk>};
    Ctl<UIButton> cancelButton{this, "CancelButton", click<&LobbyEvaluatePanel::CloseUI>};
    Ctl<UIButton> closeButton{this, "CloseButton", click<&LobbyEvaluatePanel::CloseUI>};

    void OnOk();
};
}   // namespace GameUI
