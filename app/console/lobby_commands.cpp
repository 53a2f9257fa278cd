/*
 * Builds the table of console commands that concern the lobby's side of the client: rooms, stored
 * values, opening times, screens and the guide. Most rows pass their arguments straight to a
 * helper. ModeOpenTime does more: it finds the client's copy of a match type's opening rule,
 * parses the new times and then replaces the rule, without telling the server.
 */
#include "app/console/commands.h"
#include "base/text.h"
#include "core/app/module_open_data.h"
#include "core/app/user_info_manager.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/panels/windows/window.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/role/user_save_mgr.h"
#include "protocol/messages/server_config.h"
#include <ranges>

using GameUI::UIHelper;

namespace {
// Returns the data of the first row that fits. A row with rankNum 0 accepts any number, so
// FiveRank with 3 finds fiveRankDate, as Rank with 5 does, while Rank with 3 fits no row and gives
// null. The pointer doesn't own the data.
ModuleOpenData* GetModule(EModuleType type, int rankNum) {
    const UserInfoManager& user = UserInfoManager::Instance();
    const struct {
        EModuleType type;
        int rankNum;   // 0: any
        // A reference to the user's own Ref. The table is built anew in each call, so it shows the
        // objects that are current then.
        const Ref<ModuleOpenData>& data;
    } modules[] = {
        {EModuleType::Single, 0, user.SingleOpenData},
        {EModuleType::Rank, 1, user.SingleRankOpenData},
        {EModuleType::Rank, 2, user.RankOpenData},
        {EModuleType::Rank, 5, user.fiveRankDate},
        {EModuleType::FiveRank, 0, user.fiveRankDate},
        {EModuleType::Match1V1, 0, user.Match1V1OpenData},
        {EModuleType::FireMatch5V5, 0, user.FireMatchOpenData},
    };
    for (const auto& module : modules)
        if (module.type == type && (module.rankNum == 0 || module.rankNum == rankNum))
            return module.data.get();
    return nullptr;
}

// Replaces the server's rule: "08:00:00;12:00:00,18:00:00;23:59:59".
void ModeOpenTime(int gameType, int rankNum, int limitType, std::string limitTime, std::string beginEndTime,
                  std::string tip) {
    ModuleOpenData* const module = GetModule(EModuleType(gameType), rankNum);
    if (!module) throw std::invalid_argument("unknown match type");
    // All parts are parsed before the module is touched. at(1) throws for a part without ";", and
    // the old rule then stays as it was.
    std::vector<GameMsg::QueryServerConfigResponse::_DayPart> parts;
    for (const std::string& part : Split(beginEndTime, ",")) {
        const std::vector<std::string> times = Split(part, ";");
        parts.emplace_back().Begin = times.at(0);
        parts.back().End = times.at(1);
    }
    // The old rule is cleared before the new one is filled in, and the timer starts last, when
    // limit and tip are both set.
    module->Clear();
    module->SetIsMsgResponse(true);
    module->ParseLimitData(EModuleLimitType(limitType), limitTime, parts);
    module->SetOpenTip(tip);
    module->StartCheckTimer();
}

// FillAI depends on SelectAI, which throws if the player isn't in a room; the command then ends at
// its first hero.
const ConsoleCommand commands[] = {
    {"FillAI", "", "fills the room with computer-controlled heroes",
     [] {
         // Seats count from 0, so the ten heroes at most take seats 0 to 9. With fewer heroes the
         // remaining seats aren't touched.
         int seat = 0;
         for (const int hero : HeroItemDataMgr::Instance().GetAllHeroId() | std::views::take(10))
             PMLobbyServerCommands::SelectAI(seat++, hero);
     }},
    {"SetUserSave", "key data", "stores a value for this player in the lobby",
     [](int key, std::string data) { UserSaveMgr::Instance().SetDataAsync(key, data); }},
    {"ModeOpenTime", "GameType rankNum LimitType LimitTime beginEndTime Tip",
     "sets when a match type is open, for this client only: 08:00:00;12:00:00,18:00:00;23:59:59",
     ModeOpenTime},
    {"JustOutlineTime", "seconds", "sets for how many seconds a friend counts as \"just left\" (1200)",
     [](int seconds) { SummonerHelper::JustOutlineTime = seconds; }},
    {"ShowPanel", "command", "opens a screen by name", [](std::string panel) { UIHelper::ShowPanel(panel); }},
    {"HidePanel", "command", "closes a screen by name",
     [](std::string panel) { UIHelper::HidePanel(panel); }},
    {"UISkip", "skipId", "follows a jump, like a button with this id",
     [](int skip) { UIHelper::UISkip(skip); }},
    {"GuideTest", "step", "plays a step of the guide",
     [](int step) {
         // Without a focused player the command does nothing. Otherwise step 3 plays the asset
         // Step3/Step3.asset, as both placeholders take the same number.
         if (NoviceBehaviorPlayer* const player = NoviceBehaviorPlayer::Focused())
             player->StartBehavior(
                 Format("Assets/EditorResources/configs/GuideBehaviour/Step{0}/Step{0}.asset", step));
     }},
};
}   // namespace

PMClientCommands::Table PMClientCommands::Lobby() { return commands; }
