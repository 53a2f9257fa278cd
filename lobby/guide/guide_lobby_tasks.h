#pragma once

// Tasks of guides that ask the lobby something, or tell it: how far the player is, in which room he waits.
void RegisterGuideLobbyTasks();
