#pragma once
#include "battle/events/battle_args.h"
#include "battle/panels/team/battle_setting_data.h"
#include "core/app/universe_parts.h"

struct ReConnectArgs;

// The player's side votes on giving up. The server counts; here it becomes what the panels show.
class BattleSurrenderBusiness final : public BaseSceneBusiness, public IUpdate {
    void OnStart() override;
    void OnUpdate(float elapse) override;
    void OnBattleEntered();
    void OnBattleReconnect(const ReConnectArgs& args);
    void OnBattleOver();

    void OnSendMsg(bool agree);
    void OnSurrender(const SurrenderArgs& args);
    void OnVoteStart(const SurrenderArgs& args);
    bool OnVoteInfo(const SurrenderArgs& args);   // false: there are more votes than teammates
    void OnResult(const SurrenderArgs& args);
    void OnVoteAgain(const SurrenderArgs& args);
    void StartCountdown(int milliseconds);
    void Mark(int votes, int agree);
    void OnResultCallBack(int) { OnHideUI(); }
    void OnHideUI();
    int GetTeamCount() const;
    void MakeMarks();

    bool isBattleEnd_ = false, startVote_ = false;
    int voteTime_ = 0, voteIndex_ = 0;   // the latter: whose mark is next
    std::int64_t startTime_ = 0;         // by the client's clock
};
