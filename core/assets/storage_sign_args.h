#pragma once
#include <string>
#include <vector>

// Argument of GameEventManager's event StorageSignUrl: the lobby has signed addresses of files in cloud
// storage.
struct StorageSignArgs {
    struct SignItem {
        std::string key, sign;   // the requested key, and its signed address
        // If `sign` is a write permission instead of an address: the date it was signed for.
        std::string date;
    };

    // What an address allows to do with the file.
    static constexpr const char *MethodGet = "GET", *MethodPut = "PUT", *MethodDelete = "Delete";
    std::string method;
    std::vector<SignItem> lsSign;   // empty if the lobby has refused
};
