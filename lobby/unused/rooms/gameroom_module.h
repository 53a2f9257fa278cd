/*
 * Declares the single registration function, which takes and returns nothing.
 */
#pragma once

void RegisterGameRoom();
