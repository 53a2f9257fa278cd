/*
 * Turns the lobby's pushes about a draft into data: the step, the pools and the bans go to
 * LobbyBPDataManager, and what concerns a single player goes to his Summoner. Step pushes tell
 * whose turn it is, and seat updates bring the bans, wishes and picks in between; entering a room
 * delivers heroes and step in one message. Views are told by NotifyView events once the data is
 * stored. The sound business likewise relies on the step being stored before UISound_BP_Step is
 * raised.
 */
#include "lobby/select/draft/lobby_bp_business.h"
#include "base/game_time.h"
#include "core/events/ui_event_manager.h"
#include "core/sound/wwise_controller.h"
#include "engine/text/told_text.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/messages/args.h"
#include "lobby/rooms/room_mgr.h"
#include "lobby/select/draft/events.h"
#include "lobby/select/draft/lobby_bp_helper.h"

using namespace GameMsg;
using namespace MobaRoom;
using namespace LobbyBPDefine;
using enum BPStep;
using enum PlayerStep;
namespace Event = LobbyBPEventDefine;

namespace {
LobbyBPDataManager& DraftData() { return LobbyBPDataManager::Instance(); }

// LeftTime counts down from the start time stored here. The division drops the fraction, so 25900
// becomes 25. A single SetValue replaces time, camp and step together, so listeners don't see a
// new step with the old camp.
void SetInfo(std::int64_t milliseconds, Camp camp, BPStep step) {
    DraftData().BPDataInfo.SetValue({int(milliseconds / 1000), camp, step, Clocks::Client().Now()});
}

// The step of the players whose turn it is.
PlayerStep GetPlayerStepOnBpStep(BPStep step) {
    switch (step) {
    case BP_Ban: return PlayerStep_Ban;
    case BP_Pick: return PlayerStep_Pick;
    case BP_PrewarAdjustment: return PlayerStep_PrewarAdjustment;
    case BP_CountDown: return PlayerStep_CountDown;
    default: return PlayerStep_None;
    }
}

// Serves a step push as well as the state sent on entering a room, as both have the same fields.
// The info is set before the players, because IsTurnBased is asked of it.
template <class Message> void SetBPStep(const Message& message) {
    const BPStep step = message.Step;
    SetInfo(message.StepDownTime, LobbyBPHelper::GetServerDataCamp(message.StepCamp), step);
    if (const Ref<Room> room = RoomMgr::Instance().CurRoom()) {
        const auto& seats = room->RoomInfo->SeatsInfo;
        for (int i = 0; i < int(seats.size()); ++i) {
            const Ref<Summoner> player = seats[i].Summoner();
            if (!player) continue;
            // In a step without turns everybody acts. Otherwise, when StepPos is [5], the player
            // at seat 5 gets the step's own value, one who has hero 1002 becomes Picked, and one
            // without a hero None.
            const bool isActing = !DraftData().BPDataInfo.Value().IsTurnBased() ||
                                  std::ranges::find(message.StepPos, i) != message.StepPos.end();
            player->SummonerBPInfo->PlayerStep.SetValue(isActing ? GetPlayerStepOnBpStep(step)
                                                        : player->SummonerInfo->HeroId() != 0
                                                            ? PlayerStep_Picked
                                                            : PlayerStep_None);
        }
    }
    Raise(Event::UISound_BP_Step, step);
}

// The lobby numbers the camps in reverse, and not even consistently.
template <class Message> void SetHeroes(const Message& message) {
    for (const auto& hero : message.CampHeroes)
        DraftData().CreateBPHeroItem(make<LobbyBPHeroItemData>(hero.HeroId),
                                     hero.Camp == 0 ? Camp::CampB : Camp::CampA);
    // The index runs over the bans of both camps together. Starting from empty lists, a camp has
    // at most i slots when entry i is reached, so each ban is added at the end. For confirmed bans
    // of camps 1, 0, 1, the third entry finds one slot in CampA and becomes its second.
    for (int i = 0; i < int(message.BanHeroes.size()); ++i) {
        const auto& ban = message.BanHeroes[i];
        if (ban.IsConfirm == 1)
            DraftData().SetBanHero(ban.HeroId, ban.Camp == 1 ? Camp::CampA : Camp::CampB, i, true);
    }
}

void SetStep(const Ref<Summoner>& player, PlayerStep step) {
    player->SummonerBPInfo->PlayerStep.SetValue(step);
}

// A player who is no longer in an exchange keeps his step, so a late answer can't pull anybody
// back from the countdown.
void EndExchange(const Ref<Summoner>& player) {
    if (player && player->SummonerBPInfo->PlayerStep.Value() == PlayerStep_Exchange)
        SetStep(player, PlayerStep_PrewarAdjustment);
}

// ---- Changes on a seat

void OnBan(const PushRoomPosInfoUpdate& push) {
    const Camp camp = push.Camp == 0 ? Camp::CampB : Camp::CampA;
    const bool confirmed = push.IsConfirm == 1;
    // A camp's open proposal is changed in place. After 1001 is proposed, 1002 takes over its
    // slot; once 1002 is confirmed, the next ban gets a new slot.
    Ref<LobbyBPBanHeroItemData> slot = DraftData().UnconfirmedBan(camp);
    if (!slot) {
        slot = DraftData().AddBanHero(push.HeroId, camp, confirmed);
        Raise(Event::NotifyView_RefreshBanHeroList);
    }
    // Null if the camp has already banned this hero; the bans then stay as they are.
    if (slot) DraftData().SetBanHeroItemData(*slot, push.HeroId, confirmed);
}

void OnWish(SummonerBPInfo& player, const PushRoomPosInfoUpdate& push) {
    switch (push.Operate) {
    case BPWantBanPick::Pick:
        player.PickStartTime = Clocks::Client().Now();
        player.WantWinRate.SetValue(push.Data1);
        player.WantPickHero.SetValue(push.HeroId);
        player.SelectPickHero.SetValue(push.HeroId);
        break;
    case BPWantBanPick::Ban:
        player.BanStartTime = Clocks::Client().Now();
        player.WantBankHero.SetValue(push.HeroId);
        player.SelectBanHero.SetValue(push.HeroId);
        break;
    default: break;
    }
}

// Each of the two seats gets its own push with the hero it receives. The heroes' states aren't
// touched, since both are still taken. The plain fields come before the notifiers, whose listeners
// may read them.
void OnSwapped(Summoner& player, const PushRoomPosInfoUpdate& push) {
    SummonerInfo& info = *player.SummonerInfo;
    info.PetId = push.PetId;
    info.GeniusSkillId = push.GeniusSkillId;
    info.RunePageName = ToldText(*push.RunePageName);
    info.CurWay = GameData::Item::RecommendWayType(push.Way);
    info.HeroIDNotifier.SetValue(push.HeroId);
    info.HeroSkinIDNotifier.SetValue(push.SkinId);
    info.RunePageNotifier.SetValue(push.RunePageId);
    player.SummonerBPInfo->WantWinRate.SetValue(push.Data1);
    player.SummonerBPInfo->IsChangeHero = true;
    player.SummonerViewNotifier.Notify();
}
}   // namespace

void LobbyBPBusiness::OnStart() {
    Listen<&This::OnPushBPStepData>(Event::PUSH_BPStepData);
    Listen<&This::OnPushBPStartData>(Event::PUSH_BPStartData);
    Listen<&This::OnPushRoomInfoUpdate>(Event::PUSH_RoomPosInfoUpdate);
    Listen<&This::OnEnterRoomBPData>(Event::PUSH_EnterRoomBPData);
    Listen<&This::OnBPPushReqSwapHero>(Event::PUSH_BPReqSwapHero);
    Listen<&This::OnBPPushRespSwapHero>(Event::PUSH_BPRespSwapHero);
    Listen<&This::OnBSCountDown>(Event::PUSH_BSCountDown);
    Listen<&This::OnHeroSkinInfo>(Event::PUSH_Hero_SkinInfo);
}

void LobbyBPBusiness::OnPushBPStepData(const PushBPStep& push) {
    SetBPStep(push);
    Raise(Event::NotifyView_RefreshAllHeroList);
}

void LobbyBPBusiness::OnPushBPStartData(const PushBPStart& push) {
    SetHeroes(push);
    Raise(Event::NotifyView_RefreshAllHeroList);
    Raise(Event::NotifyView_RefreshBanHeroList);
}

// The order matters: the old heroes must go first, or new ones would be refused as duplicates, and
// the pools must be filled before picked heroes can be marked in them.
void LobbyBPBusiness::OnEnterRoomBPData(const EnterRoomResponse::BPMatchInfo& info) {
    DraftData().Clear();
    SetHeroes(info);
    // Heroes picked earlier are sent with the seats.
    for (const Ref<Room>& room : RoomMgr::Instance().AllRoom())
        for (const Ref<Summoner>& player : room->RoomInfo->Summoners())
            if (const int hero = player->SummonerInfo->HeroId(); hero && !player->IsReferee())
                DraftData().SetHeroItemState(hero, BPHeroItemState::Selected);
    SetBPStep(info);
    Raise(Event::NotifyView_RefreshBanHeroList);
    Raise(Event::NotifyView_RefreshAllHeroList);
}

// The room is found by its id, so it needn't be the current one. Bans and swap lists come before
// the check for a player, since a ban belongs to a camp and the ally list is refreshed even for an
// empty seat.
void LobbyBPBusiness::OnPushRoomInfoUpdate(const PushRoomPosInfoUpdate& push) {
    const Ref<Room> room = RoomMgr::Instance().GetRoom(push.RoomId);
    if (!room) {
        const Ref<Room> current = RoomMgr::Instance().CurRoom();
        return GameLogging::Error("The lobby sent a seat of room {0}, but the player is in {1}", push.RoomId,
                                  current ? current->InstanceID() : 0);
    }
    const SeatInfo* const seat = room->RoomInfo->SeatAt(push.Pos);
    if (!seat) return;
    const Ref<Summoner> player = seat->Summoner();
    const RoomAction action = push.Action;
    if (action == RoomAction::BanHero) return OnBan(push);
    if (action == RoomAction::UpdateCanSwapHeroList) {
        if (player) player->SummonerInfo->CanSwapHeroList = push.SpHeroPosList;
        return Raise(Event::NotifyView_RefreshAllySummonerList);
    }
    if (!player) return;
    switch (action) {
    case RoomAction::SelectHero:
        player->SummonerBPInfo->WantPickHero.SetValue(push.Roomer.AdvanceHeroId);
        break;
    case RoomAction::ConfirmHero:
        // The push's own hero isn't read here: the hero must already be in SummonerInfo, and with
        // 0 no state changes.
        SetStep(player, PlayerStep_Picked);
        DraftData().SetHeroItemState(player->SummonerInfo->HeroId(), BPHeroItemState::Selected);
        break;
    case RoomAction::WantBPHero: OnWish(*player->SummonerBPInfo, push); break;
    case RoomAction::SwapHero: OnSwapped(*player, push); break;
    default: break;
    }
}

// ---- Two teammates swap their heroes

void LobbyBPBusiness::OnBPPushReqSwapHero(const LobbyBPReqSwapArgs& request) {
    const std::int64_t now = Clocks::Client().Now();
    if (const Ref<Summoner> applicant = SummonerMgr::Instance().GetSummoner(request.reqID)) {
        LobbyBPExchangeData& swap = applicant->SummonerBPInfo->ExChangeData;
        swap = {request.targetID, request.time, now, false, swap.ExChangeWinRate};
        SetStep(applicant, PlayerStep_Exchange);
    }
    if (const Ref<Summoner> target = SummonerMgr::Instance().GetSummoner(request.targetID)) {
        LobbyBPExchangeData& swap = target->SummonerBPInfo->ExChangeData;
        // After a reconnect, the lobby repeats the question without the win rate.
        const bool isRepeated = request.data1 < 0 && swap.ExChangeUID == request.reqID;
        // If Bob asks with 60 and his question comes again with -1, the target still sees 60. A
        // question from somebody else replaces the rate.
        swap = {request.reqID, request.time, now, target->IsPlayer(),
                isRepeated ? swap.ExChangeWinRate : request.data1};
        SetStep(target, PlayerStep_Exchange);
    }
}

// In this push the target is the one who had asked. The exchange ends for both whatever the
// answer; the new heroes come with the SwapHero updates of the seats.
void LobbyBPBusiness::OnBPPushRespSwapHero(const PushBPRespSwapHero& push) {
    LobbyBPRespSwapArgs answer{SummonerMgr::Instance().GetSummoner(*push.ResponderId),
                               SummonerMgr::Instance().GetSummoner(*push.TargetId), push.Agree != 0};
    EndExchange(answer.respSummoner);
    EndExchange(answer.reqSummoner);
    if (answer.respSummoner && answer.reqSummoner) Raise(Event::NotifyView_OnRespSwapHero, answer);
}

// Puts everyone into the countdown, even players in the middle of an exchange, whom EndExchange
// then leaves alone.
void LobbyBPBusiness::OnBSCountDown(int milliseconds) {
    SetInfo(milliseconds, SummonerHelper::GetAllyCamp(), BP_CountDown);
    if (const Ref<Room> room = RoomMgr::Instance().CurRoom())
        for (const Ref<Summoner>& player : room->RoomInfo->Summoners()) SetStep(player, PlayerStep_CountDown);
}

// Skins add up over several answers, and a known one isn't added twice. The view is told even if
// the player isn't found.
void LobbyBPBusiness::OnHeroSkinInfo(const BPResponseHeroSkins& answer) {
    if (const Ref<Summoner> player = SummonerMgr::Instance().GetSummoner(*answer.Uid)) {
        std::vector<int>& skins = player->SummonerBPInfo->OwnSkins;
        for (const auto& skin : answer.Skins)
            if (std::ranges::find(skins, skin.Id) == skins.end()) skins.push_back(skin.Id);
    }
    Raise(Event::NotifyView_RespHeroSkinInfo);
}

// ---- Sounds

void LobbyBPSoundBusiness::OnStart() {
    Listen<&LobbyBPSoundBusiness::OnBPStep>(Event::UISound_BP_Step);
    Listen<&LobbyBPSoundBusiness::OnCountDown>(Event::UISound_CountDown);
    Listen<&LobbyBPSoundBusiness::OnAgreeSwapHero>(Event::UISound_BP_AgreeSwapHero);
}

void LobbyBPSoundBusiness::OnBPStep(BPStep step) {
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    if (!player) return;
    if (step == BP_PrewarAdjustment) return WwiseHelper::PostUISoundEvent("draft_mode_prebattleadjust");
    if (step != BP_Ban && step != BP_Pick) return;
    const Camp actingCamp = DraftData().BPDataInfo.Value().Camp;
    // Each later choice overrides the one before. While CampA bans, its player hears
    // draft_mode_me_banpick on his own turn and draft_mode_we_banpick on a teammate's, and a
    // referee hears draft_mode_blue_banpick.
    const char* side = actingCamp == player->Camp ? "we" : "enemy";
    if (player->IsReferee()) side = actingCamp == Camp::CampA ? "blue" : "red";
    if (player->SummonerBPInfo->PlayerStep.Value() == GetPlayerStepOnBpStep(step)) side = "me";
    WwiseHelper::PostUISoundEvent(Format("draft_mode_{0}_{1}", side, step == BP_Ban ? "banpick" : "select"));
}

void LobbyBPSoundBusiness::OnCountDown() { WwiseHelper::PostUISoundEvent("draft_mode_countingdown"); }
void LobbyBPSoundBusiness::OnAgreeSwapHero() { WwiseHelper::PostUISoundEvent("draft_mode_switchherosuc"); }
