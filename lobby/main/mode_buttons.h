#pragma once
#include "lobby/main/lobby_main_part.h"
#include <deque>

// The main screen's ways into battle. Players who are in a room already are asked what to do with it.
class ModeButtons final : public LobbyMainPart {
    std::deque<Button> modes_;
    Button pushPatternBtn{this, "PushPatternBtn", GameUI::click<&ModeButtons::OnPushPatternBtnClick>};
    Ctl<GameUI::UIComponent> pushPattern{this, "PushPattern"};   // the fire match's decoration
    Ctl<GameUI::UIComponent> imgTrainBtnRed{this, "imgTrainBtnRed"};

public:
    explicit ModeButtons(const GameUI::UIPanelBusinessBase& screen);
    void OnStart() override;
    void OnShow() override;

private:
    void OnClickCreateRoom(GameUI::UIButton& button);
    void OnPushPatternBtnClick();
    void OnFireMatchOpenChanged(bool open, bool);
};
