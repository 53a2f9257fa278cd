#pragma once

// Decides where lines of Latin words and Chinese text may end.
inline bool IsBlank(char32_t c) { return c == ' ' || c == '\t' || c == 0x3000; }
bool MayBreakBetween(char32_t a, char32_t b);
// Whether it is invisible and takes no room: controls, joiners, variation selectors.
bool IsInvisible(char32_t c);
