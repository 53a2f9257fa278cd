#include "lobby/select/select_rune_delegate.h"
#include "lobby/rooms/events.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/select/events.h"
#include "lobby/select/own_choice.h"
#include "net/ask_lobby.h"
#include "net/messages/runes.h"
#include "net/recovery/events.h"

using This = BattleRoomSelectRuneDelegate;

void This::OnShow() {
    Listen<&This::OnRoom>(LobbyEvent::ROOM_POS_INFO_UPDATE_VIEW);
    Listen<&This::OnRoom>(LobbyEvent::ROOM_RECONNECT_UPDATE_ROOMVIEW);
    Raise(LobbyEvent::SELECT_RUNEPAGE_INIT, this);   // the pages have been known since the lobby opened
}
void This::OnRoom() { Raise(LobbyEvent::SELECT_RUNEPAGE_CHANGE, this); }
int This::CurrentHeroId() const { return OwnChoice().HeroId(); }
int This::CurrentRunePage() const { return OwnChoice().RunePageId(); }

void This::SelectedPage(int page) {
    if (page != CurrentRunePage())
        MobaRoom::RoomHelper::SendSelected(MobaRoom::ConfirmDataType::runePageId, page);
}
void This::SelectedRuneSkillId(int page, int skillId) {
    if (skillId == 0) return;
    AskLobbyInTurn<&GameMsg::RuneUsePassiveSkillRequest::PageId,
                   &GameMsg::RuneUsePassiveSkillRequest::SkillId>(page, skillId);
}
