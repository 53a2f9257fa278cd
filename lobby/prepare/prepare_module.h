#pragma once

// What the player prepares for battles.
void RegisterPrepare();
