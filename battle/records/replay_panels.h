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
    struct SimulationPlayFileIndex final : UIListItemBusiness {
        explicit SimulationPlayFileIndex(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        void OnClear() override { TextFileName->SetText(""); }
        This& panel;
        Ctl<UIText> TextFileName{this, "TextFileName"};
        Ctl<UIImage> SelectImage{this, "SelectImage"};
    };

    void OnStart() override;
    void OnShow() override;
    void OnHide() override;

    void OnClickButtonRec();
    void OnClickButtonPlay();
    void OnClickButtonStop();
    void OnClickButtonSave();
    void OnClickButtonView() { FilePanel->SetActive(!FilePanel->Visiable()); }
    void OnClickButtonFindAssets();
    void OnClickButtonHide();
    void OnClickButtonVersion() { showkey_ = showkey_ < versionPresses ? showkey_ + 1 : 0; }
    void OnClickButtonLeft() { showkey_ = showkey_ == versionPresses ? showkey_ + 1 : 0; }
    void OnClickButtonRight();
    void OnNotBattleTime(UICheckBox&, bool on) { RecordInfoManager::Instance().NotBattleTime = on; }
    void OnAutoBackLobby(UICheckBox&, bool on) { RecordInfoManager::Instance().AutoBackLobby = on; }

    void ShowPanel(bool show);
    void RefreshText(SimulationPlayState mode);
    void SetHiddenButton(bool show);
    void OnUserState(UIEnum::UserState state);
    void OnRedPoint(const std::vector<FingerData>& fingers);
    void OnPlayState(const std::string& text) { PlayState->SetText(text); }
    void OnFindAssetsDone(const std::vector<std::string>& folders);

    static constexpr int versionPresses = 5;
    int showkey_ = 0;   // number of correct presses so far
    std::vector<std::string> filePathList_;

    Ctl<UIComponent> MainPanel{this, "MainPanel"}, FilePanel{this, "FilePanel"};
    Ctl<UIButton> ButtonHide{this, "ButtonHide", click<&This::OnClickButtonHide>},
        ButtonRec{this, "ButtonRec", click<&This::OnClickButtonRec>},
        ButtonPlayBack{this, "ButtonPlayBack", click<&This::OnClickButtonPlay>},
        ButtonStop{this, "ButtonStop", click<&This::OnClickButtonStop>},
        ButtonSave{this, "ButtonSave", click<&This::OnClickButtonSave>},
        ButtonView{this, "ButtonView", click<&This::OnClickButtonView>},
        ButtonFindAssets{this, "ButtonFindAssets", click<&This::OnClickButtonFindAssets>},
        ButtonVersion{this, "ButtonVersion", click<&This::OnClickButtonVersion>},
        ButtonLeft{this, "ButtonLeft", click<&This::OnClickButtonLeft>},
        ButtonRight{this, "ButtonRight", click<&This::OnClickButtonRight>};
    Ctl<UIInputField> InputFieldGameNum{this, "InputFieldGameNum"},
        InputFieldPauseTime{this, "InputFieldPauseTime"}, PLAY_RESOLUTION_X{this, "PLAY_RESOLUTION_X"},
        PLAY_RESOLUTION_Y{this, "PLAY_RESOLUTION_Y"};
    Ctl<UIList> PlayFileScrollView{this, "PlayFileScrollView", rows<SimulationPlayFileIndex>};
    Ctl<UIText> TextState{this, "TextState"}, PlayState{this, "PlayState"};
    Ctl<UICheckBox> NotBattleTime{this, "NotBattleTime", click<&This::OnNotBattleTime>},
        AutoBackLobby{this, "AutoBackLobby", click<&This::OnAutoBackLobby>};
    // Show the recorded fingers.
    CtlRow<UIImage> RedPoints{this, "RedPoint{0}", 10};
};

// Lists the recorded scenes; the replay can continue from each of them.
class RunScenePanel final : public UIPanelBusinessBase {
    struct RunSceneDataIndex final : UIListItemBusiness {
        explicit RunSceneDataIndex(RunScenePanel& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        void OnClear() override { TextFileName->SetText(""); }
        RunScenePanel& panel;
        Ctl<UIText> TextFileName{this, "TextFileName"};
        Ctl<UIImage> SelectImage{this, "SelectImage"};
    };

    void OnStart() override;
    void OnShow() override { uiList->Show(scenes_); }
    void OnRunBtn();
    void OnCancelBtn();
    void GoOn();

    std::vector<RunSceneData> scenes_;
    std::size_t selectedIndex_ = 0;
    Ctl<UIButton> runBtn{this, "runBtn", click<&RunScenePanel::OnRunBtn>},
        cancelBtn{this, "cancelBtn", click<&RunScenePanel::OnCancelBtn>};
    Ctl<UIList> uiList{this, "uiList", rows<RunSceneDataIndex>};
};
}   // namespace GameUI
