#pragma once

// What the server runs for a time, and its rewards.
void RegisterActivities();
