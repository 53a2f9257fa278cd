/*
 * Passes the player's choice of rune page and rune skill on, and tells the screen when to draw
 * again. It keeps no state of its own: the current hero and page are read from OwnChoice() at each
 * call.
 */
#include "lobby/select/select_rune_delegate.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/select/events.h"
#include "lobby/select/own_choice.h"
#include "net/ask_lobby.h"
#include "protocol/messages/runes.h"

void BattleRoomSelectRuneDelegate::OnShow() {
    Listen<&BattleRoomSelectRuneDelegate::OnRoom>(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW);
    Listen<&BattleRoomSelectRuneDelegate::OnRoom>(LobbyEvent::ROOM_RECONNECT_UPDATE_ROOMVIEW);
    Raise(LobbyEvent::SELECT_RUNEPAGE_INIT, this);   // the pages have been known since the lobby opened
}

// Raised for each room update or reconnection, even if neither hero nor page has changed, since no
// earlier values are kept to compare with.
void BattleRoomSelectRuneDelegate::OnRoom() { Raise(LobbyEvent::SELECT_RUNEPAGE_CHANGE, this); }
int BattleRoomSelectRuneDelegate::CurrentHeroId() const { return OwnChoice().HeroId(); }
int BattleRoomSelectRuneDelegate::CurrentRunePage() const { return OwnChoice().RunePageId(); }

void BattleRoomSelectRuneDelegate::SelectedPage(int page) {
    // Tapping the page already in use sends nothing.
    if (page != CurrentRunePage())
        MobaRoom::RoomHelper::SendSelected(MobaRoom::ConfirmDataType::runePageId, page);
}

void BattleRoomSelectRuneDelegate::SelectedRuneSkillId(int page, int skillId) {
    if (skillId == 0) return;
    AskLobbyInTurn<&GameMsg::RuneUsePassiveSkillRequest::PageId,
                   &GameMsg::RuneUsePassiveSkillRequest::SkillId>(page, skillId);
}
