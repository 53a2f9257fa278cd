#pragma once
#include "base/clear.h"
#include "base/subscriptions.h"
#include "core/app/universe_parts.h"
#include "lobby/players/summoner.h"
#include "lobby/runes/rune_pages.h"

// What a referee sees of the room's players before their battle, one player at a time.
struct PetInfo : Object {
    struct PetAttrs {
        int petId = 0;
        std::string name;
        int level = 0;
    };

    std::string uid;
    std::vector<PetAttrs> petList;
};

class RefereeManager : public TDataSingleton<RefereeManager>, public IClear {
public:
    int currRefereeIndex = 0;   // number of the seat
    Ref<Summoner> currRefereeSummoner;

    std::string currRefereeSummonerId() const {
        return currRefereeSummoner ? currRefereeSummoner->InstanceID() : "";
    }

    // A player's pets. Null if the lobby hasn't sent them yet.
    Ref<PetInfo> GetSummonerPetInfo(const std::string& uid) const;
    void AddSummonerPetInfo(const Ref<PetInfo>& pets) { pets_[pets->uid] = pets; }
    bool HasRunePageList(const std::string& uid) const { return pages_.contains(uid); }
    Ref<RunePage> GetRunePage(const std::string& uid, int pageId) const;
    void AddRunePage(const std::string& uid, const Ref<RunePage>& page) { pages_[uid].push_back(page); }

    void Clear() override;

private:
    std::map<std::string, Ref<PetInfo>> pets_;
    std::map<std::string, std::vector<Ref<RunePage>>> pages_;
};

struct RunePageAttrsArgs {   // REFEREE_REQUEST_RUNE_PAGE_ATTRS
    std::string targetId;
    int runePageId = 0;
};

namespace GameMsg {
struct ObserveAllPetsResponse;
struct ObserveAllRunePagesResponse;
struct ObserveRunePageAttrsResponse;
}   // namespace GameMsg

// Requests this data from the lobby when a screen needs it.
class RefereeBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnAskRunes(const std::string& uid);
    void OnRunes(const GameMsg::ObserveAllRunePagesResponse& answer);
    void OnAskPage(const RunePageAttrsArgs& request);
    void OnPage(const GameMsg::ObserveRunePageAttrsResponse& answer);
    void OnAskPets(const std::string& uid);
    void OnPets(const GameMsg::ObserveAllPetsResponse& answer);
    void OnClear() { RefereeManager::Instance().Clear(); }
    void OnRoom();   // called when the lobby's scene starts, and when the current room changes
};

// For screens: follows the rune page that the watched player takes into the battle.
class WatchedRunePage : public Object {
public:
    explicit WatchedRunePage(Callback<void(Ref<RunePage>)> shown) : shown_(std::move(shown)) {}
    void Follow();
    void Unfollow();

private:
    void OnPlayer(const std::string& uid);
    void OnPageId(int pageId);

    const Callback<void(Ref<RunePage>)> shown_;
    Ref<Summoner> player_;
    Subscriptions listening_, playerListening_;
};

void RegisterReferee();
