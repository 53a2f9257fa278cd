#include "lobby/shop/gifts/give_mgr.h"
#include "base/put_by_key.h"
#include "core/events/ui_event_manager.h"
#include "lobby/friends/summoner_friend_mgr.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/heroes/skin_tables.h"
#include "lobby/items/prop_item_data.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/heads.h"
#include "lobby/shop/events.h"
#include "lobby/shop/voices/voice_tables.h"
#include "protocol/messages/gifts.h"

static void SetPrice(GiveData& gift, int goodsId) {
    const ShopItem* const goods = ShopItemManager::Instance().GetTypeShopItemById(gift.type, goodsId);
    if (!goods) return;
    gift.goodOrgPriceState = goods->giveEmoneyDiscount >= 1 && goods->giveEmoneyDiscount != goods->giveEmoney;
    gift.price = gift.goodOrgPriceState ? goods->giveEmoneyDiscount : goods->giveEmoney;
    gift.giveEmoney = goods->giveEmoney;
    gift.dayInterval = goods->GetDayInterval();
}

void GiveMgr::SetGiveData(GoodsType type, int id) { gift_ = DataOf(type, id); }

GiveData GiveMgr::DataOf(GoodsType type, int id) {
    GiveData gift{.type = type};
    const auto is = [&](const std::string& name, const std::string& icon, int goodsId) {
        gift.id = id;
        gift.name = name;
        gift.icon = icon;
        SetPrice(gift, goodsId);
    };
    switch (type) {
    case GoodsType::PropNewHand:
    case GoodsType::Prop:
    case GoodsType::HeadBox:
    case GoodsType::OtherProp:
    case GoodsType::HotSell:
    case GoodsType::EyeSkin:
    case GoodsType::Nameplate:
        if (const auto* const item = PropItemDataMgr::Instance().GetPropItemById(id))
            is(item->Name(), item->iconPath, id);
        break;
    case GoodsType::Hero:
    case GoodsType::Skin: {
        const SkinItemData* const skin = SkinItemDataMgr::Instance().GetSkinItemData(id);
        if (!skin) break;
        if (type == GoodsType::Skin) {
            is(skin->Name(), skin->skinCardPath, id);
        } else if (const auto* const hero = HeroItemDataMgr::Instance().GetHeroItemData(skin->heroID)) {
            is(hero->Name(), skin->skinCardPath, hero->heroID);
        }
        break;
    }
    case GoodsType::VoicePackage:
        if (const auto* const voice = VoiceItemDataMgr::Instance().GetVoiceItemData(id))
            is(voice->Name(), voice->iconPath, id);
        break;
    default: break;
    }
    return gift;
}

const GiveData* GiveMgr::GetGiveData(int id) const {
    return gift_ && (gift_->id == id || gift_->GoodsId() == id) ? &*gift_ : nullptr;
}

std::string GiveMgr::NameOf(const std::string& uid) const {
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
    if (name.empty()) return {};
    std::vector<GiveFriendsData> friends = GiveFriends();
    std::erase_if(friends, [&](const auto& friendData) { return friendData.Name().find(name) == name.npos; });
    return friends;
}

void GiveMgr::SetLatelyFriends(const GameMsg::StoreQueryLatelyGiftRecordsResponse& answer) {
    LatelyFriends.clear();
    for (const auto& user : answer.Users) {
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

void GiveMgr::Select(const GiveFriendsData& friendData, bool select) {
    if (!select)
        std::erase_if(selected_, [&](const auto& chosen) { return chosen.Uid() == friendData.Uid(); });
    else if (!IsSelected(friendData.Uid()))
        selected_.push_back(friendData);
}

bool GiveMgr::IsShown(const GameMsg::StoreGiveFriendStoreItemRequest& request) const {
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
    GiveMgr::Instance().SetLatelyFriends(answer);
    Raise(LobbyEvent::LOBBY_CREATE_LATELY_VIEW);
}
