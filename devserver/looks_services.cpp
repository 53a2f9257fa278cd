/*
 * Lists the voice packages and eye skins that a player can use, and stores their choice. Owned
 * ones are rows of the table "owned", while the choice is a column of "roles". Herald and HandLamp
 * belong to everybody without such a row, so each handler treats them separately. All handlers
 * dereference client.role, so the connection must have a role before they run.
 */
#include "devserver/goods.h"
#include "devserver/service.h"
#include "protocol/messages/looks.h"

// Players' announcers and lamps. Their looks are in nameplates_services.cpp.
namespace DevServer {
namespace {
using namespace AnswerCode;
using namespace GameMsg;

Code QueryVoices(World& world, Connection& client, const QueryAllVoicePackagesRequest&,
                 QueryAllVoicePackagesResponse& answer) {
    // Herald has no row in "owned", so it is added by hand, ahead of the purchased ones.
    answer.VoicePackages.emplace_back().Id = Herald;
    for (Rows row = world.database.Query("SELECT id FROM owned WHERE role = ? AND kind = ?", *client.role,
                                         int(GoodsKind::Voice));
         row.Next();)
        answer.VoicePackages.emplace_back().Id = int(row.Number(0));
    return Done;
}

Code ChangeVoice(World& world, Connection& client, const ChangeVoicePackageRequest& request,
                 ChangeVoicePackageResponse&) {
    // Without the exception for Herald, a player could never return to it, as Owned looks for
    // goods that were acquired.
    if (request.Id != Herald && !Owned(world, *client.role, {GoodsKind::Voice, request.Id})) return Refused;
    world.database.Do("UPDATE roles SET voicePackage = ? WHERE id = ?", request.Id, *client.role);
    return Done;
}

Code QueryEyeSkins(World& world, Connection& client, const EyeQuerySkinRequest&,
                   EyeQuerySkinResponse& answer) {
    answer.FreeEyeSkin = {HandLamp};
    for (Rows row = world.database.Query("SELECT id FROM owned WHERE role = ? AND kind = ?", *client.role,
                                         int(GoodsKind::EyeSkin));
         row.Next();)
        answer.EyeSkins.emplace_back().Id = int(row.Number(0));
    const int lamp = Number(world.database.Query("SELECT eyeSkin FROM roles WHERE id = ?", *client.role));
    // A stored 0 means that no lamp was chosen, and is reported as HandLamp.
    answer.EyeSkinUsing = lamp ? lamp : HandLamp;
    return Done;
}

Code UseEyeSkin(World& world, Connection& client, const EyeUesSkinRequest& request,
                EyeUesSkinResponse& answer) {
    // The check comes before the update, so a refused request leaves the current lamp in use.
    if (request.EyeSkinId != HandLamp && !Owned(world, *client.role, {GoodsKind::EyeSkin, request.EyeSkinId}))
        return Refused;
    world.database.Do("UPDATE roles SET eyeSkin = ? WHERE id = ?", request.EyeSkinId, *client.role);
    answer.EyeSkinId = request.EyeSkinId;
    return Done;
}

constexpr Service services[] = {
    On<QueryVoices>(),
    On<ChangeVoice>(),
    On<QueryEyeSkins>(),
    On<UseEyeSkin>(),
};
}   // namespace

std::span<const Service> LooksServices() { return services; }
}   // namespace DevServer
