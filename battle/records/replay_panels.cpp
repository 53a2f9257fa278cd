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
    TextFileName->SetText(std::string(FileManager::GetFullName(*Entry(panel.filePathList_))));
}
void SimulationPlayPanel::SimulationPlayFileIndex::OnSelected(bool selected) {
    SelectImage->SetActive(selected);
    if (selected) Raise(Event::SimulationPlay_SelectFilePath, *Entry(panel.filePathList_));
}

void SimulationPlayPanel::OnStart() {
    InputFieldGameNum->SetText("1");
    InputFieldPauseTime->SetText("");
    MainPanel->SetActive(false);
    FilePanel->SetActive(false);
    for (const auto& point : RedPoints) point->SetActive(false);
}
void SimulationPlayPanel::OnShow() {
    RefreshText(NONE);
    PlayState->SetText("");
    UserInfoManager::Instance().UserState.AddListener(
        whileShown.bind<&SimulationPlayPanel::OnUserState>(this));
    Listen<&SimulationPlayPanel::OnRedPoint>(Event::SimulationPlay_RedPoint);
    Listen<&SimulationPlayPanel::OnPlayState>(Event::SimulationPlay_PlayState);
    Listen<&SimulationPlayPanel::SetHiddenButton>(Event::SimulationPlay_Btn);
}
void SimulationPlayPanel::OnHide() {
    RecordHelper::RecSettingConfig(SettingMgr::Instance().CurrentSetting());
}

void SimulationPlayPanel::ShowPanel(bool show) {
    MainPanel->SetActive(show);
    RefreshText(RecordInfoManager::Model());
}
void SimulationPlayPanel::RefreshText(SimulationPlayState mode) {
    TextState->SetText(PrintField(shapeOf<SimulationPlayState>, &mode));
}
void SimulationPlayPanel::OnUserState(UIEnum::UserState state) {
    SetHiddenButton(state == UIEnum::UserState::Login);
}
void SimulationPlayPanel::SetHiddenButton(bool show) {
    for (const auto* const button : {&ButtonVersion, &ButtonLeft, &ButtonRight}) (*button)->SetActive(show);
}
void SimulationPlayPanel::OnClickButtonRight() {
    const bool opens = showkey_ == versionPresses + 1;
    showkey_ = 0;
    if (opens) ShowPanel(!MainPanel->Visiable());
}

void SimulationPlayPanel::OnClickButtonRec() {
    Raise(Event::SimulationPlay_OnRec);
    RefreshText(Rec);
}
void SimulationPlayPanel::OnClickButtonPlay() {
    const auto number = [](const Ctl<UIInputField>& field) {
        return parseNumber<int>(field->Text()).value_or(0);
    };
    Info().GameNum = number(InputFieldGameNum);
    Info().PauseTime = number(InputFieldPauseTime);
    Info().PLAY_RESOLUTION = {float(number(PLAY_RESOLUTION_X)), float(number(PLAY_RESOLUTION_Y))};
    PlayStateCallback told = [this](SimulationPlayState state) {
        RefreshText(state);
        if (state != Play) return;
        OnClickButtonHide();
        Core()->UI().Hide("WinMoniSDKPanel");
    };
    Raise(Event::SimulationPlay_OnPlay, EventArg::Record(told));
}
void SimulationPlayPanel::OnClickButtonStop() {
    Raise(Event::SimulationPlay_OnStop);
    RefreshText(NONE);
}
void SimulationPlayPanel::OnClickButtonSave() { Raise(Event::SimulationPlay_OnSave); }
void SimulationPlayPanel::OnClickButtonFindAssets() {
    TextState->SetText("Finding...");
    std::function found = [this](const std::vector<std::string>& folders) { OnFindAssetsDone(folders); };
    Raise(Event::SimulationPlay_FindAssets, EventArg::Record(found));
}
void SimulationPlayPanel::OnFindAssetsDone(const std::vector<std::string>& folders) {
    filePathList_ = folders;
    PlayFileScrollView->Show(folders);
    RefreshText(RecordInfoManager::Model());
}
void SimulationPlayPanel::OnClickButtonHide() {
    ShowPanel(false);
    FilePanel->SetActive(false);
}

void SimulationPlayPanel::OnRedPoint(const std::vector<FingerData>& fingers) {
    const Camera& camera = *UIRoot::Instance().Camera();
    // The same depth as the rest of the UI.
    const float depth = camera.WorldToScreen(MainPanel->Owner().WorldPosition()).z;
    for (std::size_t i = 0; i < RedPoints.size(); ++i) {
        UIImage& point = *RedPoints[i];
        const bool seen = i < fingers.size() && fingers[i].down;
        point.SetActive(seen);
        if (seen)
            point.rectTransform().SetWorldPosition(camera.ScreenToWorld({fingers[i].x, fingers[i].y, depth}));
    }
}

void RunScenePanel::RunSceneDataIndex::OnRefresh() {
    const auto scene = Entry(panel.scenes_);
    if (!scene) return;
    const std::string date = LobbyTimerFormat::StampToDateTime(scene->bjTime).ToString("yyyy_M_d_H_mm_ss");
    TextFileName->SetText(Format("sceneType : {0}__{1}_BJTime : {2}__filePosition : {3}",
                                 PrintField(shapeOf<SceneType>, &scene->sceneType), scene->content, date,
                                 scene->filePosition));
}
void RunScenePanel::RunSceneDataIndex::OnSelected(bool selected) {
    SelectImage->SetActive(selected);
    if (selected) panel.selectedIndex_ = std::size_t(Index());
}

void RunScenePanel::OnStart() {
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
void RunScenePanel::GoOn() {
    RecordInfoManager::SetModel(Play);
    CloseUI();
}
void RunScenePanel::OnRunBtn() {
    GoOn();
    if (selectedIndex_ < scenes_.size()) Raise(Event::SimulationPlay_RunSceneInvoke, scenes_[selectedIndex_]);
}
void RunScenePanel::OnCancelBtn() { GoOn(); }
