#pragma once
#include "lobby/common/red_point_config_mgr.h"

// The tasks' points come from the lobby; this entry has none of its own.
class LobbyTaskRedPoint : public RedPointConfigBase {};
