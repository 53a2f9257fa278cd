#pragma once
#include "core/app/user_state.h"
#include "core/ui/lists/ui_attach_content.h"
#include "lobby/rooms/screens/lobby_arena_base_panel.h"

enum class ERuleType : int;

namespace GameUI {
// A room's screen with seats: the map, the members, whom to invite, and the chat.
class LobbyArenaBaseRoomPanel : public LobbyArenaBasePanel {
protected:
    Ctl<UIText> mapNameText{this, "TextMapName"};
    Ctl<UIAttachContent> tenantContent{this, "TenantSlotScroller", optional};   // other screens use lists
    Ctl<UIComponent> refereeContent{this, "RefereeContent", optional};   // contains the referees' seats
    Ctl<UIButton> closeSpeedyButton{this, "CloseSpeedyBtn",
                                    click<&LobbyArenaBaseRoomPanel::OnCloseSpeedyBtnClick>};
    Ctl<UIButton> shareRoomLinkButton{this, "BtnShareRoomLink",
                                      click<&LobbyArenaBaseRoomPanel::OnClickShareRoom>};

    struct Look {
        const char* titleKey;                         // of the bar's title; empty: none
        std::optional<UIEnum::UserState> userState;   // the player's state on this screen; none: unchanged
        int seats = 0;                                // of tenantContent
    };

    explicit LobbyArenaBaseRoomPanel(const Look& look) : look_(look) {}

    void OnInit(UIPanel& panel) override;
    void OnStart() override;
    void OnShow() override;
    void OnHide() override;

    virtual void RefreshSeats() {
        if (tenantContent) tenantContent->RefreshAll();
    }

    void OnSetDefaultView() override;
    void OnRefreshHeroSlot() override { OnSetDefaultView(); }
    void OnSubstitutionMaster() override { LobbyArenaBaseRoomPanel::OnSetDefaultView(); }
    void OnReconnectRefreshHeroSlot() override;
    void OnMatchStateChange(bool matching) override;
    static ERuleType Rule();   // of the room's mode; Unknown if there is none
    void OnClickRule();

private:
    void OnClickShareRoom();
    void OnCloseSpeedyBtnClick();
    void OnRefreshSpeedyView();

    const Look look_;
    Ref<UIImage> shareImage_;
    bool isMatching_ = false;
};

// Shows a room's other panels inside its screen, each at its mount.
void ShowRoomParts(UIPanelBusinessBase& room,
                   std::initializer_list<std::pair<const char*, const char*>> panelsAndMounts);
}   // namespace GameUI
