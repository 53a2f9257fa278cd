#pragma once
// Compiled once for the core and all that stands on it: what most screens include anyway.
#include "base/precompiled.h"
#include "core/panels/panel.h"
#include <atomic>
#include <chrono>
#include <coroutine>
#include <list>
#include <unordered_set>
