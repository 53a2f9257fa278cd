#pragma once
#include "devserver/goods.h"

// Kinds of items and pets, and what used items bring.
namespace DevServer {

struct ItemKind {
    int id = 0;
    std::string name;   // a text key
    int price = 0;      // in gold, for players who sell it; 0: it can't be sold
    // Of bags, gifts and chests: the gold that it costs to open them, and what is in them, as kinds, ids and
    // counts.
    int openingPrice = 0;
    std::string kinds, ids, counts;
    HAS_FIELDS;
    std::vector<Goods> Contents() const;
};

ItemKind ItemKindOf(int item);   // empty if there is none

struct PetKind {
    struct Level {
        int stones = 0;   // that the next level costs
        int speed = 0;    // in battles
        HAS_FIELDS;
    };

    int id = 0;
    std::vector<Level> levels;
    HAS_FIELDS;
};

const PetKind* PetKindOf(int pet);   // null if there is none
}   // namespace DevServer
