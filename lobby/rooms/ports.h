#pragma once
#include "core/app/port.h"
#include "net/messages/device_rooms.h"
#include <optional>

// What rooms ask of features that aren't built yet; see core/app/port.h. Each is named as the feature names
// it. Whoever builds the feature calls it in place of the port, which then goes.
namespace Features {
#define PORT(module, operation, ...)                                                                         \
    static inline Port<__VA_ARGS__> operation { #module "." #operation }

// TODO(heroselect)
struct RecommendWayMgr {   // the lanes that the player's team has chosen
    PORT(RecommendWayMgr, ClearAllSelectWay, void());
    PORT(RecommendWayMgr, AddSelectData, void(int way, const std::string& summonerUid, int heroId));
    PORT(RecommendWayMgr, LacksWayView, bool(int way));   // it can't be shown
};
struct LobbyBPHelper {
    PORT(LobbyBPHelper, ClearBPData, void());
};
struct LobbyBPReqSwapArgs {       // PUSH_BPReqSwapHero
    std::string reqID, targetID;  // who asks whom for his hero
    int time = 0;                 // seconds to answer
    int data1 = 0;                // how often the first one wins with it, in percent
};
struct TalentSkillsMgr {
    PORT(TalentSkillsMgr, GetTalentLs, std::vector<int>(int roomType, int maxPlayerNum));
};

// TODO(chat)
struct RoomChat {
    PORT(ChatManager, ClearTypeAhead, void());
};
struct VoicedChatArgs {   // QJCHAT_RECONNECT_VOIP_CONFERENCE
    std::string Conferenceid;
    std::int64_t Roomid = 0;
};

// TODO(profile)
struct RoomMembers {   // what the nameplates show
    PORT(SocietyHelp, CreateSociety, void(const std::string& uid, int sex, int auth));
};

// TODO(friends)
struct RefloatTeammatesMgr {
    PORT(RefloatTeammatesMgr, HasMates, bool());   // there are some who were caught, of a known kind
};

// TODO(watching)
struct PlayBattleData {   // WITNESS_BATTLE_PLAY
    std::int64_t roomId = 0;
    std::string lookPlayerUid;   // whom to follow
};
struct RefereeManager {
    PORT(RefereeManager, currRefreeSummonerId, std::string());
};

// TODO(stores)
struct SkinShop {
    PORT(ShopItemManager, QueryShopStoreItemsData, void(int goodsType, int page));
};

// TODO(rankings)
struct RankConfig {
    PORT(UserRankNameIconDataMgr, SingleLevel, std::optional<int>());   // from which level on that mode is open
};

// TODO(localserver). Battles on this device.
struct DeviceBattles {
    PORT(SimulateLobbyMapDataMgr, HasMapData, bool(std::int64_t roomId));
    PORT(LocalServerMgr, CreateBSClientMatchRoom, void(const Ref<GameMsg::MatchRoomEnterRequset>& room));
};
#undef PORT
}   // namespace Features
