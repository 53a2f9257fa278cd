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
struct TalentSkillsMgr {
    PORT(TalentSkillsMgr, GetTalentLs, std::vector<int>(int roomType, int maxPlayerNum));
};

// TODO(chat)
struct RoomChat {
    PORT(ChatManager, ClearTypeAhead, void());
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

// TODO(localserver). Battles on this device.
struct DeviceBattles {
    PORT(SimulateLobbyMapDataMgr, HasMapData, bool(std::int64_t roomId));
    PORT(LocalServerMgr, CreateBSClientMatchRoom, void(const Ref<GameMsg::MatchRoomEnterRequset>& room));
};
#undef PORT
}   // namespace Features
