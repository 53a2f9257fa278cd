#pragma once

// The tables of items and pets, the player's bag, and the use of items.
void RegisterItems();
