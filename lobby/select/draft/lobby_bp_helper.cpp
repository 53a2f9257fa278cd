/*
 * Sends the local player's draft requests to the lobby, and answers questions about the current
 * draft room. A request method fills in its message and hands it, with four message ids, to Send,
 * which chooses the id by the room's type and adds the room's id. Only the question about another
 * player's skins takes a different path. The remaining functions translate camps, find the player
 * to show, and open, close or reset the draft's panels and data; they keep no state of their own
 * and read the managers each time.
 */
#include "lobby/select/draft/lobby_bp_helper.h"
#include "core/app/core_util.h"
#include "core/app/user_info_manager.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/records/battle_statistics.h"
#include "lobby/rooms/room_helper.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/observe_delegates.h"
#include "lobby/select/referee.h"
#include "lobby/select/select_pet_delegate.h"
#include "net/ask_lobby.h"
#include "protocol/messages/ban_pick.h"

using namespace GameMsg;
using namespace MobaRoom;
namespace Id = ELobbyMsgProto;

namespace {
Ref<Room> CurRoom() { return RoomMgr::Instance().CurRoom(); }

// The position in this list ties a room type to its id in each call of Send. CompetitionBp is at
// index 2, so a ban there goes out as Bp_CpRoom_FoibidHero. A new type needs an id at the same
// position in each call: the compiler accepts a shorter list and fills the rest with 0.
constexpr RoomType types[] = {RoomType::T5V5_RANK_BP, RoomType::T5V5_RANK_BP_CUSTOM, RoomType::CompetitionBp,
                              RoomType::CpCustomBp};
using Ids = int[std::size(types)];   // one request's ids, in the order of `types`

// A missing room gives the same end iterator as a type that isn't listed, so one test drops the
// request in both cases. The request isn't const because the room's id is written into it here.
template <class Request> void Send(const Ids& ids, Request& request, bool waitsForResponse) {
    const Ref<Room> room = CurRoom();
    const auto type = room ? std::ranges::find(types, room->RoomInfo->Type) : std::end(types);
    if (type == std::end(types)) return;
    request.RoomId = room->InstanceID();
    SendToLobby(ids[type - types], request, waitsForResponse);
}
}   // namespace

void LobbyBPHelper::RequestBanHero(int heroId) {
    BPRequestBanHero request;
    request.HeroId = heroId;
    Send({Id::BP_LadderHandler_BanHeroSelect, Id::BP_RoomHandler_BanHeroSelect, Id::Bp_CpRoom_FoibidHero,
          Id::Bp_Custom_CpRoom_ForbidHero},
         request, false);
}

void LobbyBPHelper::RequestConfirmBanHero(int heroId) {
    BPRequestConfirmBanHero request;
    request.HeroId = heroId;
    Send({Id::BP_LadderHandler_BanHeroConfirm, Id::BP_RoomHandler_BanHeroConfirm,
          Id::Bp_CpRoom_ConfirmForbidHero, Id::Bp_Custom_CpRoom_ConfirmForbidHero},
         request, false);
}

void LobbyBPHelper::RequestAdvanceHero(int heroId, LobbyBPDefine::BPWantBanPick operate) {
    BPRequestAdvanceHero request;
    request.HeroId = heroId;
    request.Operate = operate;
    request.Data1 = WinRate(heroId);
    Send({Id::BP_LadderHandler_AdvanceHero, Id::BP_RoomHandler_AdvanceHero, Id::Bp_CpRoom_AdvanceHero,
          Id::Bp_Custom_CpRoom_AdvanceHero},
         request, true);
}

// The hero isn't named in the message; heroId only serves to look up the win rate sent along with
// it.
void LobbyBPHelper::RequestSwapHero(const std::string& targetUid, int heroId) {
    BPRequestSwapHero request;
    request.TargetId = targetUid;
    request.Data1 = WinRate(heroId);
    Send({Id::BP_LadderHandler_RequestSwapHero, Id::BP_RoomHandler_RequestSwapHero, Id::Bp_CpRoom_ReqSwapHero,
          Id::Bp_Custom_CpRoom_ReqSwapHero},
         request, true);
}

void LobbyBPHelper::ResponseSwapHero(bool agree) {
    BPRequestAgreeSwapHero request;
    request.Agree = agree;
    Send({Id::BP_LadderHandler_AgreeSwapHero, Id::BP_RoomHandler_AgreeSwapHero, Id::Bp_CpRoom_RespSwapHero,
          Id::Bp_Custom_CpRoom_RespSwapHero},
         request, true);
}

// This doesn't pass through Send, so neither the room nor its type is checked here.
void LobbyBPHelper::RequestHeroSkin(const std::string& uid, int heroId) {
    AskLobbyInTurn<&BPRuquestHeroSkins::TargetId, &BPRuquestHeroSkins::HeroId>(uid, heroId);
}

// A step camp of -1 counts as the player's own camp. Otherwise CampA is 1 and CampB is 0: for a
// player in CampA, 1 gives CampA and 0 gives CampB. A value that isn't the own camp's number
// counts as the opponents.
Camp LobbyBPHelper::GetServerDataCamp(int stepCamp) {
    const Camp ally = SummonerHelper::GetAllyCamp();
    if (stepCamp == -1) return ally;
    const int allyNumber = ally == Camp::CampA ? 1 : 0;   // the lobby's number for the camp
    return stepCamp == allyNumber ? ally : ally == Camp::CampA ? Camp::CampB : Camp::CampA;
}

int LobbyBPHelper::WinRate(int heroId) {
    return BattleStatisticsManager::Instance().GetWinRate(MapType::Valley, heroId);
}

// A referee may still have a player selected who isn't in the current room, so membership is
// checked, and the room's first summoner is used instead. For a referee without a room the result
// is null, so callers must allow for that.
Ref<Summoner> LobbyBPHelper::ShownPlayer() {
    if (!SummonerMgr::Instance().IsReferee()) return SummonerMgr::Instance().Player();
    const Ref<Room> room = CurRoom();
    if (!room) return nullptr;
    const Ref<Summoner>& player = RefereeManager::Instance().currRefereeSummoner;
    return player && room->RoomInfo->IsInRoom(player->InstanceID()) ? player
                                                                    : RoomHelper::GetFirstSummoner(*room);
}

bool LobbyBPHelper::IsEnableBPMode() {
    const UserInfoManager& player = UserInfoManager::Instance();
    return player.RankScore.Value() >= player.CanEnterBP_Score;
}

bool LobbyBPHelper::IsBPRoom() { return HasDraft(RoomMgr::Instance().CurRoomType()); }

void LobbyBPHelper::ClearBPData() {
    if (!IsBPRoom()) return;
    LobbyBPDataManager::Instance().Clear();
    CurRoom()->RoomInfo->ClearConfirm();
}

// Players and observers get the same four panels. Only the intent for LobbyBPPanel and the pet
// delegate differ.
static void ShowPanels(CoreUtil& core, const Intent& intent, Ref<ISelectPetDelegate> pets) {
    core.UI().Show("LobbyBPPanel", intent);
    core.UI().Show("LobbyBPHeroChatPanel");
    core.UI().Show("LobbyArenaSelectPetPanel", {petDelegate = std::move(pets)});
    core.UI().Show("LobbyArenaSelectRunePanel");
}

void LobbyBPHelper::ShowNormalBPPanels(CoreUtil& core) {
    ShowPanels(core, {}, make<BattleRoomSelectPetDelegate>());
}

void LobbyBPHelper::ShowObserveBPPanels(CoreUtil& core) {
    ShowPanels(core, {arenaDelegate = make<ObserveRoomArenaInfoDelegate>()},
               make<ObserveRoomSelectPetDelegate>());
}

// The names must match those in ShowPanels: a panel added there stays open unless it is listed
// here too. This closes the observers' panels as well, since they have the same names.
void LobbyBPHelper::HideNormalBPPanels(CoreUtil& core) {
    for (const char* const panel :
         {"LobbyBPPanel", "LobbyBPHeroChatPanel", "LobbyArenaSelectPetPanel", "LobbyArenaSelectRunePanel"})
        core.UI().Hide(panel);
}
