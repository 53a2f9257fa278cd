/*
 * Fills the parts that ranking rows have in common: the medal or number, the head, the level and
 * the name.
 */
#include "lobby/ranks/screens/rank_rows.h"
#include "core/app/global_define.h"
#include "lobby/friends/screens/player_row.h"
#include "protocol/limits.h"

namespace GameUI {
void RankRow::ShowRank(int rank) {
    constexpr int medalCount = 3;
    // Ranks start at 1 but medals is indexed from 0, so rank 2 lights medals[1]; a rank outside 1
    // to 3 switches all three off.
    for (int i = 1; i <= medalCount; ++i) medals[i - 1]->SetActive(rank == i);
    rankText->SetText(std::to_string(rank));
    // The number is for ranks from 4 to rankedPlaces; zero, negative and larger ranks show
    // noRankText instead.
    rankText->SetActive(rank > medalCount && rank <= rankedPlaces);
    noRankText->SetActive(rank < 1 || rank > rankedPlaces);
    // Alternates by position in the list, not by rank: rows 0, 2 and 4 show the image.
    checkmarkImage->SetActive(Index() % 2 == 0);
}

void RankRow::ShowPlayer(const RankedPlayer& player) {
    ShowRank(player.rank);
    PlayerRow::ShowHead(*userHeadImage, *headBoxImage, player);
    levelText->SetText(LocalText("Chat.Level", player.level));
    nameBar->SetPlayer(player);
}

void RankRow::ColorTexts(bool isOwn, std::initializer_list<UIMaskableGraphic*> texts) {
    for (UIMaskableGraphic* const text : texts)
        text->SetColor(isOwn ? GlobalDefine::ColorYellow : Color{1, 1, 1, 1});
}

void RankRow::ShowNameplate(const std::string& uid) { PlayerRow::ShowNameplate(uid); }
}   // namespace GameUI
