/*
 * Turns the lobby's response into a list sorted by distance, and formats distances for display.
 */
#include "lobby/friends/nearby/nearby_friends.h"
#include "engine/text/localization.h"
#include "lobby/profile/society.h"
#include "protocol/messages/players.h"

void NearbyFriendDataMgr::CopyFrom(const GameMsg::GetNearbyPeopleResponse& answer) {
    NearByFriendList.clear();
    for (const auto& near : answer.Nearby)
        NearByFriendList.push_back({PlayerLook::Of(near), *near.RoleId, near.Level, near.LadderLevel,
                                    near.LadderStatusFlag, near.State, near.Time, near.Dist, near.VaFansNum,
                                    SocietyHelp::DeserializeVoice(near.Voice)});
    // The sort is stable, so players at the same distance keep the response's order.
    std::ranges::stable_sort(NearByFriendList, {}, &NearbyFriendData::dist);
}

// For example, 0.35 gives "350 m" and 2.34 gives "2.3 km". Above 20, a localized text replaces the
// exact distance.
std::string NearbyFriendDataMgr::GetDistDes(float kilometres) {
    constexpr float maxDistanceKm = 20;
    if (kilometres > maxDistanceKm) return LocalText("LobbyNearbyKm", 2);
    return kilometres < 1 ? Format("{0:F0} m", kilometres * 1000) : Format("{0:F1} km", kilometres);
}
