#pragma once

// Registers the classes of the scenes before the login in UniverseClasses, and connects the ports that others
// use.
void RegisterUpdates();
