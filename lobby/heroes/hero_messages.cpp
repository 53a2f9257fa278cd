/*
 * Turns the lobby's messages into changes of the hero and mastery managers and into events for the
 * screens. The table of receivers at the end ties message types to handlers, and HeroReceivers
 * hands it out. A typical handler first updates the shared manager and then raises an event, so
 * that listeners find the new data. Equipment pages take another path: they aren't stored here but
 * travel inside the event's arguments, built by PagesOf for the full query and by OnPage for a
 * single change.
 */
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "lobby/games/bet/bet_game.h"
#include "lobby/games/bet/events.h"
#include "lobby/heroes/events.h"
#include "lobby/heroes/hero_recom_args.h"
#include "lobby/heroes/heroes_module.h"
#include "lobby/heroes/mastery.h"
#include "lobby/heroes/summoner_user_heroes.h"
#include "lobby/heropages/events.h"
#include "lobby/prepare/events.h"
#include "lobby/select/events.h"
#include "protocol/messages/heroes.h"

// Handles the lobby's messages about the player's heroes and skins, and the equipment selected for them.
namespace {
using namespace GameMsg;
using BattleType = EHeroRecomEquipBattleType;

SummonerUserHeroManager& Heroes() { return SummonerUserHeroManager::Instance(); }

int OwnedCount() { return Heroes().OwnHeroCount() + Heroes().OwnSkinCount(); }

void RefreshExchangeShop(int countBefore) {   // its offers depend on owned heroes and skins
    BetGameDataMgr& bets = BetGameDataMgr::Instance();
    // Compares sums, so an answer that leaves the number of heroes and skins as it was doesn't
    // mark the shop, even if expiry times have changed.
    if (bets.StateNow() != BetGameDataMgr::InProgress || OwnedCount() == countBefore) return;
    bets.ExchangeShop.hasUnseenChanges = true;
    Raise(LobbyEvent::LOBBY_BETGAME_REDPOINT_REFRESH);
}

// ---- Responses

void OnHeroes(const HeroQueryHeroesResponse& answer) {
    // Taken before the loop, because adding heroes changes the sum that RefreshExchangeShop
    // compares with it.
    const int countBefore = OwnedCount();
    for (const auto& hero : answer.Heroes) Heroes().AddOwnHero(hero.Id, hero.ExpireTime, hero.Created);
    RefreshExchangeShop(countBefore);
    // Set before the events, so that a listener that checks it sees the query as answered.
    Heroes().IsAllHeroesRequested = true;
    Raise(LobbyEvent::LOBBY_QUERY_HEROS_RESPONSE);
    Raise(BattleTeamEvent::LOBBYBATTLETEAM_TEAM_MAINSTATE);
}

void OnSkins(const HeroQuerySkinsResponse& answer) {
    const int countBefore = OwnedCount();
    for (const auto& skin : answer.Skins) Heroes().AddOwnSkin(skin.Id, skin.ExpireTime);
    RefreshExchangeShop(countBefore);
    Raise(LobbyEvent::REFRESH_ALL_HERO_VIEW);
}

void OnMasteries(const HeroQueryExtensionsResponse& answer) {
    MasteryMgr::Instance().InitMasteryData(answer);
    Raise(LobbyEvent::HERO_PROFICIENCY_UPDATE);
}

void OnFreeHeroes(const HeroQueryLimitedFreeHeroListResponse& answer) {   // also at midnight
    Heroes().SetFreeHeroData(answer);
    Raise(LobbyEvent::REFRESH_ALL_HERO_VIEW);
}

HeroRecomHeroUpdateArgs PagesOf(const HeroQuerySelectDataResponse::_SelectData& hero, BattleType battle) {
    // EquipPageIds holds the page in use by kind of battle: position 0 for three lanes, 1 for one
    // lane. With {2}, the three-lane arguments get selected 2, and the one-lane ones keep -1.
    const std::size_t index = battle == BattleType::Normal5V5 ? 0 : 1;
    HeroRecomHeroUpdateArgs args{.battleType = battle, .heroId = hero.HeroId};
    if (index < hero.EquipPageIds.size()) args.selected = hero.EquipPageIds[index];
    for (const auto& page : index == 0 ? hero.ThreeWayEquip : hero.SingleWayEquip) {
        auto& entry = args.pages.emplace_back();
        // Pages are numbered by their position in the list. The entry has already been added, so
        // the third page gets 3 - 1 = 2.
        entry.pageIdx = int(args.pages.size()) - 1;
        entry.name = *page.PageName;
        // A page whose first item is 0 counts as empty: its equips stay empty rather than holding
        // zeros.
        if (!page.Equip.empty() && page.Equip[0] > 0) entry.equips = page.Equip;
    }
    return args;
}

void OnSelectData(const HeroQuerySelectDataResponse& answer) {
    if (answer.Code != 0) return;
    HeroRecomUpdateAllHeroArgs all;
    for (const auto& hero : answer.SelectData) {
        // An id of 0 counts as missing, and a skin is put on only if both ids are there.
        if (hero.HeroId != 0 && hero.SkinId != 0) Heroes().SetHeroPutOnSkin(hero.HeroId, hero.SkinId);
        // HasEquipPageIds alone is enough for an entry, so such a hero yields two, one for each
        // kind of battle, even if a list of pages is empty.
        if (hero.HasThreeWayEquip || hero.HasEquipPageIds)
            all.HeroDatas.push_back(PagesOf(hero, BattleType::Normal5V5));
        if (hero.HasSingleWayEquip || hero.HasEquipPageIds)
            all.HeroDatas.push_back(PagesOf(hero, BattleType::SingleWay5V5));
    }
    Raise(LevelEventDefine::HERORECOMEQUIP_QUERYALL, all);
}

// Reports a changed page. A response with an error contains nothing else.
template <class Answer>
void OnPage(EventWith<HeroRecomHeroUpdateArgs, GameEventManager> event, const Answer& answer,
            HeroRecomHeroUpdateArgs::HeroRecomPageElement page) {
    // With an error, heroId and selected keep -1 and pages stays empty, so listeners have to check
    // Code first.
    HeroRecomHeroUpdateArgs args{.Code = answer.Code};
    if (answer.Code == 0) {
        args.heroId = answer.HeroId;
        // Type 1 means three lanes; every other value is taken as one lane.
        args.battleType = answer.Type == 1 ? BattleType::Normal5V5 : BattleType::SingleWay5V5;
        args.pages.push_back(std::move(page));
    }
    Raise(event, args);
}

void OnPageEquipment(const ChangeHeroEquipIdResponse& answer) {
    // The name is left empty, which tells listeners that the equipment is what changed.
    OnPage(LevelEventDefine::HERORECOMEQUIP_PAGE_UPDATE, answer,
           {.pageIdx = answer.PageIndex, .equips = answer.Equip});
}

void OnPageName(const ChangeHeroEquipPageNameResponse& answer) {
    OnPage(LevelEventDefine::HERORECOMEQUIP_RENAME, answer,
           {.pageIdx = answer.PageIndex, .name = *answer.PageName});
}

// ---- Pushes

void OnHeroUpsert(const PushHeroUpsert& push) {
    Heroes().AddOwnHero(push.Id, push.ExpireTime, push.Created);
    Raise(LobbyEvent::UPDATE_HERO_UPSERT_VIEW, push.Id);
    Raise(BattleTeamEvent::LOBBYBATTLETEAM_TEAM_MAINSTATE);
}

void OnSkinUpsert(const PushSkinUpsert& push) {
    Heroes().AddOwnSkin(push.Id, push.ExpireTime);
    Raise(LobbyEvent::UPDATE_SKIN_UPSERT_VIEW, push.Id);
}

void OnHeroDelete(const PushHeroDelete& push) {
    Heroes().RemoveOwnHero(push.Id);
    Raise(BattleTeamEvent::LOBBYBATTLETEAM_TEAM_MAINSTATE);
}

void OnSkinDelete(const PushskinDelete& push) {
    Heroes().RemoveOwnSkin(push.Id);
    Raise(LobbyEvent::DELETE_SKIN);
}

void OnDayFreeUsed(const PushDayFreeHeroUsedAdd& push) { Heroes().AddUsedDayFreeHero(push.Id); }

void OnDayFreeReset(const PushDayFreeHeroUsesReset& push) {
    Heroes().ResetUsedDayFreeHero(push.UsedDayFreeHeroes);
}

void OnWeekFree(const PushWeekFreeHeroUpdate& push) {
    Heroes().UpdateWeekFreeHeroData(push);
    Raise(LobbyEvent::REFRESH_ALL_HERO_VIEW);
}

void OnMastery(const PushHeroMasteryUpsert& push) { MasteryMgr::Instance().UpdateMasteryData(push); }

void OnSelectDataUpdate(const PushHeroSelectDataUpdate& push) {
    // The position again gives the kind of battle, so one push can raise several events: {2, 0}
    // reports page 2 for three lanes, then page 0 for one lane. The arguments carry no pages,
    // because just the selection is reported.
    for (std::size_t i = 0; i < push.EquipPageIds.size(); ++i)
        Raise(LevelEventDefine::HERORECOMEQUIP_SELECTED_INDEX,
              HeroRecomHeroUpdateArgs{.battleType = i == 1 ? BattleType::SingleWay5V5 : BattleType::Normal5V5,
                                      .heroId = push.HeroId,
                                      .selected = push.EquipPageIds[i]});
    // A push can be about pages alone; without this check, a SkinId that wasn't sent would be
    // stored as the hero's skin.
    if (push.HasSkinId) Heroes().SetHeroPutOnSkin(push.HeroId, push.SkinId);
}

// Message types without Call have no handler here. Among them are the responses to a changed
// selection or skin; the resulting state is taken in by OnSelectData and OnSelectDataUpdate.
constexpr Receiver receivers[] = {
    Receive<HeroQueryHeroesResponse>().Tip().Call<OnHeroes>(),
    Receive<HeroQuerySkinsResponse>().Tip().Call<OnSkins>(),
    Receive<HeroQueryExtensionsResponse>().Tip().Call<OnMasteries>(),
    Receive<HeroQueryLimitedFreeHeroListResponse>().Tip().Call<OnFreeHeroes>(),
    Receive<HeroQuerySelectDataResponse>().Call<OnSelectData>(),
    Receive<HeroChangeSelectDataResponse>(),
    Receive<HeroPutOnHeroSkinResponse>().Tip(),
    Receive<ChangeHeroEquipIdResponse>().Call<OnPageEquipment>(),
    Receive<ChangeHeroEquipPageNameResponse>().Call<OnPageName>(),

    Receive<PushHeroUpsert>().Call<OnHeroUpsert>(),
    Receive<PushSkinUpsert>().Call<OnSkinUpsert>(),
    Receive<PushHeroDelete>().Call<OnHeroDelete>(),
    Receive<PushskinDelete>().Call<OnSkinDelete>(),
    Receive<PushDayFreeHeroUsedAdd>().Call<OnDayFreeUsed>(),
    Receive<PushDayFreeHeroUsesReset>().Call<OnDayFreeReset>(),
    Receive<PushWeekFreeHeroUpdate>().Call<OnWeekFree>(),
    Receive<PushHeroMasteryUpsert>().Call<OnMastery>(),
    Receive<PushHeroSelectDataUpdate>().Call<OnSelectDataUpdate>(),
};
}   // namespace

// The span stays valid for the whole run, since the array has static storage.
std::span<const Receiver> HeroReceivers() { return receivers; }
