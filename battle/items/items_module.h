#pragma once

// Connects what heroes buy and carry in a battle: their bags, the shop, the courier.
void RegisterBattleItems();
