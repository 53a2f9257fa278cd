/*
 * Answers the requests by which a client reads and saves its settings, and keeps two further
 * values in the player's row of roles. Saved settings are rows under role and type, with a version
 * that grows by one with each save, so a client can name the versions it has and receive only
 * newer data. Each handler works on the role of its connection and keeps no state outside the
 * database.
 */
#include "devserver/service.h"
#include "protocol/messages/setting_flags.h"
#include "protocol/messages/settings.h"

// Settings that the lobby stores for players.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;

// Answers each requested type in the order asked. A client at version 3 gets data only if the
// stored version is 4 or higher; an equal version and a type that was never saved both yield Kept,
// without data.
Code QuerySettings(World& world, Connection& client, const UserQuerySettingInfoRequest& request,
                   UserQuerySettingInfoResponse& answer) {
    using enum UserSettingFlag;
    for (const auto& clientSetting : request.Setting) {
        auto& setting = answer.Setting.emplace_back();
        setting.Type = clientSetting.Type;
        Rows row = world.database.Query(
            "SELECT version, data FROM settings WHERE role = ? AND type = ? AND version > ?", *client.role,
            clientSetting.Type, clientSetting.Version);
        setting.Flag = row.Next() ? ServersCopy : Kept;
        if (setting.Flag == Kept) continue;
        row.Into(setting.Version, setting.Data);
    }
    return Done;
}

Code SaveSetting(World& world, Connection& client, const UserSaveSettingRequest& request,
                 UserSaveSettingResponse& answer) {
    constexpr int maxSettings = 200;                          // per player
    constexpr int maxTotalBytes = 2 * int(maxRequestBytes);   // the client needs 1,200
    answer.Type = request.Type;   // the client also wants to know what has been refused
    // One statement checks the limits and writes. The limits look only at the player's other
    // types: with 200 settings stored, changing one still works (199 others), but a new type is
    // refused. The cast makes length count bytes instead of characters, and total gives 0 where
    // there are no rows. If the limits fail, nothing is inserted and no version comes back.
    Rows row = world.database.Query(
        "INSERT INTO settings (role, type, version, data) SELECT ?1, ?2, 1, ?3 WHERE "
        "(SELECT count(*) < ?4 AND total(length(CAST(data AS BLOB))) <= ?5 FROM settings "
        "WHERE role = ?1 AND type != ?2) "
        "ON CONFLICT DO UPDATE SET version = version + 1, data = excluded.data RETURNING version",
        *client.role, request.Type, *request.Data, maxSettings, maxTotalBytes - int(request.Data->size()));
    if (!row.Next()) return Refused;
    answer.Version = int(row.Number(0));
    answer.Param = request.Param;
    answer.Data = request.Data;
    return Done;
}

Code SwitchFlag(World& world, Connection& client, const SetSwitchFlagRequest& request,
                SetSwitchFlagResponse& answer) {
    // Flags count from 1: flag 3 is bit value 4, and flag 31 is 1 << 30, the highest that stays
    // positive in an int.
    if (request.Flag < 1 || request.Flag > 31) return Refused;
    const int bit = int(1u << (request.Flag - 1));
    // Clears the bit, then sets it again if asked to, so the other flags keep their values. An
    // action other than Set leaves it cleared.
    answer.SwitchFlag = Number(world.database.Query(
        "UPDATE roles SET switchFlag = (switchFlag & ~?) | ? WHERE id = ? RETURNING switchFlag", bit,
        request.Action == FlagAction::Set ? bit : 0, *client.role));
    return Done;
}

Code GetPushSetting(World& world, Connection& client, const GetPushSettingRequest&,
                    GetPushSettingResponse& answer) {
    answer.Setting = Number(world.database.Query("SELECT pushSetting FROM roles WHERE id = ?", *client.role));
    return Done;
}

Code SetPushSetting(World& world, Connection& client, const SetPushSettingRequest& request,
                    SetPushSettingResponse& answer) {
    world.database.Do("UPDATE roles SET pushSetting = ? WHERE id = ?", request.Setting, *client.role);
    answer.Setting = request.Setting;
    return Done;
}

constexpr Service services[] = {
    On<QuerySettings>(),  On<SaveSetting, maxRequestBytes>(), On<SwitchFlag>(), On<GetPushSetting>(),
    On<SetPushSetting>(),
};
}   // namespace

std::span<const Service> SettingsServices() { return services; }
}   // namespace DevServer
