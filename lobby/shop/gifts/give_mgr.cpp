/*
 * Holds the gift being prepared and its recipients, which the gift dialogs read and change. DataOf
 * builds a gift from the look and shop tables, Select keeps the recipients free of duplicates, and
 * IsShown matches a request against the current state. GiveBusiness passes recent recipients from
 * the lobby's answer into the manager and then announces them.
 */
#include "lobby/shop/gifts/give_mgr.h"
#include "base/put_by_key.h"
#include "core/events/ui_event_manager.h"
#include "lobby/friends/summoner_friend_mgr.h"
#include "lobby/items/goods_look.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/heads.h"
#include "lobby/shop/events.h"
#include "protocol/messages/gifts.h"

static void SetPrice(GiveData& gift, int goodsId) {
    const ShopItem* const goods = ShopItemManager::Instance().GetTypeShopItemById(gift.type, goodsId);
    if (!goods) return;
    // A discount price counts only if it is at least 1 and differs from the usual one. With
    // giveEmoney 100, a discount price of 80 gives price 80 and true; 0 or 100 gives price 100 and
    // false.
    gift.goodOrgPriceState = goods->giveEmoneyDiscount >= 1 && goods->giveEmoneyDiscount != goods->giveEmoney;
    gift.price = gift.goodOrgPriceState ? goods->giveEmoneyDiscount : goods->giveEmoney;
    gift.giveEmoney = goods->giveEmoney;
    gift.dayInterval = goods->GetDayInterval();
}

void GiveMgr::SetGiveData(GoodsType type, int id) { gift_ = DataOf(type, id); }

static GameUI::GetItemDataGoodsType KindSoldIn(GoodsType store) {
    using enum GameUI::GetItemDataGoodsType;
    switch (store) {
    case GoodsType::Hero: return Hero;
    case GoodsType::Skin: return Skin;
    case GoodsType::Rune: return Rune;
    case GoodsType::Pet: return Pet;
    case GoodsType::VoicePackage: return VoicePackage;
    default: return Prop;
    }
}

GiveData GiveMgr::DataOf(GoodsType type, int id) {
    GiveData gift{.id = id, .type = type};
    // The tables are searched by GoodsId, the hero's id, while gift.id keeps the skin id that the
    // caller passed. If nothing is found, the result carries only the type.
    const auto look = LookOf(KindSoldIn(type), gift.GoodsId());
    if (!look) return {.type = type};
    gift.name = look->name;
    gift.icon = look->IsFace() ? look->card : look->icon;
    SetPrice(gift, gift.GoodsId());
    return gift;
}

const GiveData* GiveMgr::GetGiveData(int id) const {
    return gift_ && (gift_->id == id || gift_->GoodsId() == id) ? &*gift_ : nullptr;
}

std::string GiveMgr::NameOf(const std::string& uid) const {
    // A recent recipient need not be a friend, so the two gift lists are searched before the
    // friend list.
    for (const auto* const list : {&selected_, &LatelyFriends})
        if (const auto found = std::ranges::find(*list, uid, &GiveFriendsData::Uid); found != list->end())
            return found->Name();
    const auto& friends = SummonerMgr::Instance().FriendList;
    const auto found = std::ranges::find(friends, uid, &Summoner::InstanceID);
    return found == friends.end() ? "" : (*found)->SummonerInfo->Name;
}

// ---- Recipients

std::vector<GiveFriendsData> GiveMgr::GiveFriends() {
    std::vector<GiveFriendsData> friends;
    for (const Ref<Summoner>& summoner : SummonerFriendMgr::FriendsForGifts())
        friends.push_back({summoner, {}});
    return friends;
}

std::vector<GiveFriendsData> GiveMgr::GetSeekFriends(const std::string& name) {
    // Every name contains the empty string, so without this check an empty search would return all
    // friends.
    if (name.empty()) return {};
    std::vector<GiveFriendsData> friends = GiveFriends();
    std::erase_if(friends, [&](const auto& friendData) { return friendData.Name().find(name) == name.npos; });
    return friends;
}

void GiveMgr::SetLatelyFriends(const GameMsg::StoreQueryLatelyGiftRecordsResponse& answer) {
    LatelyFriends.clear();
    for (const auto& user : answer.Users) {
        // The summoner stays null, so Uid, Name and LookFace fall back on the data copied from the
        // answer.
        const GiveFriendsData friendData{{},
                                         {*user.RoleId,
                                          HeadId(user.LookFace, user.CustomLookFace, user.SignCLF),
                                          user.HeadFrame, *user.Name}};
        PutByKey(LatelyFriends, friendData, &GiveFriendsData::Uid);
    }
}

bool GiveMgr::IsSelected(const std::string& uid) const {
    return std::ranges::find(selected_, uid, &GiveFriendsData::Uid) != selected_.end();
}

// Repeating a call changes nothing: a recipient already chosen isn't added twice, and removing one
// who isn't chosen has no effect.
void GiveMgr::Select(const GiveFriendsData& friendData, bool select) {
    if (!select)
        std::erase_if(selected_, [&](const auto& chosen) { return chosen.Uid() == friendData.Uid(); });
    else if (!IsSelected(friendData.Uid()))
        selected_.push_back(friendData);
}

bool GiveMgr::IsShown(const GameMsg::StoreGiveFriendStoreItemRequest& request) const {
    // The order counts too: a request for A, B doesn't match a selection of B, A. Requests are
    // filled from selected_ in its own order, so an unchanged selection matches.
    return gift_ && int(gift_->type) == request.StoreType && gift_->GoodsId() == request.ItemId &&
           std::ranges::equal(request.FriUids, selected_, {}, {}, &GiveFriendsData::Uid);
}

void GiveMgr::Clear() {
    gift_.reset();
    LatelyFriends.clear();
    selected_.clear();
}

void GiveBusiness::OnStart() { Listen<&GiveBusiness::OnRecentGifts>(LobbyEvent::LOBBY_SET_LATELY_GIVE_DATA); }

void GiveBusiness::OnRecentGifts(const GameMsg::StoreQueryLatelyGiftRecordsResponse& answer) {
    // Stored before the event is raised, because its listeners read LatelyFriends.
    GiveMgr::Instance().SetLatelyFriends(answer);
    Raise(LobbyEvent::LOBBY_CREATE_LATELY_VIEW);
}
