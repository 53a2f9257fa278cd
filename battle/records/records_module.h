/*
 * Declares the function that plugs recording and replay into the client.
 */
#pragma once

void RegisterBattleRecords();
