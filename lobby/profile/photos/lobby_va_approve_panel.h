#pragma once
#include "base/timer.h"
#include "core/panels/panel.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/text/ui_hyper_text.h"
#include "core/ui/touch/ui_gesture.h"
#include "lobby/profile/photos/photo_area.h"

namespace GameMsg {
struct ApplyAuthResponse;
}   // namespace GameMsg

namespace GameUI {
// The form to become a voice actor: name and numbers, a recording or a file of the player's voice, and
// photos. The lobby checks it first; then the files are uploaded, and the form is sent again.
class LobbyVaApprovePanel final : public UIPanelBusinessBase {
    using This = LobbyVaApprovePanel;
    Ctl<UIInputField> nameInputField{this, "NameInputField"}, identityInputField{this, "IdentityInputField"},
        cellPhoneInputField{this, "CellPhoneInputField"};
    Ctl<UIGesture> recordGesture{this, "RecordGesture"};
    Ctl<UIText> recordText{this, "RecordText"}, tipText{this, "TipText"};
    Ctl<UIImage> recordImage{this, "RecordImg"}, tipRecordImage{this, "TipRecordImg"},
        tipCancelImage{this, "TipCancelImg"}, tipWarnImage{this, "TipWarnImg"};
    Ctl<UIComponent> tipArea{this, "TipArea"};
    Ctl<UIHyperText> ruleText{this, "RuleText"};
    Ctl<UIPlayVoice> playVoice{this, "UIPlayVoice"};
    Ctl<UIPhotoForm> pictureArea{this, "PicArea"};
    Ctl<UIButton> uploadFileButton{this, "UploadFileBtn", click<&This::OnFile>},
        submitButton{this, "SubmitBtn", click<&This::OnSubmit>},
        backButton{this, "BackBtn", click<&This::CloseUI>};

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;

    // ---- The recording
    enum class FingerType { NONE, FINGER_DOWN, FINGER_DRAG, TALK_TOO_SHORT };
    void ShowTip(FingerType finger);

    void HideTip() {
        if (!isRecording_) ShowTip(FingerType::NONE);
    }

    void OnPress();
    void OnDrag(const Gesture& gesture);
    void OnRelease();
    void OnMaxLength();
    void OnPermission(int code);
    void OnRecorded(const RecordPathArgs& recorded);
    void OnRecordState(MediaState state);
    void OnPlayed(int code);
    void SetRecording(const std::string& path, std::int64_t seconds);
    void OnFile();
    void OnFileChosen(const SinglePathArgs& file);

    void OnSubmit();
    const char* FaultHint() const;   // a hint's key; null if the form is complete
    void OnAnswer(const GameMsg::ApplyAuthResponse& answer);

    std::string recordPath_;
    std::int64_t recordLength_ = 0;   // seconds
    bool isRecording_ = false, cancelled_ = false, tooLong_ = false, isAskingPermission_ = false;
    Ref<ITimer> maxLengthTimer_;
};
}   // namespace GameUI
