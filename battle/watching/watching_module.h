/*
 * Lets the program register the watching classes without including their headers.
 */
#pragma once
void RegisterWatching();
