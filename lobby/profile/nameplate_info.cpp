/*
 * Turns a player's stored data into the contents of a nameplate card: ids become picture paths or
 * labels by lookups in the tables, and plain values are copied. The small Show helpers fill single
 * parts of the card. Fill combines them for a possible mate, and the invite and refloat cards
 * start from its result, while the full card and the local player's own card are put together from
 * society data. A picture id without a row leaves its part empty, and the card is still returned.
 */
#include "lobby/profile/nameplate_info.h"
#include "core/app/user_info_manager.h"
#include "lobby/achievements/medals.h"
#include "lobby/heroes/hero_tables.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/nameplate/custom_tables.h"
#include "lobby/profile/np_score_tables.h"
#include "lobby/profile/society.h"
#include "lobby/rooms/mates/refloat_teammates_data.h"

namespace {
// Tells whether the frame exists, so that callers can decide if a missing one is worth a message.
// HeadFramePath isn't touched without a row.
bool ShowHeadFrame(NameplateBaseInfo& info, int id) {
    const UserHeadBoxData* const frame = UserHeadBoxDataMgr::Instance().GetUserHeadBoxData(id);
    if (frame) info.HeadFramePath = frame->headBoxPath;
    return frame;
}

void ShowHead(NameplateBaseInfo& info, int id) {
    if (const UserHeadData* const head = UserHeadDataMgr::Instance().GetUserHeadData(id)) {
        info.HeadIconPath = head->headPath;
        info.UseCustom = head->isCustom;
    }
}

// Hands the row back because the full card also needs its scoreBgPath. The other callers test it
// for null or ignore it.
const CustomNameplateData* ShowFrame(NameplateBaseInfo& info, int id) {
    const auto* const frame = CustomStaticManager::Instance().GetPlayerCustomNameplateData(id);
    if (frame) info.NameplateFramePath = frame->iconPath;
    return frame;
}

void ShowInterests(NameplateBaseInfo& info, const std::vector<int>& ids) {
    info.InterestList = CustomStaticManager::Instance().GetPlayerCustomNpInterestLabelData(ids);
}

// Appends in the order of the ids. An id without a hero is skipped, so three ids with one unknown
// give two pictures.
void ShowHeroes(NameplateBaseInfo& info, const std::vector<int>& ids) {
    for (const int id : ids)
        if (const HeroItemData* const hero = HeroItemDataMgr::Instance().GetHeroItemData(id))
            info.MiddleList.push_back(hero->roundHeadPath);
}

void Fill(NamePlateMateInfo& info, const RefloatTeammatesData& mate) {
    info.SetLook(mate);
    info.Signature = mate.Signature;
    info.RecordLength = mate.VoiceLength;
    info.RecordPath = mate.VoicePath;
    info.NpId = mate.NpId;
    // 0: none was chosen.
    if (!ShowHeadFrame(info, mate.headFrame) && mate.headFrame)
        GameLogging::Error("Portrait frame {0} is missing", mate.headFrame);
    ShowHead(info, mate.lookFace);
    if (!ShowFrame(info, mate.NpFrame) && mate.NpFrame)
        GameLogging::Error("Nameplate {0} is missing", mate.NpFrame);
    ShowHeroes(info, mate.LastUseHeros);
    info.DecorateList = mate.Decorate;
    ShowInterests(info, mate.Interest);
    info.Level = mate.Level;
    info.Focus = mate.Focus;
    info.FocusCount = mate.FocusCount;
}
}   // namespace

NameplateInfo NameplateInfo::GetInfo(SocietyInfo& society) {
    const Nameplate& plate = society.Nameplate;
    NameplateInfo info;
    info.RoleId = society.Uid;
    // Has to come before the lookups below, which read headFrame and lookFace from info.
    info.SetLook(society.Look());
    info.Signature = plate.Signature;
    info.Score = plate.Score.Value();
    info.ScoreIconPath = NpScoreIconDataMgr::Instance().GetIconPathByScore(info.Score);
    if (!ShowHeadFrame(info, info.headFrame))
        GameLogging::Error("Portrait frame {0} is missing", info.headFrame);
    ShowHead(info, info.lookFace);
    // One row supplies both the nameplate's picture and the background of the score, so without it
    // both paths stay empty.
    if (const auto* const frame = ShowFrame(info, plate.FrameId))
        info.ScoreFramePath = frame->scoreBgPath;
    else
        GameLogging::Error("Nameplate {0} is missing", plate.FrameId);
    // Here MiddleList holds medals, where the mate cards put the heroes played last.
    for (const NpMedalData& medal : plate.Medal)
        if (const MedalData* const data = NamePlateMedalDataMgr::Instance().GetMedalData(medal.Id))
            info.MiddleList.push_back(data->medalPath);
    // The index is stored with the path because entries can drop out: with {5, 2} and {moon, 4}
    // and no row for 5, one decoration is left, still at index 4.
    for (const NpDecorateData& entry : plate.Decorate)
        if (const auto* const decoration = CustomNpDecorateMgr::Instance().Need(entry.Id))
            info.DecorateList.push_back({entry.Index, decoration->nPDecoratePath});
    ShowInterests(info, plate.Interests);
    info.Level = society.Level();
    return info;
}

NamePlateInviteInfo NamePlateInviteInfo::GetInfo(const RefloatTeammatesData& mate) {
    NamePlateInviteInfo info;
    Fill(info, mate);
    // Must follow Fill, whose SetLook would otherwise put the mate's headgear back.
    info.headgear = 0;   // invitations don't show the camp
    return info;
}

NamePlateRefloatInfo NamePlateRefloatInfo::GetInfo(const RefloatTeammatesData& mate) {
    NamePlateRefloatInfo info;
    Fill(info, mate);
    // Fill doesn't set RoleId, so the invitation card leaves it empty.
    info.RoleId = mate.Uid;
    return info;
}

NamePlateRefloatInfo NamePlateRefloatInfo::GetPlayerData(const RefloatTeammatesData& mate) {
    NamePlateRefloatInfo info;
    const Ref<SocietyInfo> society = SocietyMgr::Instance().Player();
    const Ref<Summoner>& player = SummonerMgr::Instance().Player();
    // Without the local player's society or summoner record the card comes back with its defaults,
    // such as an empty RoleId.
    if (!society || !player) return info;
    const auto& profile = *player->SummonerInfo;
    const Nameplate& plate = society->Nameplate;
    info.SetLook(profile.Look());
    // Replaces the headgear that SetLook took from the profile, so it must stay after that call.
    info.headgear = mate.headgear;
    info.Signature = plate.Signature;
    info.RoleId = society->Uid;
    info.RecordLength = society->VoiceActor.Voice.Length;
    info.RecordPath = society->VoiceActor.Voice.Path;
    if (!ShowHeadFrame(info, profile.HeadBox) && profile.HeadBox)
        GameLogging::Error("Portrait frame {0} is missing", profile.HeadBox);
    ShowHead(info, UserInfoManager::Instance().LookFace.Value());
    ShowFrame(info, plate.FrameId);
    ShowHeroes(info, mate.LastUseHeros);
    for (const NpDecorateData& entry : plate.Decorate)
        if (const auto* const decoration = CustomNpDecorateMgr::Instance().Get(entry.Id))
            info.DecorateList.push_back({decoration->partsType, decoration->nPDecoratePath});
    ShowInterests(info, plate.Interests);
    info.Level = profile.Level;
    info.Focus = society->VoiceActor.Focus;
    info.FocusCount = society->VoiceActor.FocusCount;
    return info;
}
