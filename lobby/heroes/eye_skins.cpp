/*
 * Keeps the looks the player has, each with its expiry time, and the one in use. An answer from
 * the lobby rebuilds both lists through UpdateEyeSkinData, and a single gain goes through
 * AddHasEyeSkinData. Queries of the state end in eyeSkinGetState, which compares the expiry with
 * the lobby's clock at the moment of asking.
 */
#include "lobby/heroes/eye_skins.h"
#include "base/game_time.h"
#include "core/events/ui_event_manager.h"
#include "lobby/heroes/events.h"
#include "lobby/shop/events.h"
#include "lobby/shop/shop_items.h"
#include "protocol/messages/looks.h"

EyeSkinGetType EyeSkinUIData::eyeSkinGetState() const {
    if (ExpireTime == 0) return EyeSkinGetType::Gotten;
    // Evaluated anew at each call, so a trial ends without a message: with ExpireTime 500, it is
    // Tasting at 499 and NotGet from 500 on.
    const bool hasTimeLeft = ExpireTime > 0 && ExpireTime > Clocks::Lobby().NowSeconds();
    return hasTimeLeft ? EyeSkinGetType::Tasting : EyeSkinGetType::NotGet;
}

const EyeSkinUIData* EyeSkinDataMgr::GetEyeSkinUIDataById(int id) const {
    const auto found = std::ranges::find(owned_, id, &EyeSkinUIData::Id);
    return found == owned_.end() ? nullptr : &*found;
}

EyeSkinGetType EyeSkinDataMgr::Get_GetTypeStateById(int id) const {
    const EyeSkinUIData* const skin = GetEyeSkinUIDataById(id);
    return skin ? skin->eyeSkinGetState() : EyeSkinGetType::NotGet;
}

bool EyeSkinDataMgr::IsFreeEyeSkin(int id) const {
    return std::ranges::find(lsfreeEyeSkin_, id) != lsfreeEyeSkin_.end();
}

void EyeSkinDataMgr::AddFreeEyeSkinData(int id) {
    if (!IsFreeEyeSkin(id)) lsfreeEyeSkin_.push_back(id);
}

void EyeSkinDataMgr::AddHasEyeSkinData(int id, std::int64_t expireTime) {
    const auto found = std::ranges::find(owned_, id, &EyeSkinUIData::Id);
    if (found == owned_.end())
        owned_.push_back({id, expireTime});
    else
        found->ExpireTime = expireTime;
    OwnUsing = id;
    Raise(LobbyEvent::LOBBY_BUY_EYE_SKIN);
}

void EyeSkinDataMgr::UpdateEyeSkinData(const GameMsg::EyeQuerySkinResponse& answer) {
    // Emptied first, so that looks missing from the answer don't linger.
    OnUnload();
    for (const int id : answer.FreeEyeSkin) {
        AddFreeEyeSkinData(id);
        AddHasEyeSkinData(id, 0);
    }
    for (const auto& skin : answer.EyeSkins) AddHasEyeSkinData(skin.Id, skin.ExpireTime);
    // Must follow the loops, since AddHasEyeSkinData puts whatever it adds into use.
    OwnUsing = answer.EyeSkinUsing;
    Raise(LobbyEvent::SHOP_QUERY_FINISHED_CALLBACK, GoodsType::EyeSkin);
}

void EyeSkinDataMgr::OnUnload() {
    owned_.clear();
    lsfreeEyeSkin_.clear();
}
