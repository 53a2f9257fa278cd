#pragma once
#include "core/panels/panel.h"
#include "core/ui/ui_list_item.h"
#include "lobby/players/summoner.h"
#include "lobby/profile/rank_names.h"

namespace GameUI {
// Helpers for rows of friends and possible friends.
struct PlayerRow {
    // Shows a player's portrait, from the table or a photo, instead of the previous one.
    static void ShowHead(UIImage& head, const std::string& path);
    static void ShowHead(UIImage& head, int headId);
    static void ShowHeadBox(UIImage& frame, int headBoxId);

    static void ShowHead(UIImage& head, UIImage& frame, const PlayerLook& player) {
        ShowHead(head, player.lookFace);
        ShowHeadBox(frame, player.headFrame);
    }

    static void SetGray(UIText& text, bool gray);   // white if not gray

    static void ShowNameplate(const std::string& uid);   // opens the player's nameplate
    static void ConfirmDelete(const Ref<Summoner>& player);
};
}   // namespace GameUI
