#pragma once

// The tables of items and pets, the player's bag, and what happens when something in it is used.
void RegisterItems();
