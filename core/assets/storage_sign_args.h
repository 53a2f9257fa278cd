#pragma once
#include <string>
#include <vector>

// With event StorageSignUrl of GameEventManager: the lobby has signed addresses of what lies in cloud
// storage.
struct StorageSignArgs {
    struct SignItem {
        std::string key, sign;   // what was asked for, and its address
    };
    // Some do other things with a key than what one asked for.
    static constexpr const char *MethodGet = "GET", *MethodPut = "PUT", *MethodDelete = "Delete";
    std::string method;
    std::vector<SignItem> lsSign;
};
