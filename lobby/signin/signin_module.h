#pragma once
#include "net/receivers.h"

// Signing in each day, what opens by itself then, and rewards for films.
void RegisterSignin();
ReceiverTable SigninReceivers;
