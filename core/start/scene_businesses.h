#pragma once

// Adds the client's own businesses and data, which belong to no feature, to UniverseClasses.
void RegisterFrameClasses();
