/*
 * Two panels for replays: one drives recording and playback and browses the files, the other
 * offers a list of scenes to continue from. Both pair a list control with a nested row struct that
 * draws one entry and handles its selection. Buttons and check boxes are bound to their handlers
 * through template arguments, while the control names are plain strings that the compiler can't
 * check. The first panel guards itself with a press counter and passes two of its switches on to
 * RecordInfoManager.
 */
#pragma once
#include "battle/records/record_info.h"
#include "core/panels/panel.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/ui_enum.h"

namespace GameUI {
// Lets testers record and replay, before the login. It is opened with three small buttons: press the first
// one five times, then the left and the right one.
class SimulationPlayPanel final : public UIPanelBusinessBase {
    using This = SimulationPlayPanel;

    struct SimulationPlayFileIndex final : PanelRow<This> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        // A cleared row loses its text, so a row without a file doesn't go on showing the name of
        // an earlier one.
        void OnClear() override { fileNameText->SetText(""); }
        Ctl<UIText> fileNameText{this, "TextFileName"};
        Ctl<UIImage> selectImage{this, "SelectImage"};
    };

    void OnStart() override;
    void OnShow() override;
    void OnHide() override;

    void OnClickButtonRec();
    void OnClickButtonPlay();
    void OnClickButtonStop();
    void OnClickButtonSave();
    void OnClickButtonView() { filePanel->SetActive(!filePanel->Visiable()); }
    void OnClickButtonFindAssets();
    void OnClickButtonHide();
    // Counts up to versionPresses, then starts over: presses one to five give 1 to 5, and a sixth
    // gives 0. The left button has to follow the fifth press directly.
    void OnClickButtonVersion() { showkey_ = showkey_ < versionPresses ? showkey_ + 1 : 0; }
    // Accepted just when the counter is exactly 5, which becomes 6. At any other value the
    // sequence is lost and has to be started again from 0.
    void OnClickButtonLeft() { showkey_ = showkey_ == versionPresses ? showkey_ + 1 : 0; }
    void OnClickButtonRight();
    void OnNotBattleTime(UICheckBox&, bool on) { RecordInfoManager::Instance().NotBattleTime = on; }
    // The flag outlives this panel, because it is kept in the manager. The victory or defeat
    // screen, the result panel and the honors panel read it when they set up their own timers, and
    // then continue without a press.
    void OnAutoBackLobby(UICheckBox&, bool on) { RecordInfoManager::Instance().AutoBackLobby = on; }

    void ShowPanel(bool show);
    void RefreshText(SimulationPlayState mode);
    void ShowButtons(bool show);
    void OnUserState(UIEnum::UserState state);
    void OnRedPoint(const std::vector<FingerData>& fingers);
    void OnPlayState(const std::string& text) { playStateText->SetText(text); }
    void OnFindAssetsDone(const std::vector<std::string>& folders);

    static constexpr int versionPresses = 5;
    // Values up to 5 come from the first button, and 6 means that the left one was pressed in its
    // turn.
    int showkey_ = 0;   // number of correct presses so far
    std::vector<std::string> filePathList_;

    Ctl<UIComponent> mainPanel{this, "MainPanel"}, filePanel{this, "FilePanel"};
    Ctl<UIButton> hideButton{this, "ButtonHide", click<&This::OnClickButtonHide>},
        recButton{this, "ButtonRec", click<&This::OnClickButtonRec>},
        playBackButton{this, "ButtonPlayBack", click<&This::OnClickButtonPlay>},
        stopButton{this, "ButtonStop", click<&This::OnClickButtonStop>},
        saveButton{this, "ButtonSave", click<&This::OnClickButtonSave>},
        viewButton{this, "ButtonView", click<&This::OnClickButtonView>},
        findAssetsButton{this, "ButtonFindAssets", click<&This::OnClickButtonFindAssets>},
        versionButton{this, "ButtonVersion", click<&This::OnClickButtonVersion>},
        leftButton{this, "ButtonLeft", click<&This::OnClickButtonLeft>},
        rightButton{this, "ButtonRight", click<&This::OnClickButtonRight>};
    Ctl<UIInputField> gameNumField{this, "InputFieldGameNum"}, pauseTimeField{this, "InputFieldPauseTime"},
        playResolutionXInput{this, "PLAY_RESOLUTION_X"}, playResolutionYInput{this, "PLAY_RESOLUTION_Y"};
    Ctl<UIList> playFileList{this, "PlayFileScrollView", rows<SimulationPlayFileIndex>};
    Ctl<UIText> stateText{this, "TextState"}, playStateText{this, "PlayState"};
    Ctl<UICheckBox> notBattleTime{this, "NotBattleTime", click<&This::OnNotBattleTime>},
        autoBackLobby{this, "AutoBackLobby", click<&This::OnAutoBackLobby>};
    // Show the recorded fingers.
    CtlRow<UIImage> redPoints{this, "RedPoint{0}", 10};
};

// Lists the recorded scenes; the replay can continue from each of them.
class RunScenePanel final : public UIPanelBusinessBase {
    struct RunSceneDataIndex final : PanelRow<RunScenePanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        void OnClear() override { fileNameText->SetText(""); }
        Ctl<UIText> fileNameText{this, "TextFileName"};
        Ctl<UIImage> selectImage{this, "SelectImage"};
    };

    void OnStart() override;
    // Hands over scenes_ at each show, so changes made to it while the panel was closed appear in
    // the list.
    void OnShow() override { list->Show(scenes_); }
    void OnRunBtn();
    void OnCancelBtn();
    void ContinueReplay();

    std::vector<RunSceneData> scenes_;
    // Unsigned, so it can't hold -1 for "nothing chosen". It starts at 0, which is no valid
    // position while scenes_ is empty.
    std::size_t selectedIndex_ = 0;
    Ctl<UIButton> runButton{this, "runBtn", click<&RunScenePanel::OnRunBtn>},
        cancelButton{this, "cancelBtn", click<&RunScenePanel::OnCancelBtn>};
    Ctl<UIList> list{this, "uiList", rows<RunSceneDataIndex>};
};
}   // namespace GameUI
