#pragma once

// Registers the buttons of the hero's skills.
void RegisterBattleButtons();
