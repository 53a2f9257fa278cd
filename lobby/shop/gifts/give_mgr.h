#pragma once
#include "core/app/universe_parts.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/players/summoner.h"
#include "lobby/shop/shop_items.h"

namespace GameMsg {
struct StoreGiveFriendStoreItemRequest;
struct StoreQueryLatelyGiftRecordsResponse;
}   // namespace GameMsg

// What the player gives to others.
struct GiveData {
    int id = 0;   // of a hero, that of his default skin
    std::string icon, name;
    int price = 0;   // in diamonds, for each who gets one
    int dayInterval = 0;
    bool goodOrgPriceState = false;   // it costs less than usual, which is
    int giveEmoney = 0;
    GoodsType type{};

    int GoodsId() const { return type == GoodsType::Hero ? HeroOfSkin(id) : id; }   // as the lobby has it
};

enum class GiveFriendsType : int { Friends, LatelyFriends };   // where he is chosen

// Somebody who can get it: a friend, or one who got something lately.
struct GiveFriendsData {
    Ref<Summoner> summoner;   // none: no friend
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

// The gift that the player is about to make, and to whom.
class GiveMgr : public TDataSingleton<GiveMgr>, public IClear {
public:
    void SetGiveData(GoodsType type, int id);   // this one; of what isn't sold there are no name and price
    static GiveData DataOf(GoodsType type, int id);
    const GiveData* GetGiveData(int id) const;   // by either id; null: it is another one
    const GiveData* GetDefGiveData() const { return give_ ? &*give_ : nullptr; }

    static std::vector<GiveFriendsData> GiveFriends();   // those first who can get gifts
    static std::vector<GiveFriendsData> GetSeekFriends(const std::string& name);   // with that in their names
    std::vector<GiveFriendsData> LatelyFriends;
    void SetLatelyFriends(const GameMsg::StoreQueryLatelyGiftRecordsResponse& answer);

    // Who gets the gift, each once, in the order in which they were chosen.
    const std::vector<GiveFriendsData>& Selected() const { return selected_; }
    bool IsSelected(const std::string& uid) const;
    std::string NameOf(const std::string& uid) const;   // who can get a gift; else empty
    void Select(const GiveFriendsData& friendData, bool select);
    void ClearSelectFriends() { selected_.clear(); }
    // Whether he still has this gift before him, for just these: its answer may come late.
    bool IsShown(const GameMsg::StoreGiveFriendStoreItemRequest& asked) const;

    void Clear() override;

protected:
    void OnUnload() override { Clear(); }

private:
    std::optional<GiveData> give_;
    std::vector<GiveFriendsData> selected_;
};

// Takes over from the lobby who has had something lately.
class GiveBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnLately(const GameMsg::StoreQueryLatelyGiftRecordsResponse& answer);
};
