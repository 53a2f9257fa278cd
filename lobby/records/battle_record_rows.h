/*
 * Copies battles, pages of battles and statistics from messages into the game's own data types.
 * ReadBattle makes a record without players; AddPlayer then appends one with the values common to
 * the messages, and AddDetails builds on it for a single battle. ReadBook uses the first two for a
 * whole page and adds the running totals. As these are templates, a message type fits if its
 * fields have the expected names.
 */
#pragma once
#include "base/text.h"
#include "lobby/records/battle_records.h"
#include "protocol/messages/map_types.h"

// Reads battle records from messages. Several messages contain battles, each with types of its own whose
// fields have the same names.
template <class Battle> Ref<BattleRecordsData> ReadBattle(const Battle& battle, const MaybeText& recordId) {
    const auto data = make<BattleRecordsData>();
    // The id is a parameter of its own, so the caller chooses where it comes from. The list of
    // players is still empty on return.
    data->recordId = *recordId;
    data->rType = int(battle.RType);
    data->startTime = battle.StartTime;
    data->expendTime = battle.ExpendTime;
    data->winCamp = battle.WinCamp;
    return data;
}

// Returns the new entry so that callers can add further values. Use the reference before adding
// the next player, which may move the entries.
template <class Row> BattleRecordsData::RecordData& AddPlayer(BattleRecordsData& battle, const Row& row) {
    auto& player = battle.records.emplace_back();
    player.uid = *row.Uid;
    player.battleLevel = row.BattleLevel;
    player.camp = row.Camp;
    player.heroId = row.HeroId;
    player.skinId = row.SkinId;
    player.eval = float(row.Eval);
    player.money = row.Money;
    player.kill = row.Kill;
    player.dead = row.Dead;
    player.assists = row.Assists;
    player.items = row.Items;
    player.honor = row.Honor;
    player.killMonster = row.KillMonster;
    // Decided at compile time: message types without this field leave the default. A renamed field
    // would be skipped without an error.
    if constexpr (requires { row.Headgear; }) player.headgear = row.Headgear;
    return player;
}

// Adds a player, with the values that only a single battle's message contains.
template <class Row> BattleRecordsData::RecordData& AddDetails(BattleRecordsData& battle, const Row& row) {
    using Type = BattleRecordsData::SummonerType;
    auto& player = AddPlayer(battle, row);
    player.SetLook(PlayerLook::Of(row));
    player.pos = row.Pos;
    player.serialKill = row.SerialKill;
    player.onceKill = row.OnceKill;
    player.damage = row.Damage;
    player.beHurt = row.BeHurt;
    player.damageHero = row.DamageHero;
    player.destroyBuild = row.DestroyBuild;
    // 0 is a real player and 1 a virtual one; all other values, even unknown ones, count as AI.
    player.summonerType = row.UidType == 0   ? Type::RealPlayer
                          : row.UidType == 1 ? Type::VirtualPlayer
                                             : Type::AI;
    return player;
}

// A page of a player's battles.
template <class Answer> Ref<BattleRecordBook> ReadBook(const Answer& answer) {
    const auto book = make<BattleRecordBook>();
    book->pageId = answer.PageId;
    book->recordsNum = answer.RecordsNum;
    book->gameType = answer.GameType;
    for (const auto& battle : answer.BattleRecords) {
        // data and the book's list refer to the same record, so the players added below end up in
        // the book.
        const auto data = book->recordsList.emplace_back(ReadBattle(battle, battle.RecordId));
        for (const auto& row : battle.Records) {
            auto& player = AddPlayer(*data, row);
            player.totalMoney = row.TotalMoney;
            player.totalLadderScore = row.TotalLadderScore;
            player.totalExp = row.TotalExp;
        }
    }
    return book;
}

template <class T> Ref<BattleStatisticsData> ReadStatistics(const T& from) {
    const auto data = make<BattleStatisticsData>();
    data->sType = MapType(from.SType);
    data->tripleKill = from.TripleKill;
    data->quadraKill = from.QuadraKill;
    data->pentaKill = from.PentaKill;
    data->legendary = from.Legendary;
    data->mvp = from.Mvp;
    data->mvpOfFailSide = from.MvpOfFailSide;
    const auto& kda = from.KDA20;
    data->kda20 = {{kda.TotalTimes, kda.WinTimes}, kda.Kill, kda.Dead, kda.Assists};
    // For this map type only the honors above and kda20 are filled; the other members keep their
    // defaults, even if the message has values for them.
    if (data->sType == MapType::AllPVP) return data;
    data->score = from.Score;
    data->totalTimes = from.TotalTimes;
    data->winTimes = from.WinTimes;
    data->totalKill = from.TotalKill;
    data->totalDead = from.TotalDead;
    data->totalAssists = from.TotalAssists;
    data->murderMachine = from.MurderMachine;
    data->bestAssists = from.BestAssists;
    data->destructor = from.Destructor;
    data->richestPeople = from.RichestPeople;
    data->ironMan = from.IronMan;
    for (const auto& hero : from.FirstThreeInfo) {
        auto& info = data->firstThreeInfo.emplace_back(
            BattleStatisticsData::HeroInfo{{hero.TotalTimes, hero.WinTimes}, hero.HeroId, hero.Mastery});
        // The skin is likewise optional: without the field in the message, the default stays.
        if constexpr (requires { hero.SkinId; }) info.skinID = hero.SkinId;
    }
    return data;
}
