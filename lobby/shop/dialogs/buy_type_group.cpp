/*
 * Maps a currency to the player's balance and to the message for a shortage, with a switch over
 * single BuyType values.
 */
#include "lobby/shop/dialogs/buy_type_group.h"
#include "core/app/user_info_manager.h"
#include "lobby/legion/legion_ui_data_mgr.h"
#include "lobby/shop/buy_parameters.h"
#include "lobby/shop/shop_business.h"
#include "protocol/messages/answer_codes.h"

std::optional<int> OwnedAmount(int buyType, RuneChipType runeChips) {
    const UserInfoManager& player = UserInfoManager::Instance();
    switch (buyType) {
    case BuyType::Coin: return player.Money.Value();
    case BuyType::Diamond: return player.EMoney.Value();
    case BuyType::Pebble: return player.PebbleNum.Value();
    case BuyType::RuneChip: return RuneChipMgr::Instance().ChipCount(runeChips).Value();
    case BuyType::Legion: return LegionUIDataMgr::Instance().myMemberInfoData.Lmoney.Value();
    // Nothing, unlike 0, means that the balance is unknown; callers must test for it before they
    // compare.
    default: return {};
    }
}

bool ExplainShortage(int buyType) {
    using namespace GameMsg;
    switch (buyType) {
    case BuyType::Coin: ShopBusiness::ExplainRefusal(AnswerCode::NoGold); return true;
    case BuyType::Pebble: ShopBusiness::ExplainRefusal(AnswerCode::NoPebbles); return true;
    // Fragments get a message here although OwnedAmount knows no balance for them; the hero dialog
    // takes that balance from the player's pieces.
    case BuyType::Patch:
    case BuyType::RuneChip: ShopBusiness::ExplainRefusal(AnswerCode::NoChips); return true;
    default: return false;
    }
}
