#pragma once

// Makes the lobby's windows known by their names.
void RegisterWindows();
