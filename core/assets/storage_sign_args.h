#pragma once
#include <string>
#include <vector>

// Comes with event StorageSignUrl of GameEventManager: the lobby has signed addresses of what lies in cloud
// storage.
struct StorageSignArgs {
    struct SignItem {
        std::string key, sign;   // what was asked for, and its address
        std::string date;        // where `sign` is none, but the permission to write: what it was signed for
    };
    // What an address allows to do with its key.
    static constexpr const char *MethodGet = "GET", *MethodPut = "PUT", *MethodDelete = "Delete";
    std::string method;
    std::vector<SignItem> lsSign;   // none: the lobby has refused
};
