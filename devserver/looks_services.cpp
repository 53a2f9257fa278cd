#include "devserver/goods.h"
#include "devserver/player.h"
#include "devserver/service.h"
#include "net/messages/lobby_msg_proto.h"
#include "net/messages/looks.h"
#include "net/messages/role.h"

// What players can wear. Everybody owns all that there is; what he wears is kept.
namespace DevServer {
namespace {
using namespace GameMsg;

constexpr int heads = Player::heads, headBoxes = 4, voicePackage = 1001;
bool Among(int id, int all) { return 0 < id && id <= all; }

int Wear(World& world, Connection& client, int id, int all, const char* keep,
         std::int32_t PushRoleUpdate::*worn) {
    if (!Among(id, all)) return Refused;
    world.database.Do(keep, id, *client.role);
    PushRoleUpdate change;
    change.*worn = id;
    client.Push(ELobbyMsgProto::PushRoleUpdate, change);
    return Done;
}

int QueryHeads(World&, Connection&, const QueryAllLookFacesRequest&, QueryAllLookFacesResponse& answer) {
    for (int id = 1; id <= heads; ++id) AddTo(answer.LookFaces).Id = id;
    return Done;
}
int ChangeHead(World& world, Connection& client, const ChangeLookFaceRequest& request,
               ChangeLookFaceResponse&) {
    return Wear(world, client, request.LookFace, heads, "UPDATE roles SET lookFace = ? WHERE id = ?",
                &PushRoleUpdate::LookFace);
}
int QueryHeadBoxes(World&, Connection&, const QueryAllLookHeadBoxRequest&,
                   QueryAllLookHeadBoxResponse& answer) {
    for (int id = 1; id <= headBoxes; ++id) AddTo(answer.PhotoBox).Id = id;
    return Done;
}
int ChangeHeadBox(World& world, Connection& client, const ChangeHeadBoxRequest& request,
                  ChangeHeadBoxResponse&) {
    return Wear(world, client, request.HeadboxId, headBoxes, "UPDATE roles SET headFrame = ? WHERE id = ?",
                &PushRoleUpdate::HeadFrame);
}

int QueryVoices(World& world, Connection& client, const QueryAllVoicePackagesRequest&,
                QueryAllVoicePackagesResponse& answer) {
    AddTo(answer.VoicePackages).Id = voicePackage;
    for (Rows row = world.database.Query("SELECT id FROM owned WHERE role = ? AND kind = ?", *client.role,
                                         int(GoodsKind::Voice));
         row.Next();)
        AddTo(answer.VoicePackages).Id = int(row.Number(0));
    return Done;
}
int ChangeVoice(World& world, Connection& client, const ChangeVoicePackageRequest& request,
                ChangeVoicePackageResponse&) {
    if (request.Id != voicePackage && !Owned(world, *client.role, {GoodsKind::Voice, request.Id}))
        return Refused;
    world.database.Do("UPDATE roles SET voicePackage = ? WHERE id = ?", request.Id, *client.role);
    return Done;
}

int QueryEyeSkins(World& world, Connection& client, const EyeQuerySkinRequest&,
                  EyeQuerySkinResponse& answer) {
    answer.FreeEyeSkin = {HandLamp};
    for (Rows row = world.database.Query("SELECT id FROM owned WHERE role = ? AND kind = ?", *client.role,
                                         int(GoodsKind::EyeSkin));
         row.Next();)
        AddTo(answer.EyeSkins).Id = int(row.Number(0));
    Rows role = world.database.Query("SELECT eyeSkin FROM roles WHERE id = ?", *client.role);
    role.Next();
    answer.EyeSkinUsing = role.Number(0) ? int(role.Number(0)) : HandLamp;
    return Done;
}
int UseEyeSkin(World& world, Connection& client, const EyeUesSkinRequest& request,
               EyeUesSkinResponse& answer) {
    if (request.EyeSkinId != HandLamp && !Owned(world, *client.role, {GoodsKind::EyeSkin, request.EyeSkinId}))
        return Refused;
    world.database.Do("UPDATE roles SET eyeSkin = ? WHERE id = ?", request.EyeSkinId, *client.role);
    answer.EyeSkinId = request.EyeSkinId;
    return Done;
}

constexpr Service services[] = {
    On<QueryHeads>(ELobbyMsgProto::QueryAllLookFaces),
    On<ChangeHead>(ELobbyMsgProto::ChangeLookFace),
    On<QueryHeadBoxes>(ELobbyMsgProto::QueryAllLookHeadBox),
    On<ChangeHeadBox>(ELobbyMsgProto::ChangeHeadBox),
    On<QueryVoices>(ELobbyMsgProto::queryAllVoicePackages),
    On<ChangeVoice>(ELobbyMsgProto::changeVoicePackage),
    On<QueryEyeSkins>(ELobbyMsgProto::QueryAllEyeSkins),
    On<UseEyeSkin>(ELobbyMsgProto::QueryUsingEyeSkin),
};
}   // namespace

std::span<const Service> LooksServices() { return services; }
}   // namespace DevServer
