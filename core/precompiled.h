#pragma once
// Headers that most screens include, compiled once for the core and everything that depends on it.
#include "base/precompiled.h"
#include "core/panels/panel.h"
#include <atomic>
#include <chrono>
#include <coroutine>
#include <list>
#include <unordered_set>
