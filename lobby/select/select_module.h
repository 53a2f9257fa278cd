#pragma once

// The choice of heroes before a battle.
void RegisterSelect();
