#pragma once
#include "engine/routine.h"
#include "engine/web/web.h"

// Web requests for features. Addresses may be put together from any texts:
//
//     HttpHelper::Get(url)->OnDone.Add(bind<&RoomBusiness::OnShared>(this));
//
// Uses TLS if the address says so.
struct HttpHelper {
    // Escapes characters that an address can't contain, and keeps those that separate its parts.
    static std::string URLEncode(std::string_view url);

    static Ref<WebTask> Get(std::string_view url);
    static Ref<WebTask> Post(std::string_view url, std::string data);
    // Whether the server was reached at all; `code` is a task's TransferError().
    static bool IsResponseOK(int code);

    // Fetches a file and passes its bytes to the callback, or notReadyBytes if it can't be fetched. For an
    // empty file the callback isn't called.
    static constexpr std::string_view notReadyBytes{"\x02\0\0\0", 4};
    static Routine DownLoad(std::string url, std::function<void(std::string_view bytes)> callback);
};
