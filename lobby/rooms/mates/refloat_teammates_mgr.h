#pragma once
#include "base/ordered_map.h"
#include "base/singleton.h"
#include "lobby/rooms/mates/mate_tables.h"
#include "lobby/rooms/mates/refloat_teammates_data.h"
#include "lobby/rooms/messages/args.h"
#include <queue>

// A master who is alone in his room can throw a ball to catch mates: players who allow it, or computer
// players. He invites one of them, who gets a window to agree in. Both then sit in a room for two.
// RefloatTeammatesBusiness keeps this up to date; the screens are beside it.
class RefloatTeammatesMgr : public TDataSingleton<RefloatTeammatesMgr>, public IClear {
public:
    static constexpr int ConfirmTime = 10;         // seconds to answer an invitation
    static constexpr float AnimationTime = 4.0f;   // seconds of a throw that catches nobody

    // Who was caught last, and who has caught the player, by their uids; computer players by their numbers.
    const OrderedMap<std::string, RefloatTeammatesData>& CatchMateDic() const { return mates_; }
    RefloatTeammatesData* TryGetCaughtMate(const std::string& uid);   // null: he isn't there
    void AddCaughtMate(RefloatTeammatesData mate);
    void RemoveCaughtMate(const std::string& uid) { mates_.erase(uid); }
    int GetAuth(const std::string& uid);   // a SocietyType
    void ClearCaughtMates() { mates_.clear(); }
    void Clear() override;

    // What the last throw caught, until one of them was invited or the player has gone back.
    RefloatTeammatesArgs::RefloatType Type{};
    std::string CurInviteeUid;   // whom the player invited last, by the same ids

    Ref<InviteGameData> InviteData;            // the last one that came
    std::string CurInviterUid;                 // whose it is; empty: the player has agreed
    std::queue<std::string> InviterUidQueue;   // who was replaced by the next, and is to be refused

    // The player has praised somebody, and follows him or asks to be his friend in one go: until the answer.
    bool IsAppraiseAndFocusVa = false, AppraiseAndFriend = false;
    bool RemindReady = false;   // the master has asked the player to get ready

    // The other one in the current room for two; none: the player is alone.
    static std::optional<std::string> TryGetOtherUid();
    static bool IsAI();   // the player has caught a computer player, who sits there

    // So many different pictures for the ball, in any order. All that there are, with a line in the log:
    // there are too few.
    std::vector<RefloatNpCatchBallData> GetBallData(int num);

protected:
    void OnUnload() override;

private:
    void LoadBallConfig();
    OrderedMap<std::string, RefloatTeammatesData> mates_;
    std::vector<RefloatNpCatchBallData> ball_;
};
