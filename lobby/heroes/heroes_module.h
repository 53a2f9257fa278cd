/*
 * Declares the list of message receivers that RegisterHeroes adds.
 */
#pragma once
#include "net/receivers.h"

std::span<const GameMsg::Receiver> HeroReceivers();
