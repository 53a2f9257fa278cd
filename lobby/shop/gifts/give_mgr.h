#pragma once
#include "core/app/universe_parts.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/players/summoner.h"
#include "lobby/shop/shop_items.h"

namespace GameMsg {
struct StoreGiveFriendStoreItemRequest;
struct StoreQueryLatelyGiftRecordsResponse;
}   // namespace GameMsg

// Something that the player gives to others.
struct GiveData {
    int id = 0;   // for a hero, the id of its default skin
    std::string icon, name;
    int price = 0;   // in diamonds, for each recipient
    int dayInterval = 0;
    bool goodOrgPriceState = false;   // reduced; giveEmoney is the usual price
    int giveEmoney = 0;
    GoodsType type{};

    int GoodsId() const { return type == GoodsType::Hero ? HeroOfSkin(id) : id; }   // the lobby's id
};

enum class GiveFriendsType : int { Friends, LatelyFriends };   // the list in which a recipient is chosen

// A possible recipient: a friend, or somebody who has recently received a gift.
struct GiveFriendsData {
    Ref<Summoner> summoner;   // null if not a friend

    struct GiveLatelyFriendData {
        std::string roleId;
        int lookFace = 0, headFrame = 0;
        std::string name;
    } giveLatelyFriendData;

    const std::string& Uid() const { return summoner ? summoner->InstanceID() : giveLatelyFriendData.roleId; }

    const std::string& Name() const {
        return summoner ? summoner->SummonerInfo->Name : giveLatelyFriendData.name;
    }

    int LookFace() const {
        return summoner ? summoner->SummonerInfo->LookFace : giveLatelyFriendData.lookFace;
    }
};

// The gift that the player is about to make, and its recipients.
class GiveMgr : public TDataSingleton<GiveMgr>, public IClear {
public:
    void SetGiveData(GoodsType type, int id);   // goods that aren't sold have no price
    static GiveData DataOf(GoodsType type, int id);
    const GiveData* GetGiveData(int id) const;   // accepts either id; null if it is another gift
    const GiveData* GetDefGiveData() const { return gift_ ? &*gift_ : nullptr; }

    static std::vector<GiveFriendsData> GiveFriends();   // those who can receive gifts come first
    static std::vector<GiveFriendsData> GetSeekFriends(const std::string& name);   // filtered by name
    std::vector<GiveFriendsData> LatelyFriends;
    void SetLatelyFriends(const GameMsg::StoreQueryLatelyGiftRecordsResponse& answer);

    // The recipients, without duplicates, in the order they were chosen.
    const std::vector<GiveFriendsData>& Selected() const { return selected_; }
    bool IsSelected(const std::string& uid) const;
    std::string NameOf(const std::string& uid) const;   // of a possible recipient; else empty
    void Select(const GiveFriendsData& friendData, bool select);
    void ClearSelectFriends() { selected_.clear(); }
    // Whether the player still sees this gift for exactly these recipients, as the response may come late.
    bool IsShown(const GameMsg::StoreGiveFriendStoreItemRequest& request) const;

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::optional<GiveData> gift_;
    std::vector<GiveFriendsData> selected_;
};

// Receives the list of recent recipients from the lobby.
class GiveBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnRecentGifts(const GameMsg::StoreQueryLatelyGiftRecordsResponse& answer);
};
