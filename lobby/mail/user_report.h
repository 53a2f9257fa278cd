#pragma once
#include "core/app/universe_parts.h"
#include "core/panels/panel.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/graphics/ui_raw_image.h"
#include "core/ui/text/ui_hyper_text.h"

enum class ReportType : int { NONE, COMPLAIN, APPEAL };

// Carried by USER_REPORT_ACTION.
struct UserReportArgs {
    enum ActionType {
        UI_INFO = 1,   // fills the form with this player and battle
        MSG_RESPONSE   // the lobby has accepted a report
    } action{};
    ReportType type{};
    std::string uid;
    int WarningTimes = 0;   // after this many reports, the player is asked first; 0: never
    std::string name, recordId;
};

struct UserReportHelper {
    // Fills the form, which must be open.
    static void UIEvent(ReportType type, const std::string& name, const std::string& uid,
                        const std::string& recordId);
};

// Counts the reports that the player has sent since their last battle.
struct UserReportDataMgr : TDataSingleton<UserReportDataMgr> {
    int warningTimes = 0, reportNum = 0;
    bool CheckReportNum() const { return warningTimes && reportNum >= warningTimes; }

protected:
    void OnUnload() override { reportNum = 0; }
};

class UserReportBusinesss final : public BaseSceneBusiness {
    void OnStart() override;
    void OnAction(const UserReportArgs& args);
    void SendLost();
};

namespace GameUI {
// A form to report a player: reasons to tick, and a text field.
class ReportForm : public UIPanelBusinessBase {
protected:
    ReportForm(const char* boxes) : boxes(this, boxes, 6, 1) {}
    void OnHide() override;
    void Submit(const std::string& option, const std::string& content);
    void ShowReasons(const char* keys);   // {0} is the number of the reason

    Ctl<UIHyperText> playerNameText{this, "PlayerName"};
    ReportType curType{};
    std::string targetId, recordId;

private:
    void OnCommit();
    virtual void OnFilled(const std::string& option, const std::string& content) { Submit(option, content); }

    CtlRow<UICheckBox> boxes;
    CtlRow<UIText> reasons{this, "ReportText_{0}", 6, 1};
    Ctl<UIInputField> complainField{this, "InputFieldComplain"};
    Ctl<UIButton> backButton{this, "ButtonBack", click<&ReportForm::CloseUI>};
    Ctl<UIButton> commitButton{this, "Commit", click<&ReportForm::OnCommit>};
};

// A complaint, or an appeal against one.
class UserReportPanel final : public ReportForm {
public:
    UserReportPanel() : ReportForm("Report_{0}") {}

private:
    void OnShow() override;
    void OnAction(const UserReportArgs& args);
    void OnFilled(const std::string& option, const std::string& content) override;
};

// A player's own portrait, for the panel that shows it enlarged.
struct CheckBigLookFace {
    std::string Uid;
    std::string Path;
};

inline constexpr PanelValue<CheckBigLookFace> enlargedPortrait{"CheckCustomLookFace"};

// An enlarged photo of a player. Those of other players can be reported.
class LobbyCustomHeadReportLookFacePanel final : public UIPanelBusinessBase {
    Ctl<UIRawImage> headImage{this, "ImgHead"};
    Ctl<UIButton> reportButton{this, "BtnReport", click<&LobbyCustomHeadReportLookFacePanel::OnReport>};
    Ctl<UIButton> closeUiButton{this, "BtnCloseUI", click<&LobbyCustomHeadReportLookFacePanel::CloseUI>};
    void OnShow() override;
    void OnReport();
    void OnReported();
    CheckBigLookFace data_;
};
}   // namespace GameUI
