/*
 * Keeps the values of a red envelope's form within what the player may choose, and decides who may
 * send or take one. The range checks correct their field in place and return where it landed, so a
 * form calls them after an edit and then shows the field again. Their limits come from tables
 * chosen by envelope type and VIP level, and for some fields from the player's money or the
 * legion's size. The share count is bounded by the sum, so a changed sum calls for a new check of
 * the count.
 */
#include "lobby/legion/lucky_money.h"
#include "core/app/user_info_manager.h"
#include "core/panels/windows/window.h"
#include "engine/text/localization.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/profile/rank_names.h"
#include "lobby/recharge/vip_tables.h"

using Range = LegionLuckyMoneyInfoData::Range;
using GameUI::Window;

namespace {
const UserInfoManager& User() { return UserInfoManager::Instance(); }

// Null has two causes: the player has no VIP level, or the level has no row in the table. Callers
// that treat these differently look at the level again.
const VipItemData* Vip() {
    const int level = User().vipLevel.Value();
    return level > 0 ? VipItemDataMgr::Instance().GetVipItemData(level) : nullptr;
}

const LegionLuckyMoneyLimitConfigData* Limits(LuckyMoneyType type) {
    return LegionLuckyMoneyLimitConfigDataMgr::Instance().GetItemData(type);
}

// The upper limit is tested first. If both limits are equal, or the upper one is below the lower,
// the value ends at maxValue and the result is Highest, never Lowest.
Range ClampValue(int& value, int minValue, int maxValue) {
    if (value >= maxValue) {
        value = maxValue;
        return Range::Highest;
    }
    if (value <= minValue) {
        value = minValue;
        return Range::Lowest;
    }
    return Range::Within;
}
}   // namespace

Ref<LegionLuckyMoneyInfoData> LegionLuckyMoneyInfoData::CreateDefault(LuckyMoneyType type) {
    const Ref<LegionLuckyMoneyInfoData> envelope = make<LegionLuckyMoneyInfoData>();
    envelope->LuckyMoneyTypeValue = type;
    envelope->SumNum = 10;
    envelope->PieceNum = 5;
    envelope->Level = 8;
    envelope->Blessings = LocalText("Legion.LuckyMoney.DefaultBlessing");
    return envelope;
}

Range LegionLuckyMoneyInfoData::CheckLadderLv() {
    return ClampValue(RankLevel, 0, UserRankNameIconDataMgr::Instance().GetRankNameCount());
}

Range LegionLuckyMoneyInfoData::CheckActive() {
    const auto* const limits = Limits(LuckyMoneyTypeValue);
    // Without a row of limits the value stays as it is and counts as Within.
    return limits ? ClampValue(WeeklyActivity, limits->minActiveLimit, limits->maxActiveLimit)
                  : Range::Within;
}

Range LegionLuckyMoneyInfoData::CheckLevel() {
    const auto* const limits = Limits(LuckyMoneyTypeValue);
    return limits ? ClampValue(Level, limits->minLevelLimit, limits->maxLevelLimit) : Range::Within;
}

Range LegionLuckyMoneyInfoData::CheckCount() {
    const auto* const limits = Limits(LuckyMoneyTypeValue);
    if (PieceNum == 0) return Range::NoChoice;
    if (!limits) return Range::Within;
    const int members = int(LegionUIDataMgr::Instance().lstLegionMemberListItemData.size()),
              maxPieces = std::min(SumNum, members);
    // There can't be more shares than units of money or members. With a sum of 10 and 7 members,
    // maxPieces is 7, so 9 shares become 7 and the result is Highest. If maxPieces doesn't exceed
    // the minimum, PieceNum is left alone.
    return maxPieces <= limits->minPicee ? Range::NoChoice
                                         : ClampValue(PieceNum, limits->minPicee, maxPieces);
}

Range LegionLuckyMoneyInfoData::CheckSumNum() {
    const bool usesDiamonds = LuckyMoneyTypeValue == LuckyMoneyType::EMoney;
    const VipItemData* const vip = Vip();
    // Diamonds need a VIP row, which also makes the use of vip below valid. Pebbles go on without
    // one only at VIP level 0, where the limit for players without VIP applies.
    if (!vip && (usesDiamonds || User().vipLevel.Value() > 0)) return Range::NoChoice;
    const auto* const limits = Limits(LuckyMoneyTypeValue);
    if (!limits) return Range::Within;
    const int maxSum = usesDiamonds ? std::min(vip->legionEmoneyNumLimit, User().EMoney.Value())
                                    : std::min(vip ? vip->legionCmoneyNumLimit : limits->noVipCmoneyMaxSumNum,
                                               User().PebbleNum.Value());
    // Must be read before the clamp changes SumNum. With a minimum of 10, a maximum of 4 and a sum
    // of 10, the sum becomes 4 and the result is NoChoice instead of Highest.
    const bool hadChoice = SumNum > limits->minSumNum;
    const Range range = ClampValue(SumNum, limits->minSumNum, maxSum);
    return range == Range::Highest && !hadChoice ? Range::NoChoice : range;
}

// Subtracts what the member has sent from the allowance and stops at 0. An allowance of 5 with 3
// sent leaves 2.
int LegionLuckyMoneyInfoData::CheckSendState() const {
    const MemberInfoData& member = LegionUIDataMgr::Instance().myMemberInfoData;
    const VipItemData* const vip = Vip();
    const int level = User().vipLevel.Value();
    if (!vip && level > 0) GameLogging::Error("VIP level {0} is missing from the VIP table", level);
    if (LuckyMoneyTypeValue == LuckyMoneyType::EMoney)
        return vip ? std::max(0, vip->legionEmoneyLimit - member.RedEMoneyNum) : 0;
    int allowed = vip ? vip->legionCmoneyLimit : 0;
    if (level < 1)
        if (const auto* const limits = Limits(LuckyMoneyTypeValue)) allowed = limits->noVipCmoneyMaxPiece;
    return std::max(0, allowed - member.RedCMoneyNum);
}

bool LegionLuckyMoneyInfoData::CheckGetLimit() const {
    const std::string money =
        LocalText(LuckyMoneyTypeValue == LuckyMoneyType::EMoney ? "Money_Diamond" : "Money_Pepple");
    // Both conditions are worked out before any hint, so a player who fails both is told of both.
    const bool hasLevel = User().Level.Value() >= Level, hasRank = User().RankLevel.Value() >= RankLevel;
    if (!hasLevel) Window::Hint(LocalText("Legion.LuckyMoney.GetLimitLv", Level, money));
    if (!hasRank)
        Window::Hint(LocalText("Legion.LuckyMoney.GetLimitRankLevel",
                               UserRankNameIconDataMgr::Instance().GetRankNameForLegion(RankLevel), money));
    return hasLevel && hasRank;
}
