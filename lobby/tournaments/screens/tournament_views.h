#pragma once
#include "core/panels/panel.h"
#include "core/settings/lobby_timer_format.h"
#include "lobby/teams/team_model.h"
#include "lobby/tournaments/tournament_model.h"

// Functions that show teams and dates in all tournament screens.
namespace GameUI {
inline void ShowMedal(UIImage& image, int medal) {   // hidden if there is no such medal
    const BattleTeamMedalData* const row = BattleTeamDataMgr::Instance().GetMedal(medal);
    image.SetActive(row != nullptr);
    if (row) image.SetSpriteAsync(row->iconPath);
}

// The date, in the format stored under that key.
inline std::string DateText(DateTime time, const char* key) { return time.ToString(LocalText(key)); }

inline std::string DateText(std::int64_t seconds, const char* key) {
    return DateText(LobbyTimerFormat::StampToDateTime(seconds), key);
}

// Most tournaments end on the day they begin.
inline std::string DatesText(const std::string& from, const std::string& to) {
    return from == to ? from : LocalText("Battleteam_PromoteShowDate", from, to);
}

inline std::string StageName(int step) {   // empty if it has none
    const auto* const stage = BattleTeamDataMgr::Instance().GetSessionData(step);
    return stage ? stage->SpecialName() : "";
}
}   // namespace GameUI
