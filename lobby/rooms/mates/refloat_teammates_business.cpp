/*
 * Turns the lobby's messages about caught mates into state of RefloatTeammatesMgr and events for
 * the screens, for both sides of a catch. When the player catches, the result is stored and then
 * announced by CatchTeammatesNotify. When the player is caught, the invitation opens its panel and
 * the inviter's data is requested; the answer refreshes the view and declines an inviter who was
 * replaced. OnStart has to run first, as it makes the subscriptions.
 */
#include "lobby/rooms/mates/refloat_teammates_business.h"
#include "core/app/core_util.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/start/game_app.h"
#include "lobby/chat/phrases.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/mates/events.h"
#include "lobby/rooms/mates/refloat_teammates_mgr.h"
#include "lobby/rooms/room_mgr.h"
#include "net/ask_lobby.h"

using namespace GameMsg;
using namespace MobaRoom;
namespace Event = RefloatMateEventDefine;

static RefloatTeammatesMgr& Mates() { return RefloatTeammatesMgr::Instance(); }

void RefloatTeammatesBusiness::OnStart() {
    Listen<&This::OnCatchTeammatesSuccess>(Event::CatchTeammatesSuccess);
    Listen<&This::OnBeInviteGame>(Event::RefloatInviteGame);
    Listen<&This::OnRefuseInviteCallBack>(Event::RefuseInviteCallBack);
    Listen<&This::OnGetInviterDataCallback>(Event::GetInviterDataCallback);
    Listen<&This::SendCaughtRoleDocToLobby>(Event::RequestCaughtDoc);
    Listen<&This::OnAgreeRoleInvite>(Event::AgreeRoleInvite);
    RoomMgr::Instance().CurRoomID_TNF.AddListener(whileRunning.bind<&This::OnRoom>(this));
}

// Mates caught for the previous room aren't invited into the next one.
void RefloatTeammatesBusiness::OnRoom() { Mates().Type = RefloatTeammatesArgs::None; }

// ---- The player catches mates

void RefloatTeammatesBusiness::OnCatchTeammatesSuccess(const RefloatTeammatesArgs& mates) {
    const std::string& playerUid = SummonerMgr::Instance().PlayerUid;
    Mates().ClearCaughtMates();
    Mates().Type = mates.Type;
    // None only warns: the cooldown starts and the screens are told all the same, so the ball is
    // still thrown.
    if (mates.Type == RefloatTeammatesArgs::None) GameLogging::Warn("No mates were caught");
    for (const _MateInfo& mate : mates.RoleMates)
        if (*mate.RoleId == playerUid)
            GameLogging::Error("The player is among their own caught mates: {0}", playerUid);
        else
            Mates().AddCaughtMate(
                RefloatTeammatesData::GetRealRoleData(mate, ETypeRefloatType::From_Refloat));
    for (const int id : mates.AIMates) Mates().AddCaughtMate(RefloatTeammatesData::GetAIData(id));

    // The start time goes in before the event, because MateCatching reads the cooldown while
    // handling it.
    if (const Ref<Summoner> player = SummonerMgr::Instance().Player())
        player->SummonerInfo->StartRefloatTime = Clocks::Client().Now();
    Raise(Event::CatchTeammatesNotify, mates.Type);
}

void RefloatTeammatesBusiness::OnRefuseInviteCallBack(const std::string& uid) {
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    if (!room || room->RoomInfo->States != RoomStates::Teaming) return;
    if (uid.empty())
        return GameLogging::Error("An invitation was declined, but the lobby didn't say by whom");
    if (uid != Mates().CurInviteeUid) return;   // a friend, who got an ordinary invitation
    GameUI::Window::Alert(IntelligentGreetingsDataMgr::Instance().RandomConsolingWords(),
                          {.priority = UIEnum::WindowsPriority::FriendInvite});
}

// ---- The player is caught

void RefloatTeammatesBusiness::OnBeInviteGame(const Ref<InviteGameData>& invite) {
    if (invite->uid == SummonerMgr::Instance().PlayerUid)
        return GameLogging::Error("The player got their own invitation: {0}", invite->uid);
    const Ref<Room> room = RoomMgr::Instance().CurRoom();
    // Being alone in a room doesn't prevent an invitation; company or a paused game drops it
    // without an answer.
    if ((room && room->RoomInfo->SummonerCount() > 1) || GameApp::Instance().Pause.Value()) return;
    Mates().InviteData = invite;
    // Puts the new inviter in the place of the last, who is queued to be declined. After A and
    // then B, the queue holds an empty id and A, while B is current.
    Mates().InviterUidQueue.push(std::exchange(Mates().CurInviterUid, invite->uid));
    Core().UI().Show(invitedPanel);
    SendCaughtRoleDocToLobby(invite->uid);
}

void RefloatTeammatesBusiness::SendCaughtRoleDocToLobby(const std::string& uid) {
    if (uid.empty()) return GameLogging::Error("Can't request a player's data: no player id");
    TellLobby<&GetCaughtRoleDocRequest::RoleIds>({uid});
}

void RefloatTeammatesBusiness::OnGetInviterDataCallback(const GetCaughtRoleDocResponse& answer) {
    for (const InviterInfo& inviter : answer.Doc) {
        Mates().AddCaughtMate(RefloatTeammatesData::GetRealRoleData(inviter, ETypeRefloatType::From_Doc));
        AutoRefuseLastInviter();
        if (!Mates().CurInviterUid.empty() && Mates().CurInviterUid == *inviter.RoleId)
            Raise(Event::UpdateViewBeRefloat);
        Raise(Event::RefreshDetachRoomView);   // a player who was refused before may now sit in the room
    }
}

// Takes one queued id for each record that arrives. After invitations from A and then B, the first
// record takes the empty id and sends nothing; the second takes A, who is declined because B is
// current. Had A invited twice, A would still be current and wouldn't be declined.
void RefloatTeammatesBusiness::AutoRefuseLastInviter() {
    auto& waiting = Mates().InviterUidQueue;
    if (waiting.empty()) return;
    CaughtRoleRefuseInviteRequest request;
    request.Invitation = waiting.front();
    waiting.pop();
    if (!request.Invitation->empty() && *request.Invitation != Mates().CurInviterUid) TellLobby(request);
}

// Otherwise the next invitation would queue the accepted inviter, whom AutoRefuseLastInviter would
// then decline.
void RefloatTeammatesBusiness::OnAgreeRoleInvite() { Mates().CurInviterUid.clear(); }
