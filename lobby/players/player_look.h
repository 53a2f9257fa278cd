#pragma once
#include "base/text.h"
#include "protocol/messages/player_states.h"

enum class SexType : int { NoSet, Man, Woman };

// The id under which the client shows a portrait: its own, or one made for a photo.
int HeadId(int lookFace, const MaybeText& photo, const MaybeText& signedUrl = {});

// The portrait of a player in a message.
template <class M> int HeadId(const M& player) {
    if constexpr (requires { player.SignCustomLookFace; })
        return HeadId(player.LookFace, player.CustomLookFace, player.SignCustomLookFace);
    else if constexpr (requires { player.CustomLookFace; })
        return HeadId(player.LookFace, player.CustomLookFace);
    else
        return player.LookFace;
}

// How a player looks to others: what name bars and portraits show. Records of players derive from it.
struct PlayerLook {
    std::string name;
    int vipLevel = 0;
    int headgear = 0;   // 21 to 25: the sign of a camp
    SexType sex{};
    SocietyType auth{};
    int lookFace = 0, headFrame = 0;   // ids of the portrait and its frame

    // Reads any message that describes a player. Some lack the portrait.
    template <class M> static PlayerLook Of(const M& player) {
        PlayerLook look{.name = *player.Name,
                        .vipLevel = player.VipLev,
                        .headgear = player.Headgear,
                        .sex = SexType(player.Sex),
                        .auth = SocietyType(player.Auth)};
        if constexpr (requires { player.LookFace; }) {
            look.lookFace = HeadId(player);
            look.headFrame = player.HeadFrame;
        }
        return look;
    }

    // Takes over what has changed according to a message.
    template <class M> void Update(const M& player) {
        if (player.HasName) name = *player.Name;
        if (player.HasVipLev) vipLevel = player.VipLev;
        if (player.HasHeadgear) headgear = player.Headgear;
        if (player.HasSex) sex = SexType(player.Sex);
        if (player.HasAuth) auth = SocietyType(player.Auth);
        if (player.HasLookFace) lookFace = HeadId(player);
        if (player.HasHeadFrame) headFrame = player.HeadFrame;
    }

    void SetLook(PlayerLook look) { *this = std::move(look); }
    bool IsVoiceActor() const { return auth == SocietyType::VoiceActor; }
};
