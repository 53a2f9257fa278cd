#pragma once

// The buttons of the hero's skills.
void RegisterBattleButtons();
