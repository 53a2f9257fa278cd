#pragma once
#include "engine/routine.h"
#include "engine/web/web.h"

// Web requests for features, whose addresses are put together from texts of any kind:
//
//     HttpHelper::Get(url)->OnDone.Add(bind<&RoomBusiness::OnShared>(this));
//
// Over TLS when the address says so.
struct HttpHelper {
    // The address as it may travel: what can't stand in one is escaped, and what separates its parts stays.
    static std::string URLEncode(std::string_view url);

    static Ref<WebTask> Get(std::string_view url);
    static Ref<WebTask> Post(std::string_view url, std::string data);
    // Whether the server was reached at all, by a task's TransferError().
    static bool IsResponseOK(int code);

    // Fetches a file and hands over its bytes, or notReadyBytes when it can't be had. Of an empty one nobody
    // hears.
    static constexpr std::string_view notReadyBytes{"\x02\0\0\0", 4};
    static Routine DownLoad(std::string url, std::function<void(std::string_view bytes)> callback);
};
