#pragma once

// What battles show and sound like.
void RegisterBattleEffects();
void RegisterAudioControllers();
void RegisterSoundControllers();
void RegisterTowerControllers();
