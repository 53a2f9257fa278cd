#pragma once
#include "battleserver/content.h"
#include "devserver/accounts.h"

namespace DevServer {
struct World;

// The data of battles: heroes with their roles, and names for computer players.
const Combat::Content& BattleContent();
const std::vector<int>& AllHeroes();   // their ids
bool IsHero(int id);

// How players get a hero or skin, as its file in content/heroes says.
struct HeroOffer {
    int id = 0;
    // Of heroes: "start", "shop" or "ladder"; empty for those that are free in some weeks.
    std::string access;
    bool isNew = false, isFeatured = false, takesCoupon = false;
    int gold = 0, diamonds = 0;   // the price; 0: not sold for it
    int discount = 0;             // tenths of the price to pay; 0: all of it
    int recommended = 0;          // its place among what the shop recommends; 0: not there
    HAS_FIELDS;
};

HeroOffer OfferOf(int id);   // empty if there is none
std::vector<int> HeroesWith(std::string_view access);

int LadderHero();   // the ladder's highest reward, which no shop sells; 0: none
int WeekFree();     // the hero that everybody may play this week
int VipHero();      // the one that everybody with a VIP level may play
bool MayPlay(World& world, Role role, int hero);
bool MayWear(World& world, Role role, int skin);
}   // namespace DevServer
