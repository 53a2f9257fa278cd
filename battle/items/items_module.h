#pragma once

// Registers what heroes buy and carry in a battle: bags, shop, courier.
void RegisterBattleItems();
