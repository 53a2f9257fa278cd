#pragma once

void RegisterBattleInput();   // how the player steers his hero and aims his skills
