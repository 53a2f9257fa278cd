#pragma once

// Visual effects and sounds of battles.
void RegisterBattleEffects();
void RegisterAudioControllers();
void RegisterSoundControllers();
void RegisterTowerControllers();
