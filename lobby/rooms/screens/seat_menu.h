#pragma once
#include "base/subscriptions.h"
#include "core/ui/ctl.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/ui_button.h"
#include "lobby/players/summoner.h"

namespace GameMsg {
struct FriendRequestMakeFriendResponse;
}   // namespace GameMsg

namespace GameUI {
// The controls in one of a seat's containers.
struct SeatPart : ControlOwner {
    UIContainer* frame = nullptr;
    void Bind(UIComponent& seat, std::string_view name);
    void ShowInFront();   // in front of the other seats, too

private:
    UIComponent* seat_ = nullptr;
};

// What the player can do with another one in the room: remove them, befriend them, and let them invite
// others. A tap beside the menu closes it.
class SeatMenu final : public Object, public SeatPart {
    using This = SeatMenu;

public:
    Callback<void(bool open)> onToggled;

    // After a friend request, its button is replaced by a note for half a minute. With `asksOnce` it stays
    // gray instead, as long as the room is shown.
    SeatMenu(UIComponent& seat, bool asksOnce);

    void SetPlayer(const Ref<Summoner>& player);   // who sits there; null if nobody does
    void OnUpdate();
    void OnHide();
    bool IsOpen() const { return frame->Active(); }
    void Toggle();
    void Close();

private:
    void OnKick();
    void OnAddFriend();
    void OnAllowInvite();
    void OnFriendRequestSent(const GameMsg::FriendRequestMakeFriendResponse& answer);
    void OnFriendRefresh();

    Ctl<UIButton> closeButton{this, "ButtonClose", click<&This::Close>},
        kickButton{this, "ButtonKick", click<&This::OnKick>},
        addFriendButton{this, "ButtonAddFriend", click<&This::OnAddFriend>},
        permissionsButton{this, "ButtonQuanxian", click<&This::OnAllowInvite>};
    Ctl<UIComponent> sendAddFriend{this, "SendAddFriend"};
    Ctl<UIText> friendTimeText{this, "FriendTime", optional};

    const bool asksOnce_;
    bool hasRequestedFriend_ = false;
    Ref<Summoner> player_;
    Subscriptions listening_;
};
}   // namespace GameUI
