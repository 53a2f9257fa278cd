#pragma once
#include "core/app/port.h"
#include "lobby/profile/society.h"

// What the players' profiles ask of features that aren't built yet; see core/app/port.h. Whoever builds the
// feature calls it in place of the port, which then goes.
namespace Features {
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }

struct LegionMemberItemDataMgr {                                       // TODO(legions)
    PORT(LegionMemberItemDataMgr, MemberName, std::string(int job));   // of a rank in a legion
};
struct LobbyPersonalRecordsMgr {                            // TODO(records)
    PORT(LobbyPersonalRecordsMgr, RecordGameType, int());   // which battles the list of records shows; 0: all
};
struct NamePlateMedalDataMgr {   // TODO(medals)
    PORT(NamePlateMedalDataMgr, GetMedalData, std::optional<NpMedalData>(int id));
};
#undef PORT
}   // namespace Features
