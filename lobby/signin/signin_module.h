#pragma once
#include "net/receivers.h"

// Daily sign-in, the windows that then open by themselves, and rewards for advertisements.
void RegisterSignin();
ReceiverTable SigninReceivers;
