/*
 * Sells a limited number of bundles and hands out their contents. Book takes the diamonds and adds
 * a row for the role, and TakeAll later marks that row as taken and gives the goods. That row is
 * the whole state: its presence means booked, its column means taken, and the number of rows is
 * the number sold. After either step, Tell pushes the new flags to the player.
 */
#include "devserver/activities.h"
#include "devserver/heroes.h"
#include "protocol/messages/events.h"

// The presale of a hero. It is always open, and bookings can be claimed at once.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;

constexpr int copies = 100, price = 320, fullPrice = 880;

// The skin is the one numbered after the hero's default skin, so both depend on the current ladder
// hero.
Gifts Bundle() {
    const int hero = LadderHero();
    return {{GoodsKind::Hero, hero},
            {GoodsKind::Skin, DefaultSkin(hero) + 1},
            {GoodsKind::Item, HeroFragment, 30},
            {GoodsKind::Gold, 0, 2000}};
}

struct Booking {
    bool booked, taken;
};

// The column is read only if a row was found; without one, both values are false.
Booking BookingOf(World& world, Role role) {
    Rows row = world.database.Query("SELECT taken FROM booked WHERE role = ?", role);
    const bool booked = row.Next();
    return {booked, booked && row.Number(0)};
}

int SoldCount(World& world) { return Number(world.database.Query("SELECT count(*) FROM booked")); }

// Adds nothing before booking. Afterwards there are five flags, four for the bundle and one for
// the skin fragments, and all carry the same state.
template <class List> void TellFlags(Booking booking, List& flags) {
    if (!booking.booked) return;
    Gifts all = Bundle();
    all.push_back({GoodsKind::Item, SkinFragment});   // for players who already have the skin
    for (const Goods& goods : all) {
        auto& flag = flags.emplace_back();
        flag.Id = OrFragments(goods).id;   // as in the offer
        flag.Flag = booking.taken;
    }
}

void Tell(World& world, Role role) {
    PushPresaleGoodsUserActivityUpsert push;
    push.Times = push.HasTimes = true;
    push.HasFlags = true;
    TellFlags(BookingOf(world, role), push.Flags);
    Push(world, role, push);
}

Code Query(World& world, Connection& client, const GetPresaleGoodsActivityRequest&,
           GetPresaleGoodsActivityResponse& answer) {
    const Booking booking = BookingOf(world, *client.role);
    auto& offer = answer.Res;
    offer.Id = 1;
    offer.StartTime = offer.OpenTime = std::to_string(YearBegin());
    offer.EndTime = offer.CloseTime = std::to_string(YearEnd());
    offer.Price = fullPrice;
    offer.RealPrice = price;
    offer.TotalNum = copies;
    offer.CurrNum = SoldCount(world);
    offer.Times = booking.booked;
    TellFlags(booking, offer.Flags);
    for (const Goods& goods : Bundle()) {
        auto& entry = offer.Goods.emplace_back();
        // Until the bundle is taken, the entries show what this player would get in place of goods
        // already owned. Afterwards the plain goods are shown, since the player then owns them
        // because of the bundle.
        Describe(booking.taken ? goods : SubstituteFor(world, *client.role, goods), entry);
        entry.SpecialReward = entry.HasSpecialReward = goods.kind == GoodsKind::Hero;
    }
    return Done;
}

Code Book(World& world, Connection& client, const BuyPresaleGoodsRequest&, BuyPresaleGoodsResponse&) {
    const Role role = *client.role;
    // Booking again succeeds without a second payment.
    if (BookingOf(world, role).booked) return Done;
    // Checked before the payment, so that nobody pays for a bundle that is sold out. With 100
    // copies, the booking that finds 99 rows is the last one.
    if (SoldCount(world) >= copies) return SoldOut;
    if (!Take(world, role, {GoodsKind::Diamonds, 0, price})) return NoDiamondsForEvent;
    world.database.Do("INSERT INTO booked (role) VALUES (?)", role);
    Tell(world, role);
    return Done;
}

Code TakeAll(World& world, Connection& client, const RewardPresaleGoodsRequest&,
             RewardPresaleGoodsResponse& answer) {
    const Role role = *client.role;
    const Booking booking = BookingOf(world, role);
    if (!booking.booked || booking.taken) return NothingToDo;
    // Marked before the goods are given, so that another request finds the bundle taken. The
    // answer describes what Give returns, which may differ from the bundle.
    world.database.Do("UPDATE booked SET taken = 1 WHERE role = ?", role);
    for (const Goods& goods : Bundle()) Describe(Give(world, role, goods), answer.Res.emplace_back());
    Tell(world, role);
    return Done;
}

Code QuerySold(World& world, Connection&, const GetPresaleGoodsBoughtNumRequest&,
               GetPresaleGoodsBoughtNumResponse& answer) {
    answer.CurrNum = SoldCount(world);
    return Done;
}

constexpr Service rows[] = {
    On<Query>(),
    On<Book>(),
    On<TakeAll>(),
    On<QuerySold>(),
};
}   // namespace

std::span<const Service> PresaleServices() { return rows; }
}   // namespace DevServer
