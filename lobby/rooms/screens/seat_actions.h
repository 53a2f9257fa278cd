#pragma once
#include "core/ui/graphics/ui_image.h"
#include "core/ui/ui_button.h"
#include "lobby/profile/name_bar.h"
#include "lobby/rooms/room.h"

// What the seats of all rooms have in common, however a screen draws them. Everything applies to the current
// room; without one nothing happens.
namespace GameUI::SeatActions {
void MoveTo(int pos);                // the local player takes that seat
void Kick(const Summoner& player);   // after a confirmation
void AllowInvite(const std::string& uid);
void AddFriend(const Summoner& player);
bool PlayerIsMaster();

void ShowPlayer(const Summoner& player, UIImage& head, UIImage& frame, UINameBar& name);
int PunishmentEnd(const Summoner& player);   // when they may join matches again, by the lobby's clock; 0: now
// Shows how long the player may not join matches; hidden if they may.
void ShowPunishment(UIText& text, const Summoner& player, bool covered = false);
void SetGray(UIButton& menuButton, bool gray);   // also fades its label
}   // namespace GameUI::SeatActions
