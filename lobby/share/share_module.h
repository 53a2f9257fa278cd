#pragma once

// Shared pictures, and invitations into the game.
void RegisterShare();
