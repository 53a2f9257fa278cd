#pragma once
#include "net/receivers.h"

// What the server runs for a time, and its rewards.
void RegisterActivities();
ReceiverTable ActivityReceivers;
