#pragma once
#include "core/panels/panel.h"
#include "core/start/game_app.h"
#include "core/ui/lists/ui_list.h"
#include "core/ui/lists/ui_page.h"
#include "lobby/common/lobby_data.h"

enum class IntroductionOpener : int { Lobby = 1, Button };   // Lobby: it opens by itself
inline constexpr PanelValue<IntroductionOpener> introductionOpener{"Type"};

namespace GameUI {
// Shows what is new, with one picture on each page. The pages turn by themselves, to the last one and back,
// except while a finger is on them or the web page behind one is open.
class LobbyIntroducePanel final : public UIPanelBusinessBase {
    struct IntroducePageItemBusiness final : PanelRow<LobbyIntroducePanel> {
        using PanelRow::PanelRow;
        void OnRefresh() override;
        void OnClick() override;

    private:
        Ctl<UIImage> contentImage{this, "ContentImg"};
    };

    Ctl<UIPage> page{this, "FuncPage"};
    Ctl<UIList> pageList{this, "Content", rows<IntroducePageItemBusiness>};
    Ctl<UIButton> closeButton{this, "CloseBtn", click<&LobbyIntroducePanel::OnClose>};

    void OnShow() override;
    void OnHide() override { StopTimer(); }
    void OnClose();
    void OnTimerTickCallBack();
    void StartTimer();
    void StopTimer() { GameApp::RemoveTimer(std::exchange(timer_, nullptr)); }
    void OnTouchDown();
    void OnTouchUp();
    void OpenURl(const std::string& url);

    Ref<ITimer> timer_;
    int step_ = 1;                 // to the next page, or back
    bool openedWebPage_ = false;   // by this touch
};
}   // namespace GameUI

// Opens the introduction once the player has entered the lobby, if the server wants that and the player is
// free. False: not now.
struct LobbyIntroducePopUnit {
    static bool OnPop(const std::string& panelName);
};
