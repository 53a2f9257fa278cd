#pragma once
#include "core/app/universe_parts.h"
#include "lobby/select/draft/lobby_bp_data_manager.h"
#include "net/messages/ban_pick.h"
#include "net/messages/room_pushes.h"
#include "net/messages/rooms.h"

struct LobbyBPReqSwapArgs;
struct LobbyBPRespSwapArgs {                   // NotifyView_OnRespSwapHero
    Ref<Summoner> respSummoner, reqSummoner;   // who has answered, and who had asked
    bool isAgree = false;
};

// Writes down what the lobby tells while heroes are banned and chosen in turns: in LobbyBPDataManager what
// concerns the room, and in SummonerBPInfo what each player does.
class LobbyBPBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnPushBPStepData(const GameMsg::PushBPStep& push);
    void OnPushBPStartData(const GameMsg::PushBPStart& push);
    void OnPushRoomInfoUpdate(const GameMsg::PushRoomPosInfoUpdate& push);
    void OnEnterRoomBPData(const GameMsg::EnterRoomResponse::BPMatchInfo& info);
    void OnBPPushReqSwapHero(const LobbyBPReqSwapArgs& asked);
    void OnBPPushRespSwapHero(const GameMsg::PushBPRespSwapHero& push);
    void OnBSCountDown(int milliseconds);
    void OnHeroSkinInfo(const GameMsg::BPResponseHeroSkins& answer);
};

// What is heard of a draft.
class LobbyBPSoundBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnBPStep(LobbyBPDefine::BPStep step);
    void OnCountDown();
    void OnAgreeSwapHero();
};
