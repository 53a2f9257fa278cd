#pragma once

// Requests to the shop of the player's team. The battle server decides; the result arrives as changes of bag
// and gold.
struct ShopRequests {
    // Returns false and logs an error if there is no shop.
    static bool Buy(int itemType);
    static bool Sell(int item);        // id of an item in the bag
    static void Undo(bool nearShop);   // undoes the last purchase or sale
};
