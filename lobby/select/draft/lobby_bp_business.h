#pragma once
#include "core/app/universe_parts.h"
#include "lobby/select/draft/lobby_bp_data_manager.h"
#include "protocol/messages/ban_pick.h"
#include "protocol/messages/room_pushes.h"
#include "protocol/messages/rooms.h"

struct LobbyBPReqSwapArgs;

struct LobbyBPRespSwapArgs {                   // NotifyView_OnRespSwapHero
    Ref<Summoner> respSummoner, reqSummoner;   // the player who answered, and the one who had asked
    bool isAgree = false;
};

// Keeps the data of a draft, in which heroes are banned and picked in turns: the room's in
// LobbyBPDataManager, and each player's in SummonerBPInfo.
class LobbyBPBusiness final : public BaseSceneBusiness {
    using This = LobbyBPBusiness;
    void OnStart() override;
    void OnPushBPStepData(const GameMsg::PushBPStep& push);
    void OnPushBPStartData(const GameMsg::PushBPStart& push);
    void OnPushRoomInfoUpdate(const GameMsg::PushRoomPosInfoUpdate& push);
    void OnEnterRoomBPData(const GameMsg::EnterRoomResponse::BPMatchInfo& info);
    void OnBPPushReqSwapHero(const LobbyBPReqSwapArgs& request);
    void OnBPPushRespSwapHero(const GameMsg::PushBPRespSwapHero& push);
    void OnBSCountDown(int milliseconds);
    void OnHeroSkinInfo(const GameMsg::BPResponseHeroSkins& answer);
};

// Plays the sounds of a draft.
class LobbyBPSoundBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnBPStep(LobbyBPDefine::BPStep step);
    void OnCountDown();
    void OnAgreeSwapHero();
};
