#pragma once

// What others write to the player, and what he is told.
void RegisterMail();
