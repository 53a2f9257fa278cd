#pragma once

// Puts the client together: gives the frame of the client the classes and operations of all modules.
void RegisterModules();
