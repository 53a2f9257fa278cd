#pragma once

// Adds the businesses and data of the frame itself to UniverseClasses.
void RegisterFrameClasses();
