#include "devserver/player.h"
#include "devserver/service.h"
#include "net/messages/heroes.h"
#include "net/messages/lobby_msg_proto.h"

// Heroes and skins. Everybody owns the same, as the client's tables number them; what they wear is kept.
namespace DevServer {
namespace {
using namespace GameMsg;

constexpr int heroes[] = {1001, 1002, 1003, 1004}, weekFree = 1005, dayFree = 1006;
constexpr int skinsEach = 2;   // the first is the hero's own look

int HeroOf(int skin) { return skin / 100; }
bool Owned(int skin) {
    return std::ranges::find(heroes, HeroOf(skin)) != std::end(heroes) && skin % 100 < skinsEach;
}

int QueryHeroes(World&, Connection&, const HeroQueryHeroesRequest&, HeroQueryHeroesResponse& answer) {
    for (const int id : heroes) AddTo(answer.Heroes).Id = id;
    return Done;
}
int QuerySkins(World&, Connection&, const HeroQuerySkinsRequest&, HeroQuerySkinsResponse& answer) {
    for (const int id : heroes)
        for (int skin = 0; skin < skinsEach; ++skin) AddTo(answer.Skins).Id = id * 100 + skin;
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
    if (!Owned(request.SkinId) || HeroOf(request.SkinId) != request.HeroId) return Refused;
    world.database.Do("INSERT OR REPLACE INTO heroSkins (role, hero, skin) VALUES (?, ?, ?)", *client.role,
                      request.HeroId, request.SkinId);
    PushHeroSelectDataUpdate change;
    change.HeroId = request.HeroId;
    change.SkinId = request.SkinId;
    client.Push(ELobbyMsgProto::PushHeroSelectDataUpdate, change);
    return Done;
}

using Id = ELobbyMsgProto;
constexpr Service services[] = {
    On<QueryHeroes>(Id::HeroQueryHeroes),
    On<QuerySkins>(Id::HeroQuerySkins),
    On<QueryFreeHeroes>(Id::HeroQueryLimitedFreeHeroList),
    On<QuerySelectData>(Id::HeroQuerySelectData),
    On<PutOnSkin>(Id::HeroPutOnHeroSkin),
    Nothing<HeroQueryExtensionsResponse>(Id::HeroQueryExtensions),   // nobody has fought yet
};
}   // namespace

std::span<const Service> HeroesServices() { return services; }
}   // namespace DevServer
