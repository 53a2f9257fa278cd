#pragma once

// Registers the panels and tables of core/panels/.
void RegisterPanels();
