#pragma once
#include "core/panels/panel.h"
#include "core/ui/ui_list_item.h"
#include "lobby/players/summoner.h"
#include "lobby/profile/rank_names.h"

namespace GameUI {
// What the rows of friends and of those who could become some have in common.
struct PlayerRow {
    // Shows a player's head, of the table or a photo, in place of the one before.
    static void ShowHead(UIImage& head, const std::string& path);
    static void ShowHead(UIImage& head, int headId);
    static void ShowHeadBox(UIImage& frame, int headBoxId);
    static void ShowHead(UIImage& head, UIImage& frame, int headId, int headBoxId) {
        ShowHead(head, headId);
        ShowHeadBox(frame, headBoxId);
    }
    static void SetGray(UIText& text, bool gray);   // or white

    static void ShowNameplate(const std::string& uid);   // who that is
    static void ConfirmDelete(const Ref<Summoner>& known);
};
}   // namespace GameUI
