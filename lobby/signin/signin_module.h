/*
 * Declares the function that supplies RegisterSignin with the handlers for sign-in messages.
 */
#pragma once
#include "net/receivers.h"

ReceiverTable SigninReceivers;
