/*
 * Sends the player's changes of equipment pages to the lobby, and applies the lobby's updates to
 * HeroRecomEquipDataMgr. The request functions change nothing locally; the data changes when the
 * matching event reaches HeroRecomEquipBusiness. Its handlers first stop at a refusal, then write
 * the data, and those for a single change raise an event for the screens last.
 * HeroRecomEquipHeroBusiness only marks the lists of heroes as outdated.
 */
#include "lobby/prepare/items/recom_equip_helper.h"
#include "base/regex_tools.h"
#include "core/events/game_event_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/heroes/events.h"
#include "lobby/prepare/events.h"
#include "lobby/prepare/items/hero_recom_equip.h"
#include "lobby/records/events.h"
#include "lobby/shop/events.h"
#include "net/ask_lobby.h"
#include "protocol/messages/hero_equipment.h"
#include "protocol/messages/heroes.h"

using namespace GameUI;
using namespace GameMsg;

void RecomEquipHelper::ChangeEquips(int heroId, BattleType battle, int pageIndex,
                                    const std::vector<int>& equips) {
    ChangeHeroEquipIdRequest request;
    request.HeroId = heroId;
    request.Type = int(battle);
    request.PageIndex = pageIndex;
    request.Equip = equips;
    AskLobbyInTurn(request);
}

void RecomEquipHelper::Use(int heroId, BattleType battle, const std::vector<int>& equips) {
    // The index is read now and sent along, so the request stays with this page even if another is
    // selected before the lobby responds.
    const int page = HeroRecomEquipDataMgr::Instance().GetHeroRecomEquipData(battle, heroId).SelectedIdx;
    ChangeEquips(heroId, battle, page, equips);
}

void RecomEquipHelper::ChangeName(int heroId, BattleType battle, int pageIndex, const std::string& newName) {
    constexpr int maxWidth = 8;
    // An empty name is caught here too, since the search then finds nothing either.
    if (newName.find_first_not_of(" \t\n") == newName.npos)
        return Window::Hint("DIYSkill.ChangePageNameNull");
    if (!RegexTools::CheckCharLen(newName, maxWidth))
        return Window::Hint("RecommendEquip.ChangePageNameHint");
    const HeroRecomPageData* const page =
        HeroRecomEquipDataMgr::Instance().GetHeroRecomEquipData(battle, heroId).GetCustomPage(pageIndex);
    // An unchanged name ends here without a request or a hint. GetCustomPage returns null for an
    // unknown index, so the page is checked first.
    if (page && page->Name == newName) return;
    ChangeHeroEquipPageNameRequest request;
    request.HeroId = heroId;
    request.Type = int(battle);
    request.PageIndex = pageIndex;
    request.PageName = newName;
    AskLobbyInTurn(request);
}

void RecomEquipHelper::ChangeSelectedIndex(int heroId, const std::vector<int>& indexes) {
    AskLobbyInTurn<&HeroChangeSelectDataRequest::Prop, &HeroChangeSelectDataRequest::HeroId,
                   &HeroChangeSelectDataRequest::EquipPageIds>("equipPageIds", heroId, indexes);
}

// ---- The lobby's responses

static HeroRecomEquipData& RecomEquipOf(const HeroRecomHeroUpdateArgs& args) {
    // A reference to the stored entry, so what the handlers write stays. A hero without an entry
    // gets one by this lookup.
    return HeroRecomEquipDataMgr::Instance().GetHeroRecomEquipData(args.battleType, args.heroId);
}

void HeroRecomEquipBusiness::OnStart() {
    namespace Event = LevelEventDefine;
    Listen<&This::OnEvent_PageEquipUpdate>(Event::HERORECOMEQUIP_PAGE_UPDATE);
    Listen<&This::OnEvent_UpdateAllPages>(Event::HERORECOMEQUIP_QUERYALL);
    Listen<&This::OnEvent_PageNameUpdate>(Event::HERORECOMEQUIP_RENAME);
    Listen<&This::OnEvent_OnSelectedIndex>(Event::HERORECOMEQUIP_SELECTED_INDEX);
    Listen<&This::OnListRequest>(LobbyEvent::Lobby_GodPlayerEquip_CheckData);
    Listen<&This::OnList>(LobbyEvent::Lobby_GodPlayerEquip_Response);
}

void HeroRecomEquipBusiness::OnEvent_PageEquipUpdate(const HeroRecomHeroUpdateArgs& args) {
    // The check for empty pages protects pages[0] below. Only the first page of such an update is
    // applied.
    if (ShowIfRefused(args.Code) || args.pages.empty()) return;
    HeroRecomEquipData& data = RecomEquipOf(args);
    // SetCustomEquips is used rather than the page's own SetEquips so that the description follows
    // the new items. An unknown index changes nothing, but the event below is still raised.
    if (HeroRecomPageData* const page = data.GetCustomPage(args.pages[0].pageIdx))
        data.SetCustomEquips(*page, args.pages[0].equips);
    // Raised after the data is written, so that listeners who read it get the new equipment.
    Raise(LobbyEvent::Lobby_HeroRecom_EquipChanged);
}

void HeroRecomEquipBusiness::OnEvent_PageNameUpdate(const HeroRecomHeroUpdateArgs& args) {
    if (ShowIfRefused(args.Code) || args.pages.empty()) return;
    Window::Hint("Bag.ChangeNameSuccess");
    const std::string& name = args.pages[0].name;
    // The page is found by the index in the response, not by the selection, which may have moved
    // on since the request.
    if (HeroRecomPageData* const page = RecomEquipOf(args).GetCustomPage(args.pages[0].pageIdx))
        page->Name = name;
    Raise(LobbyEvent::Lobby_HeroRecom_PageRename, name);
}

void HeroRecomEquipBusiness::OnEvent_OnSelectedIndex(const HeroRecomHeroUpdateArgs& args) {
    if (ShowIfRefused(args.Code)) return;
    RecomEquipOf(args).SelectedIdx = args.selected;
    Raise(LobbyEvent::Lobby_HeroRecom_SelectIndex, args.selected);
}

void HeroRecomEquipBusiness::OnEvent_UpdateAllPages(const HeroRecomUpdateAllHeroArgs& args) {
    // The code of the whole response decides; those of the single heroes aren't read.
    if (ShowIfRefused(args.Code)) return;
    for (const HeroRecomHeroUpdateArgs& hero : args.HeroDatas) {
        HeroRecomEquipData& data = RecomEquipOf(hero);
        // A negative index means that the response has no selection for this hero, and the current
        // one stays.
        if (hero.selected >= 0) data.SelectedIdx = hero.selected;
        for (const auto& update : hero.pages) {
            HeroRecomPageData* const page = data.GetCustomPage(update.pageIdx);
            // Name and equipment are updated separately, and an empty one means no change. An
            // update with only the name "Mine" keeps the page's items, and one with only an index
            // changes nothing.
            if (page && !update.name.empty()) page->Name = update.name;
            if (page && !update.equips.empty()) data.SetCustomEquips(*page, update.equips);
        }
    }
}

// Requests the equipment of great players.
void HeroRecomEquipBusiness::OnListRequest(int heroId) {
    AskLobbyInTurn<&UserQueryHeroSuperiorityEquipRequest::HeroId>(heroId);
}

void HeroRecomEquipBusiness::OnList(const UserQueryHeroSuperiorityEquipResponse& answer) {
    // Stored before the event, since listeners fetch the new pages from the manager.
    HeroRecomEquipDataMgr::Instance().SetLsGodPlayerEquip(answer);
    Raise(LobbyEvent::Lobby_GodPlayerEquip_RefreshList);
}

void HeroRecomEquipHeroBusiness::OnStart() {
    // Both events lead to the same handler: the lists depend on the shop's limited heroes as well
    // as on those the player has.
    Listen<&HeroRecomEquipHeroBusiness::OnShopHeroChange>(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK);
    Listen<&HeroRecomEquipHeroBusiness::OnShopHeroChange>(LobbyEvent::UPDATE_HERO_UPSERT_VIEW);
}

// The rebuild waits for the next GetHeroesByType, so several events in a row cost one rebuild.
void HeroRecomEquipHeroBusiness::OnShopHeroChange() { HeroRecomEquipHeroMgr::Instance().SetDirty(); }
