/*
 * Declares the registration functions that RegisterBattleEffects calls for further controllers.
 */
#pragma once

void RegisterAudioControllers();
void RegisterSoundControllers();
void RegisterTowerControllers();
