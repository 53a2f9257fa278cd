/*
 * Gets cloud storage addresses signed by the lobby. The storage helper calls RequestSign through
 * its port, and the answer arrives later in OnSigned, which passes it on as a StorageSignUrl
 * event. No ID ties an answer to its request, so a listener can only go by the method and the
 * file's address.
 */
#include "lobby/profile/photos/storage_signing.h"
#include "core/app/ports.h"
#include "core/assets/events.h"
#include "core/assets/storage_sign_args.h"
#include "core/events/game_event_manager.h"
#include "core/panels/windows/window.h"
#include "net/ask_lobby.h"
#include "net/receivers.h"
#include "protocol/messages/nameplates.h"

namespace {
using namespace GameMsg;

void RequestSign(const std::string& method, const std::string& key, const std::string& md5) {
    NameplateFullUrlRequest request;
    request.Method = method;
    auto& file = request.Resources.emplace_back();
    file.Url = key;
    // A download has no content to describe, so only the other methods name a type.
    if (method != StorageSignArgs::MethodGet) file.Type = "application/octet-stream";
    if (method == StorageSignArgs::MethodPut) file.Md5 = md5;
    TellLobby(request);
}

void RaiseSignedUrl(StorageSignArgs signatures) { Raise(SocialityEventDefine::StorageSignUrl, signatures); }

void OnSigned(const NameplateFullUrlResponse& answer) {
    if (ShowIfRefused(answer.Code))
        return EndUnsignedUploads();   // the response doesn't say which one was refused
    StorageSignArgs signatures{.method = *answer.Method};
    for (const auto& file : answer.SignResources)
        signatures.lsSign.push_back({*file.Url, *file.SignUrl, *file.Date});
    RaiseSignedUrl(signatures);
}

constexpr Receiver receivers[] = {Receive<NameplateFullUrlResponse>().Call<OnSigned>()};
}   // namespace

// A PUT event with an empty list of signatures tells the waiting uploads that no address will
// come.
void EndUnsignedUploads() { RaiseSignedUrl({.method = StorageSignArgs::MethodPut}); }

void RegisterStorageSigning() {
    Receivers::Add(receivers);
    Ports::StorageHelper::RequestSign = RequestSign;
}
