#include "devserver/service.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/store.h"

// What the shop sells. Goods are made up here from the ids of the client's tables.
namespace DevServer {
namespace {
using namespace GameMsg;
using Id = ELobbyMsgProto;

enum Kind { Hero = 3, Skin = 4, Pet = 7 };
enum { Sell = 1, Give = 4 };   // of its flags
constexpr int firstHero = 1001, lastHero = 1016;

int QueryItems(World&, Connection&, const StoreQueryStoreItemsRequest& request,
               StoreQueryStoreItemsResponse& answer) {
    const auto add = [&](int id, int money, int emoney) {
        auto& goods = AddTo(answer.Store);
        goods.Id = id;
        goods.Position = 1000 - int(answer.Store.size());
        goods.OrgMoney = goods.NowMoney = money;
        goods.OrgEmoney = goods.NowEmoney = goods.GiveEmoney = emoney;
        goods.IsSell = 1;
        goods.StoreFlag = Sell | Give;
    };
    answer.StoreType = request.StoreType;
    for (int hero = firstHero; hero <= lastHero; ++hero) {
        if (request.StoreType == Hero) add(hero, 2000 + hero % 5 * 1500, 180 + hero % 5 * 60);
        if (request.StoreType == Skin) add(hero * 100 + 1, 0, 288 + hero % 3 * 100);
    }
    for (int pet = 1; request.StoreType == Pet && pet <= 3; ++pet) add(pet, pet * 3000, pet * 150);
    return Done;
}

constexpr Service rows[] = {
    On<QueryItems>(Id::StoreQueryStoreItems),
    Nothing<StoreQueryStoreDetailResponse>(Id::StoreQueryStoreDetail),
    Nothing<StoreQueryRecommendItemsResponse>(Id::StoreQueryRecommendStoreItems),
};
}   // namespace

std::span<const Service> StoreServices() { return rows; }
}   // namespace DevServer
