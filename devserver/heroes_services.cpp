#include "devserver/goods.h"
#include "devserver/service.h"
#include "net/messages/heroes.h"
#include "net/messages/lobby_msg_proto.h"

// Heroes and skins, as the client's tables number them, and which skin each hero wears.
namespace DevServer {
namespace {
using namespace GameMsg;

int HeroOf(int skin) { return skin / 100; }

template <class List> void TellOwned(World& world, Role role, GoodsKind kind, List& list) {
    for (Rows owned = world.database.Query(
             "SELECT id, expires, created FROM owned WHERE role = ? AND kind = ?", role, int(kind));
         owned.Next();) {
        auto& told = AddTo(list);
        told.Id = int(owned.Number(0));
        told.ExpireTime = int(owned.Number(1));
        if constexpr (requires { told.Created; }) told.Created = owned.Number(2);
    }
}
int QueryHeroes(World& world, Connection& client, const HeroQueryHeroesRequest&,
                HeroQueryHeroesResponse& answer) {
    TellOwned(world, *client.role, GoodsKind::Hero, answer.Heroes);
    return Done;
}
int QuerySkins(World& world, Connection& client, const HeroQuerySkinsRequest&,
               HeroQuerySkinsResponse& answer) {
    TellOwned(world, *client.role, GoodsKind::Skin, answer.Skins);
    return Done;
}
int QueryFreeHeroes(World&, Connection&, const HeroQueryLimitedFreeHeroListRequest&,
                    HeroQueryLimitedFreeHeroListResponse& answer) {
    answer.WeekFreeHeroes = {weekFree};
    answer.DayFreeHeroes = {dayFree};
    return Done;
}
int QuerySelectData(World& world, Connection& client, const HeroQuerySelectDataRequest&,
                    HeroQuerySelectDataResponse& answer) {
    Rows worn = world.database.Query("SELECT skin FROM heroSkins WHERE role = ?", *client.role);
    while (worn.Next()) {
        auto& hero = AddTo(answer.SelectData);
        hero.SkinId = int(worn.Number(0));
        hero.HeroId = HeroOf(hero.SkinId);
    }
    return Done;
}
int PutOnSkin(World& world, Connection& client, const HeroPutOnHeroSkinRequest& request,
              HeroPutOnHeroSkinResponse&) {
    if (!Owned(world, *client.role, {GoodsKind::Skin, request.SkinId}) ||
        HeroOf(request.SkinId) != request.HeroId)
        return Refused;
    world.database.Do("INSERT OR REPLACE INTO heroSkins (role, hero, skin) VALUES (?, ?, ?)", *client.role,
                      request.HeroId, request.SkinId);
    PushHeroSelectDataUpdate change;
    change.HeroId = request.HeroId;
    change.SkinId = request.SkinId;
    client.Push(ELobbyMsgProto::PushHeroSelectDataUpdate, change);
    return Done;
}

int QueryMastery(World& world, Connection& client, const HeroQueryExtensionsRequest&,
                 HeroQueryExtensionsResponse& answer) {
    for (Rows mastery = world.database.Query("SELECT hero, points FROM mastery WHERE role = ?", *client.role);
         mastery.Next();) {
        auto& hero = AddTo(answer.Extensions);
        hero.HeroId = int(mastery.Number(0));
        hero.Mastery = int(mastery.Number(1));
    }
    return Done;
}

using Id = ELobbyMsgProto;
constexpr Service services[] = {
    On<QueryHeroes>(Id::HeroQueryHeroes),
    On<QuerySkins>(Id::HeroQuerySkins),
    On<QueryFreeHeroes>(Id::HeroQueryLimitedFreeHeroList),
    On<QuerySelectData>(Id::HeroQuerySelectData),
    On<PutOnSkin>(Id::HeroPutOnHeroSkin),
    On<QueryMastery>(Id::HeroQueryExtensions),
};
}   // namespace

std::span<const Service> HeroesServices() { return services; }
}   // namespace DevServer
