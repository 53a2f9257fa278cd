#pragma once

// Where a line of Latin words and Chinese text may end.
inline bool IsBlank(char32_t c) { return c == ' ' || c == '\t' || c == 0x3000; }
bool MayBreakBetween(char32_t a, char32_t b);
// It shows nothing and takes no room: controls, joiners, variants.
bool IsInvisible(char32_t c);
