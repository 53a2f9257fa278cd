#pragma once
#include "core/panels/panel.h"
#include "core/ui/effects/ui_clock_text.h"
#include "core/ui/effects/ui_fx_image.h"
#include "lobby/rooms/room.h"

class PageUniverse;

namespace GameUI {
// A small bar that stays visible on every page while the player is in a room: the kind of room, its clock,
// and buttons to return to it and to leave it.
class LobbyRoomBaseShrinkingPanel : public UIPanelBusinessBase {
protected:
    enum class ViewState { Shrinking, Viewing };   // on another page; on the room's page

    Ctl<UIComponent> bar{this, "Bar"};
    Ctl<UIText> tipTitleText{this, "TipTitle"}, clockText{this, "ClockText"};
    Ctl<UIImage> bgImage{this, "bg"};
    Ctl<UIFxImage> effectRoot{this, "FXRoot"}, matchingEffect{this, "FxMatching"};
    Ctl<UIButton> mainButton{this, "MainButton", click<&LobbyRoomBaseShrinkingPanel::OnClickMain>},
        closeButton{this, "CloseButton", click<&LobbyRoomBaseShrinkingPanel::OnClickClose>},
        roomButton{this, "RoomButton", click<&LobbyRoomBaseShrinkingPanel::OnClickBack>};
    std::int64_t startTimes = 0;   // start of the clock, see UIClockText

    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;

    void OnClickMain();
    void OnClickBack();
    virtual void OnClickClose() = 0;
    virtual void SetViewState(ViewState state);
    virtual std::string GetRoomTypeKey() const = 0;
    // The event that shows the room again.
    virtual EventWith<MobaRoom::RoomFSMArgs, MobaRoom::Room> RoomViewEvent() const = 0;

    static Ref<MobaRoom::Room> CurRoom();
    static bool Focus();   // whether the player is on a room's page
    void PlaceBar();
    void OnSetRoomClock();

private:
    UIClockText* Clock() const { return clockText->Owner().Get<UIClockText>(); }
    static const PageUniverse* Page();   // the visible page
    void OnSubstitutionMaster();

    bool lastFocus_ = false;
    const PageUniverse* placedPage_ = nullptr;   // only for comparison
    int framesOnPage_ = 0;
};

// Shown during the search for opponents: how long it has taken so far.
class LobbyMatchPanel final : public LobbyRoomBaseShrinkingPanel {
    void OnShow() override;
    void OnHide() override;
    void OnUpdate() override;
    void OnClickClose() override;
    void SetViewState(ViewState state) override;
    std::string GetRoomTypeKey() const override;
    EventWith<MobaRoom::RoomFSMArgs, MobaRoom::Room> RoomViewEvent() const override;
    void OnStartMatch();
};

// Shown while players gather: how long the room will stay open.
class LobbyTimeSurplusPanel final : public LobbyRoomBaseShrinkingPanel {
    void OnStart() override;
    void OnShow() override;
    void OnClickClose() override;
    std::string GetRoomTypeKey() const override;
    EventWith<MobaRoom::RoomFSMArgs, MobaRoom::Room> RoomViewEvent() const override;
    void OnUaPlay();
    void OnTime();
};
}   // namespace GameUI
