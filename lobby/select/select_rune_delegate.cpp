#include "lobby/select/select_rune_delegate.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/select/own_choice.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/runes.h"
#include "net/net_manager.h"

int BattleRoomSelectRuneDelegate::CurrentHeroId() const { return OwnChoice().HeroId(); }
int BattleRoomSelectRuneDelegate::CurrentRunePage() const { return OwnChoice().RunePageId(); }

void BattleRoomSelectRuneDelegate::SelectedPage(int page) {
    if (page != CurrentRunePage())
        MobaRoom::RoomHelper::SendSelected(MobaRoom::ConfirmDataType::runePageId, page);
}
void BattleRoomSelectRuneDelegate::SelectedRuneSkillId(int skillId) {
    if (skillId == 0) return;
    GameMsg::RuneUsePassiveSkillRequest request;
    request.PageId = CurrentRunePage();
    request.SkillId = skillId;
    NetManager::Instance().SendToServerLobbyProtocol(GameMsg::ELobbyMsgProto::RuneUsePassiveSkill, request,
                                                     PackageType::PKG_DATA, true);
}
