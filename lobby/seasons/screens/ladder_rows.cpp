/*
 * Fills two kinds of list rows: a ladder reward with its collect button, and one of the player's
 * ranked battles. The reward row copies its reward from LadderDataManager, shows the first item,
 * and works out from the user's data whether it can be collected; the click handler relies on the
 * flags and the copy left by that refresh. The battle row reads its entry from the screen's own
 * vector and picks out the player's record to decide result, MVP mark and hero picture.
 */
#include "lobby/seasons/screens/ladder_rows.h"
#include "base/fatal_define.h"
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "core/settings/lobby_timer_format.h"
#include "core/ui/signal_colors.h"
#include "core/ui/ui_tools.h"
#include "engine/text/localization.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/rank_names.h"
#include "lobby/rooms/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/ladder.h"

namespace GameUI {
static LadderDataManager& Ladder() { return LadderDataManager::Instance(); }

static constexpr int rewardFaultCode = FatalDefine::LobbyArenaRankRewardIndexNullException,
                     battleFaultCode = FatalDefine::LobbyArenaRankBattleIndexNullException;

void LobbyArenaRankRewardIndex::OnInit() { text->SetText(LocalText("Activity.Receive")); }

void LobbyArenaRankRewardIndex::OnRefreshRewardInfo(int index) {
    rewardIndex_ = index;
    const LadderRewardInfo* const reward = Ladder().GetRewardInfo(index);
    // The row keeps its own copy for RefreshState and the click handler. With no reward the copy
    // is cleared, so a tap gives the hint instead of a request.
    rewardInfo_ = reward ? std::optional(*reward) : std::nullopt;
    if (!rewardInfo_) return GameLogging::Warn("There is no season reward at index {0}", index);
    if (rewardInfo_->rewardItems.empty())
        return GameLogging::Warn("The season reward at index {0} is empty", index);
    ShowItem(rewardInfo_->rewardItems[0]);
    descText->SetText(LocalText("Ladder.LadderReward", UserRankNameIconDataMgr::Instance().GetRankNameForDesc(
                                                           rewardInfo_->ladderLevel)));
    // Reads rewardInfo_ without a check, so it may only run after the tests above.
    RefreshState();
}

float IconScale(const GoodsLook& reward, float cardScale) {
    // Faces are tested first and ignore cardScale. Cards are recognised by a range of
    // PropItemType, so the order of that enum matters: a type placed between HeroTaste and
    // SkinExchange counts as a card.
    if (reward.IsFace()) return 0.75f;
    const PropItemType type = reward.item ? reward.item->itemType : PropItemType();
    const bool isCard = type >= PropItemType::HeroTaste && type <= PropItemType::SkinExchange;
    return isCard ? cardScale : reward.scale;
}

void LobbyArenaRankRewardIndex::ShowItem(const LadderRewardItem& item) {
    const auto look = LookOf(item.type, item.data);
    // Set before the test for an unknown item, so a reused row doesn't keep the previous item's
    // level or count.
    levelText->SetText(look ? look->Level() : "");
    countText->SetText(std::to_string(item.num));
    countText->SetActive(item.num > 1);
    if (!look)
        return GameLogging::Fatal(rewardFaultCode, "Unknown reward {1} of type {0}", item.type, item.data);
    tip->SetText(look->name, look->description);
    icon->SetSpriteAsync(look->icon, true, {});
    // Faces and cards both end up at 0.75 here; other items keep the scale of their look.
    const float scale = IconScale(*look, 0.75f);
    icon->UiRect().SetScale({scale, scale, scale});
}

void LobbyArenaRankRewardIndex::RefreshState() {
    const UserInfoManager& user = UserInfoManager::Instance();
    isEnableReceive_ = user.maxRankLevel.Value() >= rewardInfo_->ladderLevel;
    isRankActive_ = UserRankNameIconDataMgr::GetStatusFlag(user.LadderStatusFlag.Value());
    // Collecting needs the level, the status flag and ReachRankTimes together. IsReceived is asked
    // only when all three hold, so a closed reward is shown as not received.
    const bool open = isEnableReceive_ && isRankActive_ && Ladder().ReachRankTimes,
               isReceived = open && Ladder().IsReceived(rewardIndex_);
    if (!open && !UserRankNameIconDataMgr::Instance().Get(rewardInfo_->ladderLevel))
        return GameLogging::Fatal(rewardFaultCode, "Rank {0} is missing from the rank table",
                                  rewardInfo_->ladderLevel);
    receiveButton->SetActive(!isReceived);
    UITools::SetButtonGray(receiveButton.get(), !open);
    receiveButton->SetInteractable(true);   // a tap says why not
    stateText->SetText(isReceived ? LocalText("RankRoom.IsRecevied") : "");
}

void LobbyArenaRankRewardIndex::OnClickReceiveBtn() {
    if (!rewardInfo_ || !isEnableReceive_ || !isRankActive_) return Window::Hint("RankRoom.ReceiveLimit");
    // The request names the reward by its ladder level, not by the row's index.
    AskLobbyInTurn<&GameMsg::GetLadderRewardRequest::LadderLev>(rewardInfo_->ladderLevel);
    Raise(LobbyEvent::LOBBY_LADDER_SEASONS_HIDE);
}

void LobbyArenaRankBattleIndex::OnRefresh() {
    if (records_.empty()) return GameLogging::Warn("The player has no ranked battles to show");
    const auto battle = Entry(records_);
    if (!battle)
        return GameLogging::Fatal(battleFaultCode, "There is no ranked battle at index {0}", Index());
    const auto ownRecord = std::ranges::find(battle->records, SummonerMgr::Instance().PlayerUid,
                                             &BattleRecordsData::RecordData::uid);
    // A battle without the player's own record is shown as won, but gets neither the MVP mark nor
    // a new hero picture.
    const bool hasRecord = ownRecord != battle->records.end(),
               won = !hasRecord || ownRecord->camp == battle->winCamp;
    constexpr int mvpFlag = 1, hidingFlags = 1 << 11 | 1 << 14;   // bits of `honor`
    // Needs a win, bit 0 set, and bits 11 and 14 both clear: honor 1 shows the mark, while 2049 (1
    // + 2048) and 16385 (1 + 16384) hide it.
    mvpIcon->SetActive(hasRecord && won && (ownRecord->honor & mvpFlag) && !(ownRecord->honor & hidingFlags));
    if (const HeroItemData* const hero =
            hasRecord ? HeroItemDataMgr::Instance().GetHeroItemData(ownRecord->heroId) : nullptr)
        icon->SetSpriteAsync(hero->squareHeadPath);
    stateText->SetText(LocalText(won ? "Notes.Win" : "Notes.Fail"));
    stateText->SetColor(won ? wellColor : amissColor);
    // Row 0 is the newest battle because the screen sorts its records by start time, latest first.
    // The streak is written only there, and only from 2 up.
    const int streak = Index() == 0 ? Ladder().GetNearestBattleStreakTimes() : 0;
    descText->SetText(streak > 1 ? LocalText("RankRoom.WinNum", streak) : "");
    const DateTime began = LobbyTimerFormat::StampToDateTime(battle->startTime);
    dateText->SetText(LocalText("Email.MonthDay", began.Month(), began.Day()));
    timeText->SetText(began.ToString("HH:mm"));
}
}   // namespace GameUI
