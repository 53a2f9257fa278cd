/*
 * Uploads photos and voice recordings to storage and then tells the lobby the keys of the files
 * that got there. A Batch starts the uploads, counts their ends and calls back once with the keys.
 * The wall needs one batch, an application two in a row, photos before recording. The IsUploading
 * flags in the player's record keep a second run from starting meanwhile. The lobby's answer about
 * the wall updates the player's photos and refreshes the view.
 */
#include "lobby/profile/photos/photo_uploads.h"
#include "base/timer.h"
#include "core/events/ui_event_manager.h"
#include "lobby/players/summoner_mgr.h"
#include "lobby/profile/events.h"
#include "lobby/profile/photos/storage_signing.h"
#include "lobby/profile/society.h"
#include "net/ask_lobby.h"
#include "net/recovery/events.h"
#include "platform/uploads/upload_mgr.h"
#include "protocol/messages/nameplate_types.h"
#include "protocol/messages/nameplates.h"
#include "protocol/messages/role.h"

using namespace GameMsg;
namespace Event = SocialityEventDefine;

namespace {
// A group of uploads. It ends when each file has been uploaded or has failed, or after a long silence, as
// they are uploaded one after another.
struct Batch : Object {
    using Done = std::function<void(const std::vector<std::string>& keys)>;   // keys of the uploaded files
    // In the order in which uploads end, which need not be that of the files. Failed files leave
    // no gap.
    std::vector<std::string> keys;
    std::size_t waiting = 0;
    Ref<ITimer> timeoutTimer;
    Done done;
    // A reference to itself keeps the batch alive while the timer is bound to its bare pointer.
    // End breaks the circle.
    Ref<Batch> self;

    using Way = bool (UploadMgr::*)(const std::string&, const std::string&, const UploadMgr::Answer&);

    static void Upload(const std::vector<std::string>& files, const std::string& uid, const Done& done,
                       Way upload = &UploadMgr::UploadFile) {
        constexpr int timeoutMs = 120'000;
        const Ref<Batch> batch = make<Batch>();
        batch->done = done;
        batch->self = batch;
        // With two files this is 3. If the first fails at once it drops to 2, not to an early end,
        // and the last Count below takes away the extra one. With no files, that call ends the
        // batch straight away with no keys.
        batch->waiting = files.size() + 1;   // one more until all of them have been started
        batch->timeoutTimer = TimerManager::Instance().AddTimer(timeoutMs, bind<&Batch::End>(batch.get()));
        for (const std::string& file : files) {
            // Shared by the copies of the callback, so a file is counted once even if the uploader
            // both answers and returns false.
            const auto hasEnded = std::make_shared<bool>(false);
            const auto ended = [batch, hasEnded, file](const std::string& key, CollectTaskState state) {
                if (std::exchange(*hasEnded, true)) return;
                const bool succeeded = state == CollectTaskState::Success;
                if (succeeded) batch->keys.push_back(key);
                GameLogging::Info("File {0} {1}", file, succeeded ? "was uploaded" : "can't be uploaded");
                batch->Count();
            };
            // An upload that can't be started counts as failed; otherwise the batch would wait for
            // it until the timeout.
            if (!(UploadMgr::Instance().*upload)(file, uid, ended)) ended("", CollectTaskState::Fail);
        }
        batch->Count();
    }

    void Count() {
        // The time limit runs from the last finished file, not from the start, so a long batch may
        // take longer in total.
        timeoutTimer->Restart();
        if (--waiting == 0) End();
    }

    void End() {
        TimerManager::Instance().RemoveTimer(timeoutTimer);
        // Holds the batch until this method returns, as self may have been the last reference to
        // it.
        const Ref<Batch> kept = std::exchange(self, {});
        // Emptied before the call, so a late answer after a timeout can't run the callback a
        // second time. After a timeout, keys holds the files uploaded so far.
        if (const Done callback = std::exchange(done, {})) callback(keys);
    }
};

// By the time an upload ends, somebody else may have logged in.
bool IsLoggedIn(const SocietyInfo& player) { return player.Uid == SummonerMgr::Instance().PlayerUid; }

template <class List> void AddPhotos(List& list, const std::vector<std::string>& keys) {
    for (const std::string& key : keys) list.emplace_back().BigUrl = key;
}
}   // namespace

void NpPhotoWallBusiness::OnStart() {
    Listen<&NpPhotoWallBusiness::OnHandlePhotoWallCallback>(Event::HandlePhotoWallCallback);
    Listen<&NpPhotoWallBusiness::UploadPhotoWall>(Event::PersonalPhotoWallUpload);
    Listen<&NpPhotoWallBusiness::UploadToStorageApprove>(Event::UploadStorageVaApprove);
    Listen<&NpPhotoWallBusiness::OnNewConnection>(LobbyEvent::LOBBY_LOGIN_Reconnect);
}

void NpPhotoWallBusiness::OnNewConnection() { EndUnsignedUploads(); }

void NpPhotoWallBusiness::UploadPhotoWall() {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    if (!player || player->VoiceActor.IsUploading || player->VoiceActor.UploadPath.empty()) return;
    // Set before the upload starts, because a batch whose files all fail at once calls back before
    // Upload returns.
    player->VoiceActor.IsUploading = true;
    Batch::Upload(player->VoiceActor.UploadPath, player->Uid, [player](const auto& keys) {
        player->VoiceActor.IsUploading = false;
        // With no file uploaded there will be no answer from the lobby to refresh the wall, so the
        // list is cleared here to let NotifyUploadPath start again. Otherwise it is kept for
        // SetMainData, which recycles the thumbnails.
        if (keys.empty()) return player->VoiceActor.UploadPath.clear();
        if (!IsLoggedIn(*player)) return;
        HandlePhotoWallRequest request;
        request.Type = PhotoWallAction::Add;
        AddPhotos(request.AddPhotos, keys);
        TellLobby(request);
    });
}

// Uploads the photos, and then the recording, which is required. The name and the numbers are dropped as soon
// as they have been sent, or can't be.
void NpPhotoWallBusiness::UploadToStorageApprove() {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    if (!player || player->VaApprove.IsUploading) return;
    player->VaApprove.IsUploading = true;
    // Failed photos don't stop the application: the second batch starts with whatever keys there
    // are, even none.
    Batch::Upload(player->VaApprove.UploadPhotos, player->Uid,
                  [player](const std::vector<std::string>& photos) {
                      Batch::Upload(
                          {player->VaApprove.RecordPath}, player->Uid,
                          [player, photos](const auto& recording) {
                              // Swapping in an empty form removes the personal data before any
                              // check can return, and also resets IsUploading for the next
                              // application.
                              const VaApprove form = std::exchange(player->VaApprove, {});
                              if (recording.empty() || !IsLoggedIn(*player)) return;
                              VoiceRecording voice;
                              voice.Len = int(form.RecordLength);
                              // Exists, as an empty result has returned above.
                              voice.Url = recording[0];
                              ApplyAuthRequest request;
                              request.Flag = VaApplyStep::Send;
                              request.RealName = form.Name;
                              request.IdCard = form.IdentityStr;
                              request.Telephone = form.CellPhoneStr;
                              request.Voice = voice.SerializeToBytes();
                              AddPhotos(request.Photos, photos);
                              TellLobby(request);   // whatever the player is doing by now
                          },
                          &UploadMgr::UploadSound);
                  });
}

void NpPhotoWallBusiness::OnHandlePhotoWallCallback(const HandlePhotoWallResponse& answer) {
    const Ref<SocietyInfo> player = SocietyMgr::Instance().Player();
    if (!player) return;
    std::vector<std::string>& wall = player->VoiceActor.Photos;
    if (answer.Type == PhotoWallAction::Remove) {
        // OnDelete stored the path under its place when it sent the request. Places not found
        // there are skipped.
        const auto& removing = SocietyMgr::Instance().PhotoWallDic;
        for (const int place : answer.DelPos)
            if (const auto photo = removing.find(place); photo != removing.end())
                player->VoiceActor.DeletePhoto(photo->second);
        for (const auto& photo : answer.ErasePhotos) UploadMgr::Instance().Delete(*photo.BigUrl);
    }
    if (answer.Type == PhotoWallAction::Add)
        for (const auto& photo : answer.AddPhotos) {
            // Checked before each photo, so the wall fills up to the limit and only the surplus is
            // dropped.
            if (int(wall.size()) >= SocietyMgr::MaxPhotoNum) {
                GameLogging::Error("The photo wall already has {0} photos; ignoring the rest",
                                   SocietyMgr::MaxPhotoNum);
                break;
            }
            wall.push_back(*photo.BigUrl);
        }
    // Raised after the record has changed, since SetMainData rebuilds the visible list from it.
    Raise(Event::RefreshPhotoWallView);
}
