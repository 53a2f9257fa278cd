/*
 * Keeps the latest tournament result in CompetitionEndDataMgr and decides when the player sees it.
 * A result from the lobby opens the panel at once or is dropped, while that of the player's own
 * battle waits until ShowBattleResults is called. The destroy event empties the store.
 */
#include "lobby/tournaments/competition_end.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/mail/user_message_business.h"
#include "lobby/records/battle_end_data.h"
#include "lobby/tournaments/events.h"

using namespace GameUI;

// The pointer leads into TeamInfos, so it is valid only while this result is kept unchanged.
const CompetitionEndArgs::CompetitionEndTeamData* CompetitionEndData::TeamOf(int camp) const {
    const auto team = std::ranges::find(TeamInfos, camp, &CompetitionEndTeamData::Camp);
    return team == TeamInfos.end() ? nullptr : &*team;
}

bool ShowBattleResults() {
    if (!BattleResultData::Instance().battleEndData.bLobbyEnd) return false;
    // True only while a stored result has the type Battle; after ordinary battles the usual panel
    // follows.
    if (CompetitionEndDataMgr::Instance().IsBattleCpGame()) {
        UIHelper::ShowPanel("CompetitionEndPanel");
        UIHelper::HidePanel("BattleEndShowEffect");
    } else {
        Raise(UILogicEventDefine::UILogicEvent_BattleEndPanelNew);
    }
    return true;
}

void CompetitionEndBusiness::OnStart() {
    Listen<&CompetitionEndBusiness::OnCompetitionEnd>(UILogicEventDefine::UILogicEvent_CompetitionEnd);
    Listen<&CompetitionEndBusiness::OnDestroyCpEndData>(UILogicEventDefine::UILogicEvent_DestroyCpEndData);
}

// The result of the player's own battle is shown after that battle. Other results appear immediately or, in a
// battle or shortly before one, not at all.
void CompetitionEndBusiness::OnCompetitionEnd(const CompetitionEndArgs& args) {
    auto& end = CompetitionEndDataMgr::Instance().CpEndData;
    // NextTime is a span in milliseconds, turned into a point in time here: with 90000, LeftTime
    // starts at 90 seconds.
    end = CompetitionEndData{args, Clocks::Lobby().Now() + args.NextTime};
    if (args.Type != CompetitionEndArgs::Lobby) return;
    const UserInfoManager& user = UserInfoManager::Instance();
    if (!user.IsInBattle() && !UserMessageBusiness::IsBusy() && NoviceGuideManager::IsGuideFinished())
        UIHelper::ShowPanel("CompetitionEndPanel");
    else
        end.reset();
}
