#pragma once

// Assembles the client: connects the classes and functions of all modules to its core.
void RegisterModules();
