#pragma once
#include "core/events/all.inc"
