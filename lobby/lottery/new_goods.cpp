/*
 * Keeps the wheels loaded so far, by hero or skin, and the prizes of the last draw.
 * QueryLotteryList asks the lobby only for an unknown wheel; the answer is stored by
 * SetNewMallRotary, and a draw's prizes by NewStoreLottery, each of which then raises an event.
 */
#include "lobby/lottery/new_goods.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/lottery/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/lotteries.h"

void NewMallRotaryDataManager::Clear() {
    newMallRotaryData_.clear();
    lsGetNewMallRewardData.clear();
    SelectNewMallType = 0;
}

const NewMallRotaryDataManager::Wheel* NewMallRotaryDataManager::GetLsNewMallRotary() const {
    const auto found = newMallRotaryData_.find(SelectNewMallType);
    return found == newMallRotaryData_.end() ? nullptr : &found->second;
}

void NewMallRotaryDataManager::QueryLotteryList(int typeId) {
    if (!newMallRotaryData_.contains(typeId))
        TellLobby<&GameMsg::StoreQueryLotteryListRequest::TypeId>(typeId);
}

void NewMallRotaryDataManager::SetNewMallRotary(const GameMsg::StoreQueryLotteryListResponse& answer) {
    // The type comes from the request that is being answered, since the player may have selected
    // another hero or skin in the meantime.
    const int type = AnsweredRequest<&GameMsg::StoreQueryLotteryListRequest::TypeId>(SelectNewMallType);
    const auto& list = answer.LotteryList;
    Wheel& wheel = newMallRotaryData_[type] = {list.Emoney, list.MultiTimeEmoney, {}};
    for (const auto& prize : list.Lottery) wheel.prizes.push_back({prize.Sequence, prize.WinItem, prize.Num});
    Raise(LobbyEvent::STOP_REWARD);
}

void NewMallRotaryDataManager::NewStoreLottery(const GameMsg::StoreNewLotteryResponse& answer) {
    const bool isTurning = !lsGetNewMallRewardData.empty();   // for the previous draw
    // A refusal ends here only while prizes of an earlier draw are left; with an empty list,
    // SELECT_ROTARY is still raised.
    if (ShowIfRefused(answer.Code) && isTurning) return;
    for (const auto& reward : answer.Rewards) lsGetNewMallRewardData.push_back({reward.WinItem, reward.Num});
    Raise(LobbyEvent::SELECT_ROTARY);
}
