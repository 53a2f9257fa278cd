#pragma once

// Registers the tables and data of players' profiles, and the viewing of other profiles.
void RegisterProfile();
