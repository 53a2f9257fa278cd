#pragma once
#include "lobby/main/lobby_main_part.h"
#include <deque>

namespace GameUI {
// The main screen's ways into battle. Players who are in a room already are asked what to do with it.
class ModeButtons final : public LobbyMainPart {
    std::deque<Button> modes_;
    Button pushPatternButton{this, "PushPatternBtn", click<&ModeButtons::OnPushPatternBtnClick>};
    Ctl<UIComponent> pushPattern{this, "PushPattern"};   // the fire match's decoration
    Ctl<UIComponent> trainButtonRedImage{this, "imgTrainBtnRed"};

public:
    explicit ModeButtons(const UIPanelBusinessBase& screen);
    void OnStart() override;
    void OnShow() override;

private:
    void OnClickCreateRoom(UIButton& button);
    void OnPushPatternBtnClick();
    void OnFireMatchOpenChanged(bool open);
};
}   // namespace GameUI
