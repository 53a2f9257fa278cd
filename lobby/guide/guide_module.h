#pragma once

// The guide for new players, with its screens, and the short guides to features.
void RegisterGuide();
void RegisterActivityListTasks();
