/*
 * Declares the call that registers the battle's control classes.
 */
#pragma once

void RegisterBattleControl();
