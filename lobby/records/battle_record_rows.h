#pragma once
#include "base/text.h"
#include "lobby/records/battle_records.h"

// Fills battle records from messages: several tell of battles, each in records of its own with the same
// names.
template <class Battle> Ref<BattleRecordsData> ReadBattle(const Battle& battle, const MaybeText& recordId) {
    const auto data = make<BattleRecordsData>();
    data->recordId = *recordId;
    data->rType = int(battle.RType);
    data->startTime = battle.StartTime;
    data->expendTime = battle.ExpendTime;
    data->winCamp = battle.WinCamp;
    return data;
}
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
    player.headgear = row.Headgear;
    return player;
}
// With what only a battle in detail tells.
template <class Row> BattleRecordsData::RecordData& AddDetails(BattleRecordsData& battle, const Row& row) {
    using Type = BattleRecordsData::SummonerType;
    auto& player = AddPlayer(battle, row);
    player.name = *row.Name;
    player.vipLev = row.VipLev;
    player.pos = row.Pos;
    player.serialKill = row.SerialKill;
    player.onceKill = row.OnceKill;
    player.damage = row.Damage;
    player.beHurt = row.BeHurt;
    player.damageHero = row.DamageHero;
    player.destroyBuild = row.DestroyBuild;
    player.summonerType = row.UidType == 0   ? Type::RealPlayer
                          : row.UidType == 1 ? Type::VirtualPlayer
                                             : Type::AI;
    player.auth = row.Auth;
    player.sex = row.Sex;
    return player;
}
