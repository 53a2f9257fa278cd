/*
 * Turns the lobby's messages about nameplates into stored data and events. The table of receivers
 * at the end links each message type to a handler, a tip or an event. Handlers write to the
 * player's SocietyInfo, CustomServerManager or the medal data first and raise an event afterwards,
 * so that listeners read the new state. Data for the player is dropped if the player hasn't
 * arrived yet. TakeScoreRewards is open to other callers too.
 */
#include "core/app/user_info_manager.h"
#include "core/events/ui_event_manager.h"
#include "core/panels/windows/window.h"
#include "lobby/achievements/medals.h"
#include "lobby/guide/novice_guide_manager.h"
#include "lobby/mail/user_message_business.h"
#include "lobby/profile/events.h"
#include "lobby/profile/nameplate/custom_manager.h"
#include "lobby/profile/nameplate/nameplate_module.h"
#include "lobby/profile/society.h"
#include "net/receivers.h"
#include "platform/uploads/upload_mgr.h"
#include "protocol/messages/nameplates.h"

// Receives what the player owns and shows on the nameplate. Responses to changes store the lobby's data;
// CustomBusiness confirms them to the player.
namespace {
using namespace GameMsg;
using GameUI::Window;
namespace Event = SocialityEventDefine;
static NamePlateMedalDataMgr& Medals() { return NamePlateMedalDataMgr::Instance(); }

// The pointer leads into the object that SocietyMgr holds, while the local reference ends with
// this call. Use it at once and don't keep it.
Nameplate* Plate() {   // null until the lobby has sent the player
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    return player ? &player->Nameplate : nullptr;
}

template <class Records> std::vector<int> IdsOf(const Records& records) {
    std::vector<int> ids;
    for (const auto& record : records) ids.push_back(record.Id);
    return ids;
}

// Works for two shapes of record: the compiler takes Url if the record has that member, and BigUrl
// if not.
template <class Records> std::vector<std::string> TextsOf(const Records& records) {
    std::vector<std::string> texts;
    for (const auto& record : records)
        if constexpr (requires { record.Url; })
            texts.push_back(*record.Url);
        else
            texts.push_back(*record.BigUrl);
    return texts;
}

void OnDetail(const QueryNameplateDetailResponse& answer) {
    if (answer.Code != 0)
        return GameLogging::Error("The lobby rejected the nameplate query: {0}", answer.Code);
    // Medals and tasks are cleared before they are filled, so one that is no longer in the answer
    // disappears.
    Medals().ClearGotMedalData();
    for (const auto& medal : answer.Medals) Medals().SetGotMedalData(medal.Id, medal.Time);
    Medals().ClearMedalTask();
    for (const auto& task : answer.MedalTasks) Medals().SetMedalTask(task.Id, task.Num);
    // A part that the answer leaves out keeps its old value; a part that is there but empty clears
    // the list.
    if (answer.HasNpFrames) CustomServerManager::Instance().lsCustomNp = IdsOf(answer.NpFrames);
    if (answer.HasDecorates) CustomServerManager::Instance().lsCustomNpDecorates = IdsOf(answer.Decorates);
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    if (player && answer.HasNpScoreReward) {
        // Replaces all reward states, whereas TakeScoreRewards overwrites just the leading ones.
        player->Nameplate.Reward = SocietyHelp::GetRewardStateInNet(*answer.NpScoreReward);
        Raise(Event::PointRewardListRefresh);
    }
    Raise(LobbyEvent::REFRESH_CUSTOM_REDPOS);   // the shop also shows what the player owns
    // Overwrites the steps that were sent; other types keep their scores.
    if (player)
        for (const auto& step : answer.NpScoresStep) player->Nameplate.ScoreStep[step.Type] = step.Score;
    if (player && answer.HasPhotos) player->VoiceActor.Photos = TextsOf(answer.Photos);
}

// ---- Changes

void OnDecorate(const NameplateChangeDecorateResponse& answer) {
    // After a refusal nothing is stored, and the refresh brings the list back to what the player
    // really has.
    if (ShowIfRefused(answer.Code)) return CustomManager::Instance().OnRefresh(CustomType::DecorationBox);
    if (Nameplate* const plate = Plate()) plate->Decorate = SocietyHelp::GetDecorateData(answer.Decorate);
    // Taking off the last decoration sends an empty list, which is stored without a hint. The
    // event below follows in both cases.
    if (!answer.Decorate.empty()) Window::Hint("CustomNpDecorateHint");
    Raise(LobbyEvent::SAVE_CUSTOM_NP_DECORATE);
}

void OnInterest(const NameplateChangeInterestResponse& answer) {
    // As with decorations, a refused choice must not stay on the screen, so the list is drawn
    // again from the stored data.
    if (ShowIfRefused(answer.Code)) return CustomManager::Instance().OnRefresh(CustomType::InterestLable);
    if (Nameplate* const plate = Plate()) plate->Interests = answer.Interest;
    Raise(LobbyEvent::SAVE_CUSTOM_NP_INTEREST);
}

void OnSignature(const NameplateChangeSignatureResponse& answer) {
    if (Nameplate* const plate = Plate()) plate->Signature = *answer.Signature;
    Raise(LobbyEvent::SAVE_CUSTOM_NP_SIGNATURE);
}

void OnLookFace(const NameplateChangeLookFaceResponse& answer) {
    // Without the list of recent photos the stored ones stay, but the event is still raised, since
    // the portrait may have changed.
    if (answer.HasLastCustomLookFaces)
        CustomServerManager::Instance().SetCustomHeads(TextsOf(answer.LastCustomLookFaces), true);
    Raise(LobbyEvent::SAVE_CUSTOM_NP_LASTLOOKFACE);
}

void OnHeadFrame(const NameplateChangeHeadFrameResponse&) { Window::Hint("ChangeHeadBox"); }

// ---- Rewards, medals, emblems

void OnReward(const NameplateRewardNpScoreItemResponse& answer) {
    // The reward states are the one thing this handler needs, so an answer without them is logged
    // and changes nothing.
    if (!answer.HasNpScoreReward)
        return GameLogging::Error("The lobby gave a nameplate reward, but sent no data for it");
    TakeScoreRewards(*answer.NpScoreReward);
}

// ---- Sent without a request

// Marks it as new wherever the player is; the red point shows it after the return.
void AddNew(CustomType kind, std::vector<int>& owned, int id) {
    // The lobby may send the same id again. If 7 arrives while 5 and 7 are owned, the list stays
    // as it is, but 7 is still marked as new.
    if (!std::ranges::count(owned, id)) owned.push_back(id);
    CustomServerManager::Instance().AddNew(kind, id);
    Raise(LobbyEvent::REFRESH_CUSTOM_REDPOS);
    // Comes last, so the list is drawn with the thing owned and marked.
    CustomManager::Instance().OnRefresh(kind);
}

void OnFrameAdd(const PushNpAddFrame& push) {
    AddNew(CustomType::NameplateBox, CustomServerManager::Instance().lsCustomNp, push.Id);
    // The guide waits for a frame to arrive; players who have finished it don't need the event.
    if (!NoviceGuideManager::IsGuideFinished()) Raise(Event::NewGuideSelectedNpFrame);
}

void OnDecorateAdd(const PushNpDecorateAdd& push) {
    AddNew(CustomType::DecorationBox, CustomServerManager::Instance().lsCustomNpDecorates, push.Id);
}

void OnMedalAdd(const PushMedalAdd& push) {
    // Stored before the checks below, so a medal won at a bad moment isn't lost, just shown later.
    Medals().SetGotMedalData(push.Id, push.Time);
    Medals().SetNewMedalData(push.Id);
    const UserInfoManager& user = UserInfoManager::Instance();
    if (UserMessageBusiness::IsBusy() || user.IsInBattleDetail()) return;   // the main screen shows it later
    if (Medals().completeMedalShowQueue.empty()) return;                    // already shown
    // While a medal is being shown or the guide runs, the new one stays in the queue without an
    // event.
    if (!Medals().inShow && NoviceGuideManager::IsGuideFinished()) Raise(LobbyEvent::LOBBY_MEDAL_ADD);
}

void OnMedalTask(const PushMedalTaskUpsert& push) {
    // A task that comes without a number keeps its stored progress instead of dropping to 0.
    for (const auto& task : push.MedalTasks)
        if (task.HasNum) Medals().SetMedalTask(task.Id, task.Num);
}

void OnScoreStep(const PushNpScoresStepUpsert& push) {
    if (Nameplate* const plate = Plate()) plate->ScoreStep[push.Type] = push.Score;
}

void OnPhotos(const PushNpPhotosSet& push) {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    // A push without photos leaves the wall alone. An empty list is different: it clears the wall.
    if (!push.HasPhotos || !player) return;
    player->VoiceActor.Photos = TextsOf(push.Photos);
    Raise(Event::RefreshPhotoWallView);
}

void OnLookFaces(const PushNpLookFaceSet& push) {
    // The push can name a photo that has been dropped. Its upload is deleted before the list of
    // recent photos is replaced.
    if (!IsNullOrEmpty(push.EraseCustomLookFace)) UploadMgr::Instance().Delete(*push.EraseCustomLookFace);
    CustomServerManager::Instance().SetCustomHeads(TextsOf(push.LastCustomLookFaces), false);
    Raise(LobbyEvent::SAVE_CUSTOM_NP_LASTLOOKFACE);
}

// OnDecorate and OnInterest test the code themselves because they must also redraw their list, so
// they have no Tip here. OnSignature, OnLookFace, OnHeadFrame and OnReward don't look at the code
// and are listed with Tip before the call.
constexpr Receiver receivers[] = {
    Receive<QueryNameplateDetailResponse>().Call<OnDetail>(),
    Receive<NameplateChangeNpFrameResponse>().Tip(),   // the change itself arrives as PushRoleUpdate
    Receive<NameplateChangeDecorateResponse>().Call<OnDecorate>(),
    Receive<NameplateChangeInterestResponse>().Call<OnInterest>(),
    Receive<NameplateChangeSignatureResponse>().Tip().Call<OnSignature>(),
    Receive<NameplateChangeLookFaceResponse>().Tip().Call<OnLookFace>(),
    Receive<NameplateChangeHeadFrameResponse>().Tip().Call<OnHeadFrame>(),
    Receive<NameplateReportLookFaceResponse>().Tip().Raise(Event::ReportLookFaceSuccess),
    Receive<NameplateChangeSexResponse>().Tip(),

    Receive<NameplateRewardNpScoreItemResponse>().Tip().Call<OnReward>(),
    Receive<ChangeMedalResponse>().Hint().Raise(LobbyEvent::LOBBY_NP_CHANGEMEDAL),
    Receive<UserActiveHeadgearResponse>().Tip().Raise(LobbyEvent::ActiveGeneralCampSuccessCallback),

    Receive<PushNpAddFrame>().Call<OnFrameAdd>(),
    Receive<PushNpDecorateAdd>().Call<OnDecorateAdd>(),
    Receive<PushMedalAdd>().Call<OnMedalAdd>(),
    Receive<PushMedalTaskUpsert>().Call<OnMedalTask>(),
    Receive<PushNpScoresStepUpsert>().Call<OnScoreStep>(),
    Receive<PushNpPhotosSet>().Call<OnPhotos>(),
    Receive<PushNpLookFaceSet>().Call<OnLookFaces>(),
};
}   // namespace

void TakeScoreRewards(const std::string& states) {
    Nameplate* const plate = Plate();
    if (!plate) return;
    const std::vector<NpRewardData> newRewards = SocietyHelp::GetRewardStateInNet(states);
    // The detail answer may have come without rewards, so the list can still be absent here.
    if (!plate->Reward) plate->Reward.emplace();
    std::vector<NpRewardData>& rewards = *plate->Reward;
    // Grows the list but doesn't shrink it, as the copy needs room for all new states. With three
    // stored and two new states, the first two are replaced and the third stays.
    if (rewards.size() < newRewards.size()) rewards.resize(newRewards.size());
    std::ranges::copy(newRewards, rewards.begin());
    // These follow the copy because their listeners read the stored rewards.
    Raise(Event::PointRewardListRefresh);
    Raise(Event::ShowPointRewardListGet);
    Raise(Event::RefreshNameplate);
}

// The table has static storage, so the span stays valid for the whole run.
std::span<const Receiver> NameplateReceivers() { return receivers; }
