/*
 * Files the player's bets and results under their day and turns each into a line of text in the
 * player's language. AddRecord picks the map for matches or for the champion and keeps the day
 * sorted, so readers needn't sort. CreateOneStrRecord looks up team names in the tables on each
 * call and stores nothing.
 */
#include "lobby/games/bet/bet_records.h"
#include "engine/text/localization.h"
#include "lobby/games/bet/bet_tables.h"

void BetGameRecordCache::AddRecord(BetRecord record) {
    Days& days = record.BetType == BetTypeEnum::Champion ? champion : daily;
    // The date must be read before the record is moved from. A day without records gets an empty
    // list here.
    auto& day = days[record.RecordDate.Date()];
    // For example, bets at 10:00 and 12:00 and a result at 9:00 end up as the result, then 12:00,
    // then 10:00. Equal keys keep the order in which they were added.
    day.push_back(std::move(record));
    // Results first, then bets.
    std::ranges::stable_sort(day, std::greater(),
                             [](const BetRecord& row) { return std::pair(row.isIncome, row.RecordDate); });
}

std::string BetRecord::CreateOneStrRecord() const {
    std::vector<std::string> names;
    for (const int id : teams) {
        const BetGameTeamData* const team = BetGameTableDataCache::Instance().GetTeamData(id);
        if (!team) return "";
        names.push_back(team->TeamName());
    }
    const bool isChampion = BetType == BetTypeEnum::Champion;
    const std::size_t neededCount = !isChampion && (isIncome || BetType == BetTypeEnum::Equal) ? 2 : 1;
    // Guards the indexing below. A match result reads two names and two scores, a draw two names,
    // the rest one name.
    if (names.size() < neededCount || (isIncome && !isChampion && scores.size() < neededCount)) return "";
    if (isIncome) {
        const std::string title = LocalText("BetGameSystemTitleRecord"),
                          date = RecordDate.ToString(LocalText("BetGameRecordDateFormat"));
        // The text key already says won or lost, so an amount of -50 is shown as 50 lost.
        const int number = std::abs(amount);
        if (isChampion)
            return LocalText(amount > 0 ? "BetGameChampionIncomGotRecord" : "BetGameChampionIncomLostRecord",
                             title, date, names[0], number);
        return LocalText(amount > 0 ? "BetGameIncomGotRecord" : "BetGameIncomLostRecord", title, date,
                         names[0], scores[0], scores[1], names[1], number);
    }
    const std::string time = RecordDate.ToString(LocalText("BetGameRecordTimeFormat")),
                      odds = Format("{0:F2}", Lines);
    switch (BetType) {
    case BetTypeEnum::OneWin:
        return LocalText(Lines > 1 ? "BetGameOneWinLinesBigRecord" : "BetGameOneWinLinesSmallRecord", time,
                         amount, names[0], odds);
    case BetTypeEnum::Equal:
        return LocalText(Lines >= 1 ? "BetGameEqualRecordBig" : "BetGameEqualRecordSmall", time, amount,
                         names[0], names[1], odds);
    case BetTypeEnum::Champion:
        return LocalText(Lines > 1 ? "BetGameChampionLinesBigRecord" : "BetGameChampionLinesSmallRecord",
                         time, amount, names[0], odds);
    default: return "";
    }
}
