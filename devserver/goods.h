#pragma once
#include "devserver/accounts.h"
#include "net/messages/goods.h"

// What players own, and how it changes hands: the database keeps it, and whoever is in the lobby hears of it.
namespace GameMsg {
struct StoreQueryStoreDetailResponse;
}
namespace DevServer {

struct World;

using GoodsKind = ShopItemType;
// Items of the lobby's tables that the server knows by name.
enum Item {
    BagOfGold = 1,
    Chest = 2,
    OldKey = 3,
    GiftBox = 4,
    SealedChest = 5,   // opening it costs gold
    Token = 100100,    // for bets
    GoldCard = 101000,
    ExpCard = 102020,
    RenameCard = 103000,
    LegionRenameCard = 103003,
    PetStone = 103010,
    Horn = 103011,
    SkinChip = 103020,
    HeroChip = 103030,
    AllHeroCard = 103031,
    GoldStone = 103032,   // a balance of the role, not in the bag
    RuneChip = 104080,
    RuneEssence = 104090,
    Die = 105000,   // of the dice board, as the next
    StarShard = 105001,
    HandLamp = 170001,   // eye skins; everybody has the first
    StormLamp = 170002
};
// The kind of what players wear, which its id tells, also in the bag; Item: it is nothing of that.
GoodsKind WornKind(int id);
struct Goods {
    GoodsKind kind;
    int id = 0;   // of which item, hero ...; balances have none
    int count = 1;
};

bool IsOnce(GoodsKind kind);   // one has it or not: heroes, and all that is worn
// What somebody gets who is given that: its price in chips, if he has it already.
Goods Instead(World& world, Role role, const Goods& goods);
Goods Give(World& world, Role role, const Goods& goods);   // returns what he got
// Takes them from the player, who hears of it. False: he hasn't so many, and keeps what he has.
[[nodiscard]] bool Take(World& world, Role role, const Goods& goods);
[[nodiscard]] int Pay(World& world, Role role, const Goods& price);   // 0, or a refusal: he has too little
int Dice(int sides);                                      // for prizes, from 0 on: nobody can foresee it
int Owned(World& world, Role role, const Goods& goods);   // how many, whatever the count; of a hero 1 at most

// Writes them into a message's record of a reward.
template <class Record> void Describe(const Goods& goods, Record& record) {
    record.Type = int(goods.kind);
    record.Data = goods.id;
    record.Num = goods.count;
}

constexpr int heroChips = 60, skinChips = 90;            // that pay a hero, or a skin
constexpr int ladderHero = 1016;                         // the ladder's greatest reward; no shop has him
constexpr int OwnLook(int hero) { return hero * 100; }   // the skin that he comes with

int WeekFree();                 // the hero whom everybody may play this week
constexpr int dayFree = 1006;   // the hero whom VIP players may play
bool MayPlay(World& world, Role role, int hero);
bool MayWear(World& world, Role role, int skin);

void GiveStarters(Database& database, Role role, bool beginner);   // what players begin with, once

void TellDraws(World& world, Role role, GameMsg::StoreQueryStoreDetailResponse& answer);   // of runes
// What helps a player for a while: kept with how many battles are left, or until when (seconds since 1970).
enum Status { GoldTimes = 1011, ExpTime = 1022, FirstVictory = 1031 };
bool HasWonToday(World& world, Role role);
int ChipsFor(int rune);                                                    // that pay it
int BuyRune(World& world, Role role, int rune, int count, int currency);   // in the shop; gives the code
int VipLevelOf(int paid);                                                  // by what a player has paid in all
int Today();   // as 20261231; what counts by the day is kept with it
}   // namespace DevServer
