#pragma once
#include "lobby/profile/heads.h"

struct SummonerInfo;

// A player in a list of the best ones.
struct RankedPlayer {
    std::string uid, name, headPath;
    int rank = 0;   // from 1 on; below 0: none
    int headBox = 0, level = 0, vipLev = 0, headgear = 0, sex = 0;
    int auth = 0;          // a SocietyType
    bool isNull = false;   // nothing is known of him

    bool IsMe() const;

    // Takes over a message's entry. Of friends that has only their ids, and of the local player not even
    // that: the rest is what the client knows.
    template <class Entry> void TakePlayer(const Entry& entry) {
        if constexpr (requires { entry.LookFace; }) {
            uid = *entry.RoleId;
            name = *entry.Name;
            vipLev = entry.VipLev;
            headgear = entry.Headgear;
            headBox = entry.HeadFrame;
            sex = entry.Sex;
            auth = entry.Auth;
            ShowHead(entry.CustomLookFace->empty() ? entry.LookFace : HeadId(entry));
        } else if constexpr (requires { entry.RoleId; }) {
            TakeKnown(*entry.RoleId);
        } else {
            TakeMyself();
        }
        if constexpr (requires { entry.Level; }) level = entry.Level;
    }
    void TakeKnown(const std::string& player);   // whom the client doesn't know has no name
    void TakeMyself();

private:
    void ShowHead(int head);
};
