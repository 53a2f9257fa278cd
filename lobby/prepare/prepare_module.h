#pragma once

// Registers the preparation for battles.
void RegisterPrepare();
