/*
 * Declares the call that registers the classes for battle actors.
 */
#pragma once

void RegisterBattleActors();
