/*
 * Declares the one entry point that registers the room screens' classes.
 */
#pragma once

void RegisterRoomScreens();
