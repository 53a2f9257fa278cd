/*
 * Shows the achievement steps of one kind with their progress, the scores and the red points, and
 * requests rewards. OnShow starts listening, then asks the lobby; later events redraw the whole
 * list or just the part that changed. CreateAchievementView copies the steps into steps_, from
 * which each row picks its own entry and looks up the texts and progress for it. Rewards are
 * requested for one step by its row or for all waiting steps by the panel, and OnReward handles
 * the answer to both.
 */
#include "lobby/achievements/screens/lobby_achievement_panel.h"
#include "base/numbers.h"
#include "core/panels/windows/window.h"
#include "core/ui/ui_tools.h"
#include "lobby/achievements/events.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/rank_names.h"
#include "net/ask_lobby.h"
#include "platform/sdk/any_sdk.h"
#include "protocol/messages/tasks.h"

namespace GameUI {
namespace Event = LobbyEvent;
namespace {
AchievementMgr& Achievements() { return AchievementMgr::Instance(); }

// ---- Progress

std::string NumberText(std::int64_t number) {
    // Numbers up to and including 1,000,000 are written out. Above that they are given in units of
    // ten thousand, with the rest cut off: 1,234,567 becomes 123.
    constexpr int maxUnshortened = 1'000'000, tenThousand = 10'000;
    return number > maxUnshortened ? LocalText("Achievement.Wan", number / tenThousand)
                                   : std::to_string(number);
}

// Returns what follows the colon, "3" for "hj:3". Without a colon find returns npos, and npos + 1
// wraps to 0, so the whole text comes back.
std::string StepOf(const std::string& rank) { return rank.substr(rank.find(':') + 1); }

// The name of a rank: hj:3 is Gold III. Empty if there is no such rank.
std::string RankText(const std::string& rank) {
    constexpr struct {
        std::string_view sign;
        const char* name;
        bool hasSteps;
    } ranks[] = {{"by", "Dan_Silver", true},  {"hj", "Dan.Gold", true},   {"bj", "Dan.Platina", true},
                 {"zs", "Dan.Diamond", true}, {"ds", "Dan.Master", true}, {"wz", "Dan_TheKing", false},
                 {"yv", "Dan.King", false}};
    // The empty first entry lets a step from 1 to 5 serve as the index directly.
    constexpr const char* steps[] = {"", "I", "II", "III", "IV", "V"};
    for (const auto& entry : ranks)
        if (rank.starts_with(entry.sign)) {
            // A step that is missing, unreadable or outside 1 to 5 leaves just the rank's name, as
            // do the ranks without steps.
            const int step = ParseNumber<int>(StepOf(rank)).value_or(0);
            return LocalText(entry.name) + (entry.hasSteps && step >= 1 && step <= 5 ? steps[step] : "");
        }
    return "";
}

std::string NameText(const AchievementData& data, const AchievementNetWorkData* progress) {
    const auto text = [&](const std::string& now, const std::string& target) {
        return Format("{0} ({1}/{2})", data.Name(), now, target);
    };
    if (!progress) {
        if (data.id != AchievementMgr::ladder) return text("0", data.complete);
        const std::string first = LocalText("Dan_Silver") + StepOf(data.complete);
        return text(first, first);
    }
    // Once the level is reached, the target stands on both sides, whatever the player's present
    // number or rank is.
    const bool reached = progress->Reached(data.level);
    if (data.id == AchievementMgr::ladder) {
        const std::string target = RankText(data.complete);
        if (target.empty()) return "";
        // The number has 64 bits but GetRankName is given an int, so it is capped first; a larger
        // value would not survive the conversion.
        const int rank = int(std::min<std::int64_t>(progress->number, INT32_MAX));
        return text(reached ? target : UserRankNameIconDataMgr::Instance().GetRankName(rank), target);
    }
    const auto target = ParseNumber<std::int64_t>(data.complete).value_or(0);
    // Progress is capped at the target: 120 towards 100 reads 100/100. A target that isn't a
    // number counts as 0.
    return text(NumberText(reached ? target : std::min(progress->number, target)), NumberText(target));
}
}   // namespace

void LobbyAchievementPanel::LobbyAchievementItemBusiness::OnRefresh() {
    const auto shown = Entry(panel.steps_);
    if (!shown) return;
    // Kept for GetReward, which runs on a later tap and must ask for the step that the row
    // displays.
    step_ = *shown;
    const AchievementData* const data = AchievementDataMrg::Instance().GetAchievementItemData(step_);
    if (!data) return;
    conditionText->SetText(data->State());
    awardOneText->SetText(Format("{0}+{1}", LocalText("TaskAchievementText"), data->achievementRewardNum));
    awardTwoText->SetText(Format("{0}+{1}", LocalText("Lobby.Pebble"), data->diamond));
    iconImage->SetSpriteAsync(data->achievementIconPath);
    // Null if there is no progress for this achievement; the step then counts as not reached.
    const AchievementNetWorkData* const progress = Achievements().Find(step_.id);
    const bool reached = progress && progress->Reached(step_.level),
               taken = reached && progress->IsGet(step_.level);
    // Exactly one of the three is visible: underway before the level is reached, the button while
    // the reward waits, the mark once it is taken.
    underwayText->SetActive(!reached);
    getButton->SetActive(reached && !taken);
    okImage->SetActive(taken);
    nameText->SetText(NameText(*data, progress));
}

void LobbyAchievementPanel::LobbyAchievementItemBusiness::GetReward() {
    using Request = GameMsg::TaskRewardAchievementRequest;
    AskLobbyInTurn<&Request::AchiId, &Request::Level>(step_.id, step_.level);
}

void LobbyAchievementPanel::OnShow() {
    // Red points and scores are redrawn alone on their own events, which keeps the list and its
    // scroll position. The events for CreateAchievementView rebuild the list and scroll it to the
    // top.
    Listen<&This::ShowRedPoints>(Event::REFRESH_ACHIEVEMENT_DATA);
    Listen<&This::ShowScores>(Event::REFRESH_ACHIEVEMENTSCORE_DATA);
    Listen<&This::CreateAchievementView>(Event::REFRESH_SORTACHIEVEMENT);
    Listen<&This::CreateAchievementView>(Event::LOBBY_CREATE_ACHIEVEMENT_SERVER);
    Listen<&This::OnReward>(Event::GET_ACHIEVEMENT_REWARD);
    Listen<&This::OnFriendSort>(Event::LOBBY_GET_ACHIEVEMENT_FRIEND_SORT);
    // The full list is requested only while none is held; the friend rank is asked for on each
    // opening.
    if (Achievements().Achievements().empty()) AskLobbyInTurn(GameMsg::TaskQueryAllAchievmentsRequest());
    // Not in turn: the request above may still be pending.
    TellLobby<&GameMsg::TaskGetAchievementRankInFriendsRequest::RoleId>(SummonerMgr::Instance().PlayerUid);
    // Draws what is already held without waiting for the lobby; the events above redraw it when
    // newer data arrives.
    CreateAchievementView();
}

// GrowUp has no branch of its own: its key, like any unknown one, ends in the last case.
void LobbyAchievementPanel::OnTab(UIRadio& tab) {
    const std::string& key = tab.Key;
    if (key == "ProficiencyToggle") Window::Hint("Msg_FuncNotOpenNow");
    type_ = key == "GatherToggle"    ? AchievementType::Gather
            : key == "SocialToggle"  ? AchievementType::Social
            : key == "ArenaToggle "  ? AchievementType::Arena   // with a space, as in the layout
            : key == "ExploreToggle" ? AchievementType::Explore
                                     : AchievementType::GrowUp;
    CreateAchievementView();
}

void LobbyAchievementPanel::CreateAchievementView() {
    // Must come before containerList->Show, because the rows read their entries from this copy.
    steps_ = Achievements().Steps(type_);
    ShowRedPoints();
    ShowScores();
    containerList->Show(steps_);
    UITools::SetButtonGray(getRewardButton.get(), Achievements().ListAchievementNumbersCount() == 0);
    getRewardButton->SetInteractable(true);   // a tap still explains why there is nothing to take
    // Scrolls from a timer, after this method has returned, instead of directly here.
    Core()->Timer().AddTimer(1, bind<&This::ScrollToTop>(this));
}

void LobbyAchievementPanel::ShowRedPoints() {
    // The order must match the redPoints array in the header, since both are read with the same
    // index.
    constexpr RedPointType points[] = {RedPointType::AchievementGrowUp, RedPointType::AchievementGather,
                                       RedPointType::AchievementSocial, RedPointType::Achievementrena,
                                       RedPointType::AchievementExplore};
    for (std::size_t i = 0; i < std::size(points); ++i)
        redPoints[i]->SetActive(RedPointMgr::Instance().GetRedTypeState(points[i]));
}

void LobbyAchievementPanel::ShowScores() {
    bgText->SetText(std::to_string(Achievements().Score()));
    const ItemAchievementId& manifest = AchievementManifestMgr::Instance().Manifest();
    for (int i = 0; i < AchievementMgr::types; ++i) {
        // The types count from 1 and the arrays from 0, so index 0 belongs to type 1, GrowUp.
        const AchievementType type{i + 1};
        // A kind that the manifest gives no total for keeps the text it had.
        if (const TypeAchieveCout* const all = manifest.GetTypeAchieveCount(type))
            scoresText[i]->SetText(Format("{0}/{1}", Achievements().Score(type), all->achieveCout));
    }
}

void LobbyAchievementPanel::SendGetAllReward() {
    const std::vector<AchievementStep> waiting = Achievements().GetNoGetAchievementData();
    // Also guarantees that waiting.back() below has an element to return.
    if (waiting.empty()) return Window::Hint("LobbyNoAchReward");
    GameMsg::AchievementsRewardRequest request;
    for (const AchievementStep& step : waiting) {
        auto& entry = request.Achievements.emplace_back();
        entry.AchiId = step.id;
        entry.Level = step.level;
    }
    AskLobbyInTurn(request);
    // The answer to a request for all rewards names no single step to OnReward, so the last one is
    // remembered to stand for the batch.
    lastReward_ = waiting.back();
}

// A single reward is identified by the request that was answered; otherwise lastReward_ is used.
// After three rewards taken at once, the SDK is therefore told of the last one only, and the
// player sees one hint. A step that is not in the table gives neither.
void LobbyAchievementPanel::OnReward() {
    const auto request = AnsweredRequest<GameMsg::TaskRewardAchievementRequest>();
    const AchievementStep step = request ? AchievementStep{request->AchiId, request->Level} : lastReward_;
    const AchievementData* const data = AchievementDataMrg::Instance().GetAchievementItemData(step);
    if (!data) return;
    LogRoleInfo info = LogRoleInfo::AutoCreateInstance();
    info.Desc = data->Name();
    AnySDK::Instance().OnAchievementUnlocked(info);
    Window::Hint("Tip.GetSuccess");
}

void LobbyAchievementPanel::OnFriendSort() {
    friendSortText->SetText(LocalText("LobbyAchFriendSort", Achievements().achievementRankInFriends));
}
}   // namespace GameUI
