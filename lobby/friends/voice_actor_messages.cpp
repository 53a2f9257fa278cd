/*
 * Turns the lobby's answers and pushes about voice actors into stored data and events. The
 * receivers table ties each message type to its handler. Searches, the list of followed actors and
 * pushed follows go through Take, which updates the shared player and society records; the event
 * is raised afterwards, so listeners find the new data there. Rankings leave those records alone
 * and carry their rows in the event itself.
 */
#include "core/events/game_event_manager.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/friends/events.h"
#include "lobby/friends/friend_records.h"
#include "lobby/friends/friends_module.h"
#include "lobby/friends/partner_args.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/rooms/mates/refloat_teammates_mgr.h"
#include "net/receivers.h"
#include "protocol/messages/player_states.h"
#include "protocol/messages/rank_lists.h"
#include "protocol/messages/voice_actors.h"

// Handles the lobby's messages about voice actors.
namespace {
using namespace GameMsg;
using GameUI::Window;

enum Detail { All, WithoutFans };   // searches by part of the name return less data

// Writes one actor's data into the records and returns the society, so that the caller can set
// Focus, which Take doesn't touch. WithoutFans keeps the stored logout time and fan count instead
// of overwriting them. The choice is made at run time, so M needs the LastLogout and VaFansNum
// fields even for fuzzy results.
template <class M> SocietyInfo& Take(const M& actor, Detail detail = All) {
    const Ref<Summoner> player = FriendRecords::TakePlayer(actor);
    SocietyInfo& society = *SocietyHelp::CreateSociety(*actor.Uid);
    society.VoiceActor.Voice = SocietyHelp::DeserializeVoice(actor.Voice);
    if (detail == All) {
        player->SummonerInfo->LastLogout = actor.LastLogout;
        society.VoiceActor.FocusCount = actor.VaFansNum;
    }
    return society;
}

// Also raised if nobody was found.
template <class M> void RaiseFound(const M& answer, SearchVaArgs::SearchVaType type) {
    SearchVaArgs args{.Type = type};
    for (const auto& actor : answer.Users) {
        Take(actor, type == SearchVaArgs::Fuzzy ? WithoutFans : All);
        args.UidList.push_back(*actor.Uid);
    }
    Raise(PartnerEventDefine::SEARCH_VA_MSG, args);
}

void OnFound(const PreciseFindVaResponse& answer) { RaiseFound(answer, SearchVaArgs::Precise); }
void OnFoundSome(const FuzzySearchVaResponse& answer) { RaiseFound(answer, SearchVaArgs::Fuzzy); }
void OnRecommended(const QueryRecommendVaResponse& answer) { RaiseFound(answer, SearchVaArgs::Recommend); }

void OnAllFollowed(const QueryAllFocusVaResponse& answer) {
    // The list may arrive again after a lost connection.
    for (const Ref<SocietyInfo>& society : SocietyMgr::Instance().FocusList())
        society->VoiceActor.Focus = false;
    // Setting the marks after all were cleared makes the answer replace the old state. If A and B
    // were followed and the answer holds B and C, A loses its mark, B gets it back and C gains it.
    for (const auto& actor : answer.FocusVa) Take(actor).VoiceActor.Focus = true;
    FocusVaReqArgs args;
    Raise(PartnerEventDefine::FOCUS_VA_RANK_MSG, args);
}

// ---- Rankings by fans

template <class Entry> Ref<FocusVaRankData> RankedActor(const Entry& entry, int rank) {
    auto actor = make<FocusVaRankData>();
    actor->RankNum = rank;
    actor->Uid = *entry.RoleId;
    actor->SetLook(PlayerLook::Of(entry));
    actor->Level = entry.Level;
    actor->Voice = SocietyHelp::DeserializeVoice(entry.Voice);
    actor->FocusCount = entry.VaFansNum;
    return actor;
}

template <class M> void RaiseRanking(const M& answer, FocusVaReqArgs::FocusVaReqType type) {
    FocusVaReqArgs args{.type = type};
    for (const auto& entry : answer.Res) {
        // The rank is the place in the answer: the list is still empty for the first entry, which
        // gets 0 + 1 = 1, and the next one gets 2.
        args.focusLs.push_back(RankedActor(entry, int(args.focusLs.size()) + 1));
        // Once the player's own entry has been met, |= keeps the flag true through the entries
        // after it.
        args.includeSelf |= args.focusLs.back()->Uid == SummonerMgr::Instance().PlayerUid;
    }
    Raise(PartnerEventDefine::FOCUS_VA_RANK_MSG, args);
}

void OnFollowedRanking(const GetFriendFocusVaTop100Response& answer) {
    if (answer.HasRes) RaiseRanking(answer, FocusVaReqArgs::FOCUS);
}

// The full list has precedence, and with it the player's own place isn't read. Without it, a
// single WORLD_SELF row is built from the player's own record, with only the rank and the fan
// count taken from the answer. If that place or the record is absent, no event is raised.
void OnWorldRanking(const GetWorldFocusVaTop100Response& answer) {
    if (answer.HasRes) return RaiseRanking(answer, FocusVaReqArgs::WORLD_ALL);
    const Ref<SocietyInfo> me = SocietyMgr::Instance().Player();
    if (!answer.HasSelfRes || !me) return;
    auto rankData = make<FocusVaRankData>();
    rankData->RankNum = answer.SelfRes.Rank;
    rankData->Uid = me->Uid;
    rankData->SetLook(me->Look());
    rankData->Level = me->Level();
    rankData->Voice = me->VoiceActor.Voice;
    rankData->FocusCount = answer.SelfRes.VaFansNum;
    FocusVaReqArgs args{.focusLs = {rankData}, .type = FocusVaReqArgs::WORLD_SELF};
    Raise(PartnerEventDefine::FOCUS_VA_RANK_MSG, args);
}

void OnFollow(const FollowVaResponse& answer) {
    // This has to come before the return for refusals: std::exchange resets the flag as it reads
    // it, so a refused follow can't leave it set for a later one. A successful unfollow stops at
    // the && and leaves the flag as it was.
    const bool praised = (answer.Code != 0 || answer.Action == FollowAction::Follow) &&
                         std::exchange(RefloatTeammatesMgr::Instance().IsAppraiseAndFocusVa, false);
    if (ShowIfRefused(answer.Code)) return;
    const bool isFollowing = answer.Action == FollowAction::Follow;
    if (isFollowing || answer.Action == FollowAction::Unfollow) {
        // Without a society there is nothing to update, but the hint and the event below don't
        // depend on it.
        if (const Ref<SocietyInfo> society = SocietyMgr::Instance().GetSociety(*answer.Uid)) {
            society->VoiceActor.Focus = isFollowing;
            society->VoiceActor.FocusCount = answer.VaFansNum;
        }
        if (praised)
            Window::Hint("RefloatTeammates_AppraiseSubAndFocusVa");
        else if (const Ref<Summoner> player = SummonerMgr::Instance().GetSummoner(*answer.Uid))
            Window::Hint(
                LocalText(isFollowing ? "FocusVaAddSucc" : "FocusVaDelSucc", player->SummonerInfo->Name));
    }
    FocusVaArgs args{*answer.Uid, isFollowing, answer.VaFansNum};
    Raise(PartnerEventDefine::FOCUS_VA_ACTION, args);
}

void OnFollowed(const PushFollowVaAdd& push) {
    // The push brings the actor's own data, so Take can write the records here, whereas OnFollow
    // only updates a society that is already known.
    Take(push).VoiceActor.Focus = true;
    FocusVaArgs args{*push.Uid, true, push.VaFansNum};
    Raise(PartnerEventDefine::FOCUS_VA_ACTION, args);
}

void OnUnfollowed(const PushFollowVaDel& push) {
    const Ref<SocietyInfo> society = SocietyMgr::Instance().GetSociety(*push.Uid);
    if (!society) return;
    society->VoiceActor.Focus = false;
    // Only the uid is read from the push, so the fan count is the one stored last.
    FocusVaArgs args{*push.Uid, false, society->VoiceActor.FocusCount};
    Raise(PartnerEventDefine::FOCUS_VA_ACTION, args);
}

constexpr Receiver receivers[] = {
    Receive<PreciseFindVaResponse>().Tip().Call<OnFound>(),
    Receive<FuzzySearchVaResponse>().Call<OnFoundSome>(),
    Receive<QueryRecommendVaResponse>().Tip().Call<OnRecommended>(),
    Receive<QueryAllFocusVaResponse>().Tip().Call<OnAllFollowed>(),
    Receive<GetFriendFocusVaTop100Response>().Tip().Call<OnFollowedRanking>(),
    Receive<GetWorldFocusVaTop100Response>().Tip().Call<OnWorldRanking>(),
    Receive<FollowVaResponse>().Call<OnFollow>(),
    Receive<PushFollowVaAdd>().Call<OnFollowed>(),
    Receive<PushFollowVaDel>().Call<OnUnfollowed>(),
};
}   // namespace

// The span doesn't own the table. It stays valid because the array has static storage duration.
std::span<const Receiver> VoiceActorReceivers() { return receivers; }
