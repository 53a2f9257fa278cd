#pragma once
#include "net/receivers.h"

// Activities: events that the server runs for a limited time, and their rewards.
void RegisterActivities();
ReceiverTable ActivityReceivers;
