/*
 * Shows the tester's panels for recording and replaying. Buttons raise SimulationPlay events that
 * the businesses handle, and results return through callbacks or through events the panel listens
 * to while shown. SimulationPlayPanel chooses a record, starts and stops it and draws the replayed
 * fingers as red points. RunScenePanel lists the recorded scenes, and closing it with either
 * button lets the paused replay continue.
 */
#include "battle/records/replay_panels.h"
#include "base/game_logging.h"
#include "base/numbers.h"
#include "battle/records/events.h"
#include "battle/records/record_helper.h"
#include "battle/records/record_reader.h"
#include "core/app/user_info_manager.h"
#include "core/settings/lobby_timer_format.h"
#include "core/settings/setting_mgr.h"
#include "core/ui/ui_root.h"
#include "lobby/login/events.h"
#include "native/packages/file_manager.h"

using namespace GameUI;
namespace Event = SimulationPlayEventDefine;
using enum SimulationPlayState;
static RecordInfoManager& Info() { return RecordInfoManager::Instance(); }

void SimulationPlayPanel::SimulationPlayFileIndex::OnRefresh() {
    fileNameText->SetText(std::string(FileManager::GetFullName(*Entry(panel.filePathList_))));
}

void SimulationPlayPanel::SimulationPlayFileIndex::OnSelected(bool selected) {
    selectImage->SetActive(selected);
    // Selecting a row already sets the folder to be played; the play button doesn't pass it.
    if (selected) Raise(Event::SimulationPlay_SelectFilePath, *Entry(panel.filePathList_));
}

void SimulationPlayPanel::OnStart() {
    gameNumField->SetText("1");
    pauseTimeField->SetText("");
    mainPanel->SetActive(false);
    filePanel->SetActive(false);
    // The points appear only when OnRedPoint reports a finger that is down.
    for (const auto& point : redPoints) point->SetActive(false);
}

void SimulationPlayPanel::OnShow() {
    RefreshText(NONE);
    playStateText->SetText("");
    UserInfoManager::Instance().UserState.AddListener(
        whileShown.bind<&SimulationPlayPanel::OnUserState>(this));
    Listen<&SimulationPlayPanel::OnRedPoint>(Event::SimulationPlay_RedPoint);
    Listen<&SimulationPlayPanel::OnPlayState>(Event::SimulationPlay_PlayState);
    Listen<&SimulationPlayPanel::ShowButtons>(Event::SimulationPlay_Btn);
}

void SimulationPlayPanel::OnHide() {
    // Puts the settings into the record as they are when the panel closes. Nothing is recorded if
    // the client isn't recording.
    RecordHelper::RecSettingConfig(SettingMgr::Instance().CurrentSetting());
}

void SimulationPlayPanel::ShowPanel(bool show) {
    mainPanel->SetActive(show);
    RefreshText(RecordInfoManager::Model());
}

void SimulationPlayPanel::RefreshText(SimulationPlayState mode) {
    stateText->SetText(PrintField(shapeOf<SimulationPlayState>, &mode));
}

void SimulationPlayPanel::OnUserState(UIEnum::UserState state) {
    // The buttons appear in the login state and vanish with a change to any other.
    ShowButtons(state == UIEnum::UserState::Login);
}

void SimulationPlayPanel::ShowButtons(bool show) {
    for (const auto* const button : {&versionButton, &leftButton, &rightButton}) (*button)->SetActive(show);
}

void SimulationPlayPanel::OnClickButtonRight() {
    // The count must match exactly. It is cleared on every press of this button, so after a wrong
    // count the presses start again from zero.
    const bool isComplete = showkey_ == versionPresses + 1;
    showkey_ = 0;
    if (isComplete) ShowPanel(!mainPanel->Visiable());
}

void SimulationPlayPanel::OnClickButtonRec() {
    Raise(Event::SimulationPlay_OnRec);
    RefreshText(Rec);
}

void SimulationPlayPanel::OnClickButtonPlay() {
    const auto number = [](const Ctl<UIInputField>& field) {
        // Empty or unreadable text counts as 0, so the pause time, empty at the start, is 0 unless
        // the tester fills it in.
        return ParseNumber<int>(field->Text()).value_or(0);
    };
    Info().GameNum = number(gameNumField);
    Info().PauseTime = number(pauseTimeField);
    Info().PLAY_RESOLUTION = {float(number(playResolutionXInput)), float(number(playResolutionYInput))};
    // May be called with several states: each one is shown, but only Play hides the panels. It
    // uses this panel, which must exist until then.
    PlayStateCallback callback = [this](SimulationPlayState state) {
        RefreshText(state);
        if (state != Play) return;
        OnClickButtonHide();
        Core()->UI().Hide("WinMoniSDKPanel");
    };
    Raise(Event::SimulationPlay_OnPlay, EventArg::Record(callback));
}

void SimulationPlayPanel::OnClickButtonStop() {
    Raise(Event::SimulationPlay_OnStop);
    RefreshText(NONE);
}

void SimulationPlayPanel::OnClickButtonSave() { Raise(Event::SimulationPlay_OnSave); }

void SimulationPlayPanel::OnClickButtonFindAssets() {
    stateText->SetText("Finding...");
    // Must be a std::function and not the bare lambda, since the listener takes its argument as
    // that type.
    std::function found = [this](const std::vector<std::string>& folders) { OnFindAssetsDone(folders); };
    Raise(Event::SimulationPlay_FindAssets, EventArg::Record(found));
}

void SimulationPlayPanel::OnFindAssetsDone(const std::vector<std::string>& folders) {
    // Stored before the list is shown, because its rows read their paths from filePathList_.
    filePathList_ = folders;
    playFileList->Show(folders);
    // The search has set the model by now, so the text tells whether folders were found.
    RefreshText(RecordInfoManager::Model());
}

void SimulationPlayPanel::OnClickButtonHide() {
    ShowPanel(false);
    filePanel->SetActive(false);
}

void SimulationPlayPanel::OnRedPoint(const std::vector<FingerData>& fingers) {
    const Camera& camera = *UIRoot::Instance().Camera();
    // The same depth as the rest of the UI.
    const float depth = camera.WorldToScreen(mainPanel->Owner().WorldPosition()).z;
    // Goes through all points, not through the fingers, so that points of fingers no longer
    // reported are hidden. With two fingers of which the second is up, only the first point shows;
    // fingers beyond the number of points aren't drawn.
    for (std::size_t i = 0; i < redPoints.size(); ++i) {
        UIImage& point = *redPoints[i];
        const bool isDown = i < fingers.size() && fingers[i].down;
        point.SetActive(isDown);
        if (isDown)
            point.rectTransform().SetWorldPosition(camera.ScreenToWorld({fingers[i].x, fingers[i].y, depth}));
    }
}

void RunScenePanel::RunSceneDataIndex::OnRefresh() {
    const auto scene = Entry(panel.scenes_);
    // A row may be refreshed without a scene behind it; it then keeps its text.
    if (!scene) return;
    const std::string date = LobbyTimerFormat::StampToDateTime(scene->bjTime).ToString("yyyy_M_d_H_mm_ss");
    fileNameText->SetText(Format("sceneType : {0}__{1}_BJTime : {2}__filePosition : {3}",
                                 PrintField(shapeOf<SceneType>, &scene->sceneType), scene->content, date,
                                 scene->filePosition));
}

void RunScenePanel::RunSceneDataIndex::OnSelected(bool selected) {
    selectImage->SetActive(selected);
    // Deselecting leaves the index alone, so it keeps naming the row selected last.
    if (selected) panel.selectedIndex_ = Index();
}

void RunScenePanel::OnStart() {
    // Scenes that can't be decoded are logged and left out, so row numbers count scenes_, not
    // ListRunSceneData. If the second of three is damaged, index 1 is the third.
    scenes_.clear();
    for (const FrameData& data : RecordDataMgr::Instance().ListRunSceneData) {
        RunSceneData scene;
        const AnyInputError error = DecodeData(scene, data);
        if (error == AnyInputError::Success)
            scenes_.push_back(std::move(scene));
        else
            GameLogging::Error("Can't read a scene of the recording: {0}",
                               PrintField(shapeOf<AnyInputError>, &error));
    }
}

void RunScenePanel::ContinueReplay() {
    // Ends the pause that was set when this panel was opened; without it the clock would stand
    // still.
    RecordInfoManager::SetModel(Play);
    CloseUI();
}

void RunScenePanel::OnRunBtn() {
    ContinueReplay();
    // The model is Play again before the scene is requested. With an empty list no index is below
    // the size, and the replay just continues where it was.
    if (selectedIndex_ < scenes_.size()) Raise(Event::SimulationPlay_RunSceneInvoke, scenes_[selectedIndex_]);
}

void RunScenePanel::OnCancelBtn() { ContinueReplay(); }
