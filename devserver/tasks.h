#pragma once
#include "devserver/goods.h"

namespace DevServer {
struct World;

void CountShared(World& world, Role role);   // the player has shared something, which is a daily task
constexpr int lastLevelTask = 10;            // each level up to this one has a task

// What new players get as they level up; the client shows it as an activity.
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
