#pragma once
#include "lobby/profile/heads.h"

struct SummonerInfo;

// A player in a ranking.
struct RankedPlayer {
    std::string uid, name, headPath;
    int rank = 0;   // starting at 1; below that: none
    int headBox = 0, level = 0, vipLev = 0, headgear = 0, sex = 0;
    int auth = 0;          // a SocietyType
    bool isNull = false;   // there is no data to show

    bool IsMe() const;

    // Reads a message's entry. Friends' entries only have an id, and the local player's not even that: the
    // client fills in what it knows.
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
            TakeKnownPlayer(*entry.RoleId);
        } else {
            TakeOwnData();
        }
        if constexpr (requires { entry.Level; }) level = entry.Level;
    }

    void TakeKnownPlayer(const std::string& player);   // unknown players have no name
    void TakeOwnData();

private:
    void ShowHead(int head);
};
