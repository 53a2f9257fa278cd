#pragma once

// The chats.
void RegisterChat();
