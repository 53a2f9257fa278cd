/*
 * Declares the call that makes the lobby's settings pages available.
 */
#pragma once

void RegisterLobbySettings();
