/*
 * Builds the record of a caught mate from one of two sources: a real player's entry in a message,
 * or a row of the table of computer players. Both ways start from an empty record, set the shared
 * look through SetLook and turn decoration ids into paths through Wear. What a source doesn't
 * supply keeps its default, so a computer player has no Uid and a real one has NpId 0.
 */
#include "lobby/rooms/mates/refloat_teammates_data.h"
#include "lobby/profile/nameplate/custom_tables.h"
#include "lobby/profile/society.h"
#include "lobby/rooms/mates/mate_tables.h"
#include "protocol/messages/teammate_catching.h"

namespace {
// An id without a table entry is skipped, so a mate can end up with fewer decorations than were
// listed.
void Wear(RefloatTeammatesData& mate, int id, int place) {
    if (const auto* const decoration = CustomNpDecorateMgr::Instance().Need(id))
        mate.Decorate.push_back({place, decoration->nPDecoratePath});
}
}   // namespace

RefloatTeammatesData RefloatTeammatesData::GetRealRoleData(const GameMsg::_MateInfo& info,
                                                           ETypeRefloatType from) {
    RefloatTeammatesData mate;
    mate.Uid = *info.RoleId;
    mate.SetLook(Of(info));
    mate.Signature = *info.Signature;
    mate.NpFrame = info.NpFrame;
    // This asks the mate, not the message, so it has to stay below SetLook. For others the path
    // stays empty and the length 0.
    if (mate.IsVoiceActor()) {
        const VaVoiceData voice = SocietyHelp::DeserializeVoice(info.Voice);
        mate.VoicePath = voice.Path;
        mate.VoiceLength = voice.Length;
    }
    for (const auto& decoration : info.Decorate) Wear(mate, decoration.Id, decoration.Pos);
    mate.Interest = info.Interest;
    mate.LastUseHeros = info.LastUseHeros;
    mate.Level = info.Level;
    mate.FromType = from;
    mate.Focus = SocietyMgr::Instance().IsFocus(mate.Uid);
    mate.FocusCount = info.VaFansNum;
    return mate;
}

RefloatTeammatesData RefloatTeammatesData::GetAIData(int npId) {
    RefloatTeammatesData mate;
    const RefloatAIConfigData* const player = RefloatAIDataMgr::Instance().GetRefloatAIData(npId);
    // The empty record has neither IsAI nor a Uid, so AddCaughtMate turns it away.
    if (!player) return mate;
    mate.IsAI = true;
    mate.NpId = npId;
    mate.SetLook({.name = player->Name(),
                  .vipLevel = player->vipLevel,
                  .sex = player->sex,
                  .auth = player->auth,
                  .lookFace = player->lookFace,
                  .headFrame = player->headFrame});
    mate.Signature = player->Signature();
    mate.NpFrame = player->npFrame;
    for (const DecorateConfigData& decoration : player->decorates)
        Wear(mate, decoration.id, decoration.index);
    mate.Interest = player->interests;
    mate.LastUseHeros = player->lastUseHeros;
    mate.Level = player->level;
    mate.FromType = ETypeRefloatType::From_AIConfig;
    return mate;
}
