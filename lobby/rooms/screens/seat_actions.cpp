/*
 * Carries out what a seat's menu asks for and fills a seat's display. Changes to the room are
 * raised as events on the current room and do nothing when there is none, while the display
 * methods work on widgets the caller passes in. No state is kept between calls.
 */
#include "lobby/rooms/screens/seat_actions.h"
#include "core/panels/windows/window.h"
#include "core/start/game_app.h"
#include "core/ui/ui_tools.h"
#include "engine/text/localization.h"
#include "lobby/friends/screens/lobby_friend_tip_info_panel.h"
#include "lobby/friends/screens/player_row.h"
#include "lobby/friends/summoner_arena.h"
#include "lobby/items/prop_status.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_mgr.h"

namespace GameUI {
using namespace MobaRoom;

template <class E, class Args> static void RaiseRoomEvent(EventWith<E, Room> event, Args args) {
    if (const Ref<Room> room = RoomMgr::Instance().CurRoom()) room->RaiseEvent(event, args);
}

void SeatActions::MoveTo(int pos) {
    if (const Ref<Room> room = RoomMgr::Instance().CurRoom())
        room->RaiseEvent(RoomEventDefine::ROOM_SELF_SWITCH_POS_REQUEST,
                         RoomSwapArgs{.originPos = room->RoomInfo->PlayerSeatIndex(), .newPos = pos});
}

void SeatActions::Kick(const Summoner& player) {
    // Only the uid is captured, because the answer comes later, when the player's reference may no
    // longer be valid.
    const auto kick = [uid = player.InstanceID()](bool agreed) {
        const Ref<Room> room = RoomMgr::Instance().CurRoom();
        // The seat is looked up after the answer, so a player who has moved from seat 3 to 6
        // meanwhile is still found.
        const int pos = agreed && room ? room->RoomInfo->SummonerSeatIndex(uid) : -1;   // may have left
        if (pos >= 0) RaiseRoomEvent(RoomEventDefine::ROOM_KICK_PLAYER_REQUEST, RoomPosArgs{.pos = pos});
    };
    // The text is already translated, hence fromLanguage is false.
    Window::Confirm(LocalText("Room.CustomRoomTip2", player.SummonerInfo->Name),
                    {.okCallback = kick, .fromLanguage = false});
}

void SeatActions::AllowInvite(const std::string& uid) {
    RaiseRoomEvent(RoomEventDefine::ROOM_OPEN_INVITE_MISSION_REQUEST, RoomMasterArgs{.masterUid = uid});
}

void SeatActions::AddFriend(const Summoner& player) {
    AskToBeFriend(player.InstanceID(), player.SummonerInfo->Name);
}

// False as long as there is no player data.
bool SeatActions::PlayerIsMaster() {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    return player && player->IsMaster();
}

void SeatActions::ShowPlayer(const Summoner& player, UIImage& head, UIImage& frame, UINameBar& name) {
    const PlayerLook look = player.SummonerInfo->Look();
    PlayerRow::ShowHead(head, frame, look);
    name.SetPlayer(look);
    name.SetSeatColor(player.IsPlayer());
}

// The player's own end time comes from the prop status, that of others from their summoner info.
int SeatActions::PunishmentEnd(const Summoner& player) {
    return player.IsPlayer() ? PropStatusManager::Instance().GetPunishTime()
                             : player.SummonerInfo->PunishTime;
}

void SeatActions::ShowPunishment(UIText& text, const Summoner& player, bool covered) {
    const int punishedUntil = PunishmentEnd(player);
    // With an end at 1000, the text shows up to second 999 and is gone at 1000.
    const bool shown = !covered && punishedUntil - Clocks::Lobby().NowSeconds() >= 1;
    text.SetText(shown ? SummonerHelper::GetSummonerPunishTime(player.SummonerState, punishedUntil) : "");
    text.SetActive(shown);
}

void SeatActions::SetGray(UIButton& menuButton, bool gray) {
    UITools::SetButtonGray(&menuButton, gray);
    // A button without a label is fine. The fade takes no time, so the label changes at once.
    if (auto* const label = UITools::FindChild<UIText>("Label", menuButton))
        label->CrossFadeAlpha(gray ? 0.4f : 1, 0, true);
}
}   // namespace GameUI
