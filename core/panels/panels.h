#pragma once

// Makes the panels and tables of core/panels/ known by their names.
void RegisterPanels();
