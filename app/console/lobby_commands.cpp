#include "app/console/commands.h"
#include "base/text.h"
#include "core/app/module_open_data.h"
#include "core/app/user_info_manager.h"
#include "core/behavior/novice_behavior_player.h"
#include "core/panels/windows/window.h"
#include "lobby/players/summoner_helper.h"
#include "lobby/role/user_save_mgr.h"
#include "net/messages/server_config.h"

using GameUI::UIHelper;

namespace {
ModuleOpenData* GetModule(EModuleType type, int rankNum) {
    const UserInfoManager& user = UserInfoManager::Instance();
    const struct {
        EModuleType type;
        int rankNum;   // 0: any
        const Ref<ModuleOpenData>& data;
    } modules[] = {
        {EModuleType::Single, 0, user.SingleOpenData},      {EModuleType::Rank, 1, user.SingleRankOpenData},
        {EModuleType::Rank, 2, user.RankOpenData},          {EModuleType::Rank, 5, user.fiveRankDate},
        {EModuleType::FiveRank, 0, user.fiveRankDate},      {EModuleType::Match1V1, 0, user.Match1V1OpenData},
        {EModuleType::FireMatch5V5, 0, user.FireMatchOpenData},
    };
    for (const auto& module : modules)
        if (module.type == type && (module.rankNum == 0 || module.rankNum == rankNum)) return module.data.get();
    return nullptr;
}
// In place of the server's rule: "08:00:00;12:00:00,18:00:00;23:59:59".
void ModeOpenTime(int gameType, int rankNum, int limitType, std::string limitTime, std::string beginEndTime,
                  std::string tip) {
    ModuleOpenData* const module = GetModule(EModuleType(gameType), rankNum);
    if (!module) return GameLogging::Error("类型错误");
    std::vector<GameMsg::QueryServerConfigResponse::_DayPart> parts;
    for (const std::string& part : Split(beginEndTime, ",")) {
        const std::vector<std::string> ends = Split(part, ";");
        parts.emplace_back().Begin = ends.at(0);
        parts.back().End = ends.at(1);
    }
    module->Clear();
    module->SetIsMsgResponse(true);
    module->ParseLimitData(EModuleLimitType(limitType), limitTime, parts);
    module->SetOpenTip(tip);
    module->StartCheckTimer();
}

const ConsoleCommand commands[] = {
    {"FillAI", "", "Fill AI Robot!!!!",
     [] {
         constexpr int heroes[] = {1023, 1010, 1004, 1044, 1052, 1009, 1045, 1005, 1026, 1056};
         for (int pos = 0; pos < 10; ++pos) PMLobbyServerCommands::SelectAI(pos, heroes[pos]);
     }},
    {"SetUserSave", "key data", "设置用户数据",
     [](int key, std::string data) { UserSaveMgr::Instance().SetDataAsync(key, data); }},
    {"ModeOpenTime", "GameType rankNum LimitType LimitTime beginEndTime Tip",
     "游戏模式开放时间,仅客户端测试用,按照服务端配置输入", ModeOpenTime},
    {"JustOutlineTime", "seconds", "好友刚刚离线时长, 时长：秒， 目前为20 * 60",
     [](int seconds) {
         SummonerHelper::JustOutlineTime = seconds;
         GameLogging::Info("PM Set Succ ---> 离线{0}秒，好友状态会提示“刚刚离线”", seconds);
     }},
    {"ShowPanel", "command", "ShowPanel", [](std::string panel) { UIHelper::ShowPanel(panel); }},
    {"HidePanel", "command", "HidePanel", [](std::string panel) { UIHelper::HidePanel(panel); }},
    {"UISkip", "skipId", "UI跳转测试", [](int skip) { UIHelper::UISkip(skip); }},
    {"GuideTest", "step", "测试新手引导",
     [](int step) {
         if (NoviceBehaviorPlayer* const player = NoviceBehaviorPlayer::Focused())
             player->StartBehavior(
                 Format("Assets/EditorResources/configs/GuideBehaviour/Step{0}/Step{0}.asset", step));
     }},
};
}   // namespace

PMClientCommands::Table PMClientCommands::Lobby() { return commands; }
