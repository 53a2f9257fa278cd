#pragma once

// Registers battle records, and the results of the last battle.
void RegisterRecords();
