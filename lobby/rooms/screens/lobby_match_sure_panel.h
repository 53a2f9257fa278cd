#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_fx_image.h"
#include "core/ui/lists/ui_list.h"
#include "lobby/rooms/room.h"

namespace GameUI {
// Opponents are found: everybody has to accept in time. Shows how many have.
class LobbyMatchSurePanel : public UIPanelBusinessBase {
public:
    LobbyMatchSurePanel() : LobbyMatchSurePanel(Names()) {}

protected:
    struct Names {
        const char* accept = "AcceptButton";
        const char* acceptText = "AcceptTxt";
        const char* players = "playerList";
        const char* active = "imgHead";
        const char* gray = "imgGray";
        const char* count = "DataText";
        const char* type = "ModelTypeText";
        const char* start = "FXRoot";
        const char* loop = "FXLoop";
        const char* end = "FXEnd";
        const char* turn = "fxLoopTurn";
        bool guide = true;   // the guide for new players is notified
    };

    explicit LobbyMatchSurePanel(const Names& names);

    // Seconds; parts of a full ring.
    static constexpr float RoomMaxTime = 30, ProgressStart = 0.12f, ProgressEnd = 0.88f;
    float progressValue = 0, leftTime = 0;   // position of the ring; seconds left
    bool isMatchEnd = false;                 // the outcome is known, and the countdown has stopped
    Ref<ITimer> playFxEndTimer;

    Ctl<UIText> timeText{this, "TimeText"};
    Ctl<UIButton> acceptButton;

    void OnInit(UIPanel&) override;
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;

    void OnExitUI(bool allAccepted);
    virtual void OnAccepted();   // everybody has accepted
    virtual void RefreshConfirmState();
    virtual int GetTotalCount() const;   // of players
    void SetProgressShow();
    void CloseAfter(int milliseconds);

private:
    // One light for each player: as many are lit as players have accepted, no matter who.
    struct PlayerListItemBusiness : UIListItemBusiness {
        Ctl<UIImage> headImage, grayImage;
        explicit PlayerListItemBusiness(LobbyMatchSurePanel& panel);
        void OnRefresh() override;
        LobbyMatchSurePanel& panel;
    };

    const Names names_;
    Ctl<UIText> dataText, modelTypeText, acceptText;
    Ctl<UIList> playerList;
    Ctl<UIComponent> loopTurnEffect;   // rotates with the end of the ring
    Ctl<UIFxImage> rootImageEffect, loopImageEffect, endImageEffect;
    Ctl<UIImage> ring{this, "Ring", optional};   // for layouts where no effect draws it

    static Ref<MobaRoom::Room> CurRoom();
    static int WithoutComputers(int count);
    static int GetSureCount();
    void ShowConfirmed(bool confirmed);   // whether the player has
    void OnClickAcceptMatch();
    void OnRefreshHeroSlot();
    void OnSureMatchGame();
    void OnReconnectRefreshHeroSlot();
    void OnFXMatch();
    void RemoveFXMatched();
    void SetRing(float value);

    std::int64_t startTime_ = 0;   // by the client's clock
    int slotTotalCount_ = 0, confirmedCount_ = 0;
    Ref<ITimer> timer_;
};

// The window for duels.
class LobbySoloConfirmMatchPanel final : public LobbyMatchSurePanel {
public:
    LobbySoloConfirmMatchPanel();

private:
    int GetTotalCount() const override { return 2; }
};

// The window while the theme SpringFestival lasts (assets/configs/Themes): the ring is a fuse. When everybody
// has accepted, it burns down and a door opens.
class LobbyMatchSurePanel_SpringFestival final : public LobbyMatchSurePanel {
    Ctl<UIFxImage> backEffect{this, "fxBack"}, boomEffect{this, "fxBoom"};
    Ctl<UIComponent> enterNormalButton{this, "btnEnterNormal"}, enterDisableButton{this, "btnEnterDisable"};

    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnAccepted() override;
    void RefreshConfirmState() override;
    void Boom();
    void OpenDoor();

    bool fastFire_ = false;
    float fastFireProgress_ = 0;
    Ref<ITimer> doorTimer_;
};
}   // namespace GameUI
