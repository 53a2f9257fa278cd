#pragma once
#include "devserver/accounts.h"
#include "protocol/messages/answer_codes.h"
#include "protocol/messages/goods.h"

namespace DevServer {
struct World;

AnswerCode::Code BuyRune(World& world, Role role, int rune, int count, int currency);

// How many of these goods the player has bought in that store: today or this week if the limit is for a day
// or a week, else so far.
int Bought(World& world, Role role, GoodsType store, int id, ShopBuyLimitType limit = ShopBuyLimitType::None);
void RecordPurchase(World& world, Role role, GoodsType store, int id, int count);
}   // namespace DevServer
