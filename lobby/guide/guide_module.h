#pragma once

// The guide for new players, with its screens, and the short ones for features that they open for the first
// time.
void RegisterGuide();
void RegisterActivityListTasks();
