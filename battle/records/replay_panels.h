#pragma once
#include "battle/records/record_info.h"
#include "core/panels/panel.h"
#include "core/ui/forms/ui_check_box.h"
#include "core/ui/forms/ui_input_field.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/ui_enum.h"

// Lets testers record and replay, before the login. It is opened with three small buttons: press the first
// one five times, then the left and the right one.
class SimulationPlayPanel final : public GameUI::UIPanelBusinessBase {
    using This = SimulationPlayPanel;
    struct SimulationPlayFileIndex final : GameUI::UIListItemBusiness {
        explicit SimulationPlayFileIndex(This& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        void OnClear() override { TextFileName->SetText(""); }
        This& panel;
        GameUI::Ctl<GameUI::UIText> TextFileName{this, "TextFileName"};
        GameUI::Ctl<GameUI::UIImage> SelectImage{this, "SelectImage"};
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
    void OnNotBattleTime(GameUI::UICheckBox&, bool on) { RecordInfoManager::Instance().NotBattleTime = on; }
    void OnAutoBackLobby(GameUI::UICheckBox&, bool on) { RecordInfoManager::Instance().AutoBackLobby = on; }

    void ShowPanel(bool show);
    void RefreshText(SimulationPlayState mode);
    void SetHiddenButton(bool show);
    void OnUserState(UIEnum::UserState state, UIEnum::UserState);
    void OnRedPoint(const std::vector<FingerData>& fingers);
    void OnPlayState(const std::string& text) { PlayState->SetText(text); }
    void OnFindAssetsDone(const std::vector<std::string>& folders);

    static constexpr int versionPresses = 5;
    int showkey_ = 0;   // number of correct presses so far
    std::vector<std::string> filePathList_;

    GameUI::Ctl<GameUI::UIComponent> MainPanel{this, "MainPanel"}, FilePanel{this, "FilePanel"};
    GameUI::Ctl<GameUI::UIButton> ButtonHide{this, "ButtonHide", GameUI::click<&This::OnClickButtonHide>},
        ButtonRec{this, "ButtonRec", GameUI::click<&This::OnClickButtonRec>},
        ButtonPlayBack{this, "ButtonPlayBack", GameUI::click<&This::OnClickButtonPlay>},
        ButtonStop{this, "ButtonStop", GameUI::click<&This::OnClickButtonStop>},
        ButtonSave{this, "ButtonSave", GameUI::click<&This::OnClickButtonSave>},
        ButtonView{this, "ButtonView", GameUI::click<&This::OnClickButtonView>},
        ButtonFindAssets{this, "ButtonFindAssets", GameUI::click<&This::OnClickButtonFindAssets>},
        ButtonVersion{this, "ButtonVersion", GameUI::click<&This::OnClickButtonVersion>},
        ButtonLeft{this, "ButtonLeft", GameUI::click<&This::OnClickButtonLeft>},
        ButtonRight{this, "ButtonRight", GameUI::click<&This::OnClickButtonRight>};
    GameUI::Ctl<GameUI::UIInputField> InputFieldGameNum{this, "InputFieldGameNum"},
        InputFieldPauseTime{this, "InputFieldPauseTime"}, PLAY_RESOLUTION_X{this, "PLAY_RESOLUTION_X"},
        PLAY_RESOLUTION_Y{this, "PLAY_RESOLUTION_Y"};
    GameUI::Ctl<GameUI::UIList> PlayFileScrollView{this, "PlayFileScrollView",
                                                   GameUI::rows<SimulationPlayFileIndex>};
    GameUI::Ctl<GameUI::UIText> TextState{this, "TextState"}, PlayState{this, "PlayState"};
    GameUI::Ctl<GameUI::UICheckBox> NotBattleTime{this, "NotBattleTime",
                                                  GameUI::click<&This::OnNotBattleTime>},
        AutoBackLobby{this, "AutoBackLobby", GameUI::click<&This::OnAutoBackLobby>};
    // Show the recorded fingers.
    GameUI::CtlRow<GameUI::UIImage> RedPoints{this, "RedPoint{0}", 10};
};

// Lists the recorded scenes; the replay can continue from each of them.
class RunScenePanel final : public GameUI::UIPanelBusinessBase {
    struct RunSceneDataIndex final : GameUI::UIListItemBusiness {
        explicit RunSceneDataIndex(RunScenePanel& panel) : panel(panel) {}
        void OnRefresh() override;
        void OnSelected(bool selected) override;
        void OnClear() override { TextFileName->SetText(""); }
        RunScenePanel& panel;
        GameUI::Ctl<GameUI::UIText> TextFileName{this, "TextFileName"};
        GameUI::Ctl<GameUI::UIImage> SelectImage{this, "SelectImage"};
    };

    void OnStart() override;
    void OnShow() override { uiList->Show(listData_); }
    void OnRunBtn();
    void OnCancelBtn();
    void GoOn();

    std::vector<RunSceneData> listData_;
    std::size_t selectedIndex_ = 0;
    GameUI::Ctl<GameUI::UIButton> runBtn{this, "runBtn", GameUI::click<&RunScenePanel::OnRunBtn>},
        cancelBtn{this, "cancelBtn", GameUI::click<&RunScenePanel::OnCancelBtn>};
    GameUI::Ctl<GameUI::UIList> uiList{this, "uiList", GameUI::rows<RunSceneDataIndex>};
};
