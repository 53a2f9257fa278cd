#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_input_field.h"
#include <array>

// Lets players report problems of the game: they tick topics, write a text, or both.
class LobbyComplainPanel final : public GameUI::UIPanelBusinessBase {
    struct CheckData {
        CheckData(LobbyComplainPanel* panel, const std::string& name)
            : checkBox{panel, name + "Toggle", GameUI::click<&LobbyComplainPanel::OnRefreshCommitBtn>},
              typeText{panel, name + "Text"} {}
        GameUI::Ctl<GameUI::UICheckBox> checkBox;
        GameUI::Ctl<GameUI::UIText> typeText;
    };
    std::array<CheckData, 8> lsSelectInfo{{{this, "Block"},
                                           {this, "Eletricity"},
                                           {this, "Operate"},
                                           {this, "Flow"},
                                           {this, "Rhythm"},
                                           {this, "Art"},
                                           {this, "Effect"},
                                           {this, "Skill"}}};
    GameUI::Ctl<GameUI::UIInputField> complainInfo{this, "InputFieldComplain"};
    GameUI::Ctl<GameUI::UIButton> btnSend{this, "Commit",
                                          GameUI::click<&LobbyComplainPanel::OnSubmitComplain>};
    GameUI::Ctl<GameUI::UIButton> back{this, "ButtonBack", GameUI::click<&LobbyComplainPanel::CloseUI>};

    void OnInit(GameUI::UIPanel&) override;
    void OnHide() override;
    void OnInputFieldValueChange(const std::string& text);
    void OnRefreshCommitBtn();
    void OnSubmitComplain();
    std::string Option() const;   // the ticked topics
};

// Asks the player for a review in the store.
class LobbyEvaluatePanel final : public GameUI::UIPanelBusinessBase {
    GameUI::Ctl<GameUI::UIButton> ok{this, "OkButton", GameUI::click<&LobbyEvaluatePanel::OnOk>};
    GameUI::Ctl<GameUI::UIButton> cancel{this, "CancelButton", GameUI::click<&LobbyEvaluatePanel::CloseUI>};
    GameUI::Ctl<GameUI::UIButton> close{this, "CloseButton", GameUI::click<&LobbyEvaluatePanel::CloseUI>};

    void OnOk();
};
