#pragma once

// Registers the lobby's windows by name.
void RegisterWindows();
