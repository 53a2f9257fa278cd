#pragma once

// Adds the work of the scenes before the login to UniverseClasses, and connects what others ask of it.
void RegisterUpdates();
