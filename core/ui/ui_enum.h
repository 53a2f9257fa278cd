#pragma once
#include "base/fields.h"
#include "core/app/user_state.h"

// Enumerations that many screens use.
namespace UIEnum {
enum class Camp : int { CampA, CampB };
enum class SelectHeroStateType : int { SelectHeroState, ReadyState, EnterBSState };

enum class WindowsType : int { Alert, Confirm, ConfirmClose, MatchRoom };

// The urgency of windows that wait for each other; the smallest value comes first.
enum class WindowsPriority : int {
    Error,
    BattleEnd,
    Disconnect,
    FriendInvite,
    BattleInvite,
    GetItem,
    GetSkill,
    SwapRoomSite,
    Default
};

enum class InviteType : int { Friend, Legion, Near, None };
enum class NotesOpenType : int { Normal, TabClick };
enum class NewBirdSignInState : int { Open, Close, RedPoint };
enum class ActivityBtnType : int { FirstRecharge, NewBirdSignIn };
enum class ActionRoom : int { create, join };
}   // namespace UIEnum
