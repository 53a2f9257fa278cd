#pragma once
#include "devserver/goods.h"

// What players are asked to do, by all that the database knows of them.
namespace DevServer {
void TellTasks(World& world, Role role);   // how far he is, after he has done something

// What new players get on their way up; the client shows it as an activity.
struct NewbieGift {
    int level;
    Goods goods;
};
inline constexpr NewbieGift newbieGifts[] = {{2, {GoodsKind::Gold, 0, 500}},
                                             {5, {GoodsKind::Item, GiftBox, 1}},
                                             {10, {GoodsKind::Pebbles, 0, 50}},
                                             {15, {GoodsKind::Item, GoldCard, 3}},
                                             {20, {GoodsKind::Diamonds, 0, 50}}};
}   // namespace DevServer
