#pragma once
#include "core/app/port.h"
#include <optional>
#include <string>

// What the panels of core/panels/ ask of features that stand on them; see core/app/port.h.
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }

namespace Ports {
struct ThemeManager {
    PORT(ThemeManager, IsTheme, bool(std::string_view name));
};
struct PropStatusManager {
    PORT(PropStatusManager, SurplusTimes,
         std::optional<int>(int type));   // seconds; none: he has no such status
};
struct RecordInfoManager {
    PORT(RecordInfoManager, AutoBackLobby, bool());
    PORT(RecordInfoManager, IsPlay, bool());   // a record is being played
};
struct ActorDirector {   // the actors of the battle
    struct Head {
        std::string icon;   // the path of its sprite, for the skin that the hero wears
        bool ally;          // of the local player
    };
    PORT(ActorDirector, GetHead, std::optional<Head>(int instanceId));
};
struct SensitiveWord {
    PORT(SensitiveWord, IsContainsFilterChar, bool(const std::string& text));
};
struct NoviceBehaviorPlayer {
    PORT(NoviceBehaviorPlayer, Start, void(const std::string& tree));   // of the scene that has the focus
};
}   // namespace Ports
#undef PORT
