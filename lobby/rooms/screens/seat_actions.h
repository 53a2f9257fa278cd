#pragma once
#include "core/ui/graphics/ui_image.h"
#include "lobby/profile/name_bar.h"
#include "lobby/rooms/room.h"

// What the seats of all rooms have in common, however a screen draws them. They are those of the current
// room; without one nothing happens.
namespace GameUI::SeatActions {
void MoveTo(int pos);                // the local player takes that seat
void Kick(const Summoner& player);   // after a question
void AllowInvite(const std::string& uid);
void AddFriend(const Summoner& player);
bool PlayerIsMaster();
void SetGray(UIButton& button, bool gray);   // of a seat's menu, with its words

void ShowPlayer(const Summoner& player, UIImage& head, UIImage& frame, UINameBar& name);
int PunishEnd(const Summoner& player);   // until then he may not match, by the lobby's clock; 0: he may
// How long that is still; hidden when he may.
void ShowPunishment(UIText& text, const Summoner& player, bool covered = false);
}   // namespace GameUI::SeatActions
