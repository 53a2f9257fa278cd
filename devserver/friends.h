#pragma once

namespace DevServer {
struct World;

// Tells friends who has come and who has gone.
void TellFriends(World& world);
}   // namespace DevServer
