#pragma once
#include "core/unused/view_models.h"

// Not used yet: players gather in the rooms of lobby/rooms/.

// What room screens show, as controls that a layout can contain, for plug-ins that draw such screens
// themselves. The client's own rows read their room directly.
namespace ViewModel {

struct VMCustomRoomSeat {   // a player's
    std::string name;
    int sex = 0, vipLevel = 0, headGear = 0;
    int auth = 0;   // the plate behind the name; 1: that of voice actors
    std::string lookFacePath;
    bool headBtnActive = false;
    std::string danGradeStr;
    bool hasActive = false, emptyActive = false, chatBubbleActive = false;
    std::string chatStr;
    bool punishActive = false;
    std::string punishStr;
    bool addFriend = false, kickOut = false, invitePermissions = false;   // available buttons
    bool swapBtnActive = false, masterFlagActive = false, tipActive = false;
};

struct VMCustomObserverSeat {
    std::string lookFacePath;
    bool headBtnActive = false, iconActive = false, textActive = false, switchBtnActive = false,
         swapBtnActive = false, masterFlagActive = false, unlockSeatActive = false;
    bool showHintLock = false;   // unlocking only shows a hint that the seat isn't open
    bool kickOut = false, addFriend = false, invitePermissions = false;
    bool tip1Active = false, tip2Active = false;   // the player's menu; the master's menu for an empty seat
    bool showTip2 = false;                         // the seat's button opens the second menu
};

class VMLobbyCustomRoom final : public Base::ViewModelBase {
public:
    std::string title;
    std::vector<VMCustomRoomSeat> seats;   // five blue ones, five red ones
    std::vector<VMCustomObserverSeat> observerSeats;
    bool closeTipBtnActive = false;
    std::string observerSeatStr;
};

struct VMMatchRoomSeat {
    std::string name, lookFacePath;
    int vipLevel = 0, sex = 0, auth = 0, headGear = 0;
    bool punishActive = false;
    std::string punishStr;
    bool selfActive = false, otherActive = false, hasActive = false, emptyActive = false;
    Vector3 hasScale;
    bool addFriend = false, kickOut = false, invitePermissions = false, masterFlagActive = false;
};

class VMLobbyMatchRoom final : public Base::ViewModelBase {
public:
    std::string title, refloatStr;
    std::vector<VMMatchRoomSeat> seats;   // the player's own is in the middle
};
}   // namespace ViewModel
