#pragma once

// The tables and data of the players' profiles, and what happens when one looks at another's.
void RegisterProfile();
