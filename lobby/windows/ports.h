#pragma once
#include "core/app/port.h"
#include "core/panels/windows/window_structs.h"
#include <optional>

namespace GameUI {
class UIImage;
}

// TODO: what the lobby's windows ask of features that aren't built yet; see core/app/port.h. Each is named as
// the feature names it. Whoever builds the feature calls it in place of the port, which then goes.
namespace WindowSources {
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }

// TODO(runes)
struct RuneItemData {
    int Level = 0;
    std::string Name, Description, IconPath;
    std::string MainAttribute;   // what the first of its attributes is called
};
struct RuneItemDataMgr {
    PORT(RuneItemDataMgr, GetRuneItemData, const RuneItemData*(int id));
};

// TODO(shop)
struct VoiceItemData {
    std::string Name, IconPath, Description;
};
struct VoiceItemDataMgr {
    PORT(VoiceItemDataMgr, GetVoiceItemData, const VoiceItemData*(int id, int kind));
};

// TODO(seasons)
struct LadderDataManager {
    struct Reward {
        int index, ladderLevel;
    };
    PORT(LadderDataManager, GetRewardInfoByRankLevel, std::optional<Reward>(int rankLevel));
    PORT(LadderDataManager, IsReceived, bool(int index));
    PORT(LadderDataManager, SetRewardIndex, void(int index));
};
struct MedalData {
    std::string MedalName, MedalDes, MedalPath;
};
struct NamePlateMedalDataMgr {
    PORT(NamePlateMedalDataMgr, TakeMedal, std::optional<MedalData>());   // of completeMedalShowQueue
    PORT(NamePlateMedalDataMgr, HasMedals, bool());
    PORT(NamePlateMedalDataMgr, ClearMedals, void());
    PORT(NamePlateMedalDataMgr, SetInShow, void(bool));
};

// TODO(chat)
struct ChatTools {   // the refused words in a text
    PORT(ChatTools, CheckChatStringDes, std::vector<std::string>(const std::string& text));
};
// TODO(friends)
struct FriendInviteInfo {
    std::string uid, name, lookFace;   // the path of his head
    int level = 0;
};
struct FriendInviteMgr {
    PORT(FriendInviteMgr, GetFriendInviteInfoData, std::optional<FriendInviteInfo>());
};

// Windows that the lobby opens by itself. True: it has something to show, and has raised LOBBY_POP_SHOWWIND.
using PopUnit = Port<bool(const std::string& panelName)>;
struct LobbyActivityPopUnit {   // TODO(activities), like the weekly one
    PORT(LobbyActivityPopUnit, OnPop, bool(const std::string& panelName));
};
struct LobbyPerWeekPopUnit {
    PORT(LobbyPerWeekPopUnit, OnPop, bool(const std::string& panelName));
};
struct LobbyHeroBookingUnit {   // TODO(heroes)
    PORT(LobbyHeroBookingUnit, OnPop, bool(const std::string& panelName));
};
struct LobbyIntroducePopUnit {   // TODO(lobby)
    PORT(LobbyIntroducePopUnit, OnPop, bool(const std::string& panelName));
};
struct LobbyTournamentPopUnit {   // TODO(teams)
    PORT(LobbyTournamentPopUnit, OnPop, bool(const std::string& panelName));
};
#undef PORT
}   // namespace WindowSources
