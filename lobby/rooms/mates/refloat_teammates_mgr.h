#pragma once
#include "base/ordered_map.h"
#include "base/singleton.h"
#include "lobby/rooms/mates/mate_tables.h"
#include "lobby/rooms/mates/refloat_teammates_data.h"
#include "lobby/rooms/messages/args.h"
#include <queue>

// A master who is alone in a room can throw a ball to catch mates: players who allow it, or computer players.
// The master invites one of them, who can agree in a window. Both then sit in a room for two.
// RefloatTeammatesBusiness keeps this up to date; the screens are beside it.
class RefloatTeammatesMgr : public TDataSingleton<RefloatTeammatesMgr>, public IClear {
public:
    static constexpr int ConfirmTime = 10;         // seconds to answer an invitation
    static constexpr float AnimationTime = 4.0f;   // seconds of a throw that catches nobody

    // The mates caught last, inviters, and the players in the room for two, by their uids; computer players
    // by their numbers.
    const OrderedMap<std::string, RefloatTeammatesData>& CatchMateDic() const { return mates_; }
    RefloatTeammatesData* TryGetCaughtMate(const std::string& uid);   // null if not found
    void AddCaughtMate(RefloatTeammatesData mate);
    void RemoveCaughtMate(const std::string& uid) { mates_.erase(uid); }
    SocietyType GetAuth(const std::string& uid);
    void ClearCaughtMates() { mates_.clear(); }
    void Clear() override;

    // What the last throw caught, until a mate was invited or the player has gone back.
    RefloatTeammatesArgs::RefloatType Type{};
    std::string CurInviteeUid;   // the mate invited last, by the same ids

    Ref<InviteGameData> InviteData;            // the latest invitation that was shown
    std::string CurInviterUid;                 // its sender; empty once the player has answered
    std::queue<std::string> InviterUidQueue;   // senders of replaced invitations, still to be refused

    // The player has praised somebody and follows or befriends them in the same step; set until the answer.
    bool IsAppraiseAndFocusVa = false, AppraiseAndFriend = false;
    bool RemindReady = false;   // the master has asked the player to get ready

    // The other player in the current room for two; none if the player is alone.
    static std::optional<std::string> TryGetOtherUid();
    static bool IsAI();   // the player has caught a computer player, who sits in the room

    // That many different pictures for the ball, in random order. If `count` is less than 32, or there are
    // too few, all of them, with a line in the log.
    std::vector<RefloatNpCatchBallData> GetBallData(int count);

protected:
    void OnUnload() override;

private:
    void LoadBallConfig();
    OrderedMap<std::string, RefloatTeammatesData> mates_;
    std::vector<RefloatNpCatchBallData> ballPictures_;
};
