#pragma once
#include "battle/events/battle_args.h"
#include "battle/panels/team/battle_setting_data.h"
#include "core/app/universe_parts.h"

struct ReConnectArgs;

// The team's surrender vote. The server counts the votes; this class updates the data for the panels.
class BattleSurrenderBusiness final : public BaseSceneBusiness, public IUpdate {
    using This = BattleSurrenderBusiness;
    void OnStart() override;
    void OnUpdate(float elapse) override;
    void OnBattleEntered();
    void OnBattleReconnect(const ReConnectArgs& args);
    void OnBattleOver();

    void OnSendMsg(bool agrees);
    void OnSurrender(const SurrenderArgs& args);
    void OnVoteStart(const SurrenderArgs& args);
    bool OnVoteInfo(const SurrenderArgs& args);   // returns false if there are more votes than teammates
    void OnResult(const SurrenderArgs& args);
    void OnVoteAgain(const SurrenderArgs& args);
    void StartCountdown(int milliseconds);
    void Mark(int votes, int agreeing);
    void OnHideUI();
    int GetTeamCount() const;
    void MakeMarks();

    bool isBattleEnd_ = false, isVoting_ = false;
    int voteTime_ = 0, voteIndex_ = 0;   // voteIndex_: next mark to set
    std::int64_t startTime_ = 0;         // by the client's clock
};
