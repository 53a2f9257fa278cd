#pragma once

// What the player asks of his side's shop. The battle server decides; his bag and his gold tell.
struct ShopRequests {
    // False, with a line in the log: there is no shop.
    static bool Buy(int itemType);
    static bool Sell(int item);            // one of the bag
    static void TakeBack(bool nearShop);   // what he bought or sold last
};
