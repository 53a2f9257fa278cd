#pragma once
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"

enum class BattleTeamRecommendMailPanelEnum : int { Send, Read };

struct TeamRecommendDataStruct {
    BattleTeamRecommendMailPanelEnum type{};
    std::string teamID;
};

inline constexpr PanelValue<TeamRecommendDataStruct> teamLetter{"msg"};

namespace GameUI {
// A letter to the team that the player would like to join, to write or to read again.
class LobbyBattleTeamRecommendMailPanel final : public UIPanelBusinessBase {
    using This = LobbyBattleTeamRecommendMailPanel;
    Ctl<UIInputField> mailMessageInput{this, "MailMsgINput"};
    Ctl<UIComponent> sendRoot{this, "SendRoot"};
    Ctl<UIButton> commitButton{this, "CommitButton", click<&This::OnCommitButtonClick>},
        cancelButton{this, "CancelButton", click<&This::CloseUI>},
        closeButton{this, "CloseButton", click<&This::CloseUI>};
    Ctl<UIImage> tag{this, "tag"};   // the team has read it
    Ctl<UIText> tipText{this, "tipText"};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override { mailMessageInput->SetText(""); }
    void OnInputValueChange(const std::string& text);
    void OnCommitButtonClick();
    void OnSent();
    std::string teamId_;
};
}   // namespace GameUI
