/*
 * Keeps one record per player under its uid and fills the local player's from the lobby's answer
 * on entering. Records come from CreateSociety, which finds or adds them in SocietyMgr; PlayerId
 * then tells which of them is the local player's, and Player() depends on it. The helpers turn raw
 * ids, digits and serialized texts from messages into data for the card. The name and similar data
 * of the local player are redirected to their SummonerInfo, so there is one copy to keep up to
 * date.
 */
#include "lobby/profile/society.h"
#include "core/app/user_info_manager.h"
#include "lobby/achievements/medals.h"
#include "lobby/common/red_point_mgr.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/heads.h"
#include "lobby/profile/np_score_tables.h"
#include "protocol/messages/entry.h"
#include "protocol/messages/role.h"

int VoiceActor::IndexPhoto(const std::string& path) const {
    const auto photo = std::find(Photos.begin(), Photos.end(), path);
    return photo == Photos.end() ? -1 : int(photo - Photos.begin());
}

void VoiceActor::DeletePhoto(const std::string& path) {
    // Photos behind the erased one move up a place, so indices taken before are stale.
    if (const int index = IndexPhoto(path); index >= 0) Photos.erase(Photos.begin() + index);
}

namespace {
SummonerInfo* LocalPlayer(const std::string& uid) {
    // An empty uid is refused first, as it would equal a PlayerUid that is still empty and pass a
    // blank record off as the local player's.
    if (uid.empty() || uid != SummonerMgr::Instance().PlayerUid) return nullptr;
    const Ref<Summoner> player = SummonerMgr::Instance().Player();
    return player ? player->SummonerInfo.get() : nullptr;
}
}   // namespace
// Each accessor chooses the source at every call and returns a reference, so a write for the local
// player lands in SummonerInfo, and in own_ for others. Don't keep the reference: the source
// changes when PlayerUid does.
#define MIRRORED(Type, property, member)                                                                     \
    Type& SocietyInfo::property() {                                                                          \
        SummonerInfo* const player = LocalPlayer(Uid);                                                       \
        return player ? player->member : own_.property;                                                      \
    }
MIRRORED(std::string, Name, Name)
MIRRORED(int, LookFace, LookFace)
MIRRORED(int, HeadFrame, HeadBox)
MIRRORED(int, Level, Level)
MIRRORED(int, VipLevel, VipLevel)
MIRRORED(int, Headgear, Headgear)
#undef MIRRORED

PlayerLook SocietyInfo::Look() {
    return {.name = Name(),
            .vipLevel = VipLevel(),
            .headgear = Headgear(),
            .sex = Nameplate.Sex,
            .auth = Type,
            .lookFace = LookFace(),
            .headFrame = HeadFrame()};
}

Ref<SocietyInfo> SocietyMgr::GetSociety(const std::string& uid) const {
    const auto found = societies_.find(uid);
    return found == societies_.end() ? nullptr : found->second;
}

bool SocietyMgr::AddSociety(const Ref<SocietyInfo>& society) {
    if (!society || society->Uid.empty()) {
        GameLogging::Error("Ignoring a profile without a player id");
        return false;
    }
    // Code that still holds a replaced record keeps the old object and won't see changes to the
    // new one.
    societies_[society->Uid] = society;
    return true;
}

std::vector<Ref<SocietyInfo>> SocietyMgr::FocusList() const {
    std::vector<Ref<SocietyInfo>> followed;
    for (const auto& [uid, society] : societies_)
        if (society->VoiceActor.Focus && uid != PlayerId) followed.push_back(society);
    return followed;
}

Ref<SocietyInfo> SocietyMgr::GetFocusSociety(const std::string& uid) const {
    const Ref<SocietyInfo> society = GetSociety(uid);
    return society && society->VoiceActor.Focus && uid != PlayerId ? society : nullptr;
}

void SocietyMgr::Clear() {
    societies_.clear();
    PhotoWallList.clear();
    // With an empty PlayerId, Player() finds nothing, as AddSociety refuses records with an empty
    // uid.
    PlayerId.clear();
}

void SocietyMgr::OnUnload() {
    Clear();
    CurObserverType = ObserverType::NpDetail;
}

Ref<SocietyInfo> SocietyHelp::CreateSociety(const std::string& uid) {
    if (const Ref<SocietyInfo> society = SocietyMgr::Instance().GetSociety(uid)) return society;
    const auto society = make<SocietyInfo>();
    society->Uid = uid;
    SocietyMgr::Instance().AddSociety(society);
    return society;
}

void SocietyHelp::CreateSocietyInfo(const GameMsg::EnterEnterResponse& answer) {
    const auto& role = answer.Res.RoleInfo;
    const Ref<SocietyInfo> society = CreateSociety(*role.Uid);
    for (const RedPointType type :
         {RedPointType::NamePlateRed, RedPointType::NameplateCustom, RedPointType::NameplateSociety})
        RedPointMgr::Instance().SetInitSourceRedData(type, RedPointInitStateSource::BusinessServer);

    Nameplate& card = society->Nameplate;
    card.Score.SetValue(role.NpScore);
    card.FrameId = role.NpFrame;
    card.Sex = SexType(role.Sex);
    card.Signature = *role.Signature;
    card.Medal = GetMedal(role.Medal);
    card.Decorate = GetDecorateData(role.Decorate);
    card.Interests = role.Interest;
    UserInfoManager::Instance().LookFace.SetValue(UserHeadGenerateMgr::Instance().GenerateId(
        role.LookFace, *role.CustomLookFace, *role.SignCustomLookFace));
    society->Type = SocietyType(role.Auth);
    society->AuthTime = role.AuthTime;
    society->VoiceActor.Voice = DeserializeVoice(role.Voice);
    society->VoiceActor.Popularity = role.PhotoHotNum;
    society->VoiceActor.FocusCount = role.VaFansNum;
    // Set last, so that on a first entry Player() doesn't return the record before it is filled.
    SocietyMgr::Instance().PlayerId = society->Uid;
}

std::vector<NpMedalData> SocietyHelp::GetMedal(const std::vector<int>& ids) {
    std::vector<NpMedalData> medals;
    // Unknown ids are dropped, so the result can be shorter than ids and places may shift.
    for (const int id : ids)
        if (const MedalData* const medal = NamePlateMedalDataMgr::Instance().GetMedalData(id))
            medals.push_back({id, medal->medalName, medal->medalDes});
        else
            GameLogging::Error("Medal {0}, worn by a player, is missing from the medal table", id);
    return medals;
}

VaVoiceData SocietyHelp::DeserializeVoice(const MaybeText& text) {
    GameMsg::VoiceRecording voice;
    try {
        if (!IsNullOrEmpty(text)) voice.Deserialize(*text);
    } catch (const GameMsg::MalformedMessage&) {
        return {};   // treated as no recording
    }
    return {voice.Len, *voice.Url};
}

std::vector<NpRewardData> SocietyHelp::GetRewardStateInNet(const std::string& states) {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    const int score = player ? player->Nameplate.Score.Value() : 0;
    std::vector<NpRewardData> rewards;
    for (std::size_t i = 0; i < states.size(); ++i) {
        const NpScoreRewardData* const row = NpScoreRewardDataMgr::Instance().Get(int(i) + 1);
        if (!row) continue;   // the lobby has more rewards than the client
        // The place in the text gives the id: with "10" and a score of 50, reward 1 is claimed,
        // and reward 2 is open if it needs 40 but not if it needs 60. Claimed is tested first
        // because the score of a claimed reward is normally reached, too.
        const auto state = states[i] == '1'      ? NpRewardState::Get
                           : row->score <= score ? NpRewardState::Open
                                                 : NpRewardState::NotOpen;
        rewards.push_back({int(i) + 1, state, row->score});
    }
    // Stable, so rewards with equal scores stay in order of id.
    std::stable_sort(rewards.begin(), rewards.end(), [](auto& a, auto& b) { return a.Score < b.Score; });
    return rewards;
}

bool SocietyHelp::HasScoreRewardNewRed() {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    if (!player || !player->Nameplate.Reward) return false;
    const auto& states = *player->Nameplate.Reward;
    const int score = player->Nameplate.Score.Value();
    const auto shown = NpScoreRewardDataMgr::Instance().GetListForNowScore(score);
    for (std::size_t i = 0; i < shown.size(); ++i) {
        // Places in shown and states must match, so both lists need the same order. A reward
        // beyond the end of states counts as not taken. The current score decides whether a reward
        // is reached, not the stored state, which may be older.
        const bool isTaken = i < states.size() && states[i].State == NpRewardState::Get;
        if (!isTaken && shown[i]->score <= score) return true;
    }
    return false;
}
