#pragma once
#include <cstdlib>
#include <ctime>
#include <string>

// Puts the device into a time zone, such as "Europe/Berlin", for as long as it lives. For tests.
class FakeZone {
public:
    explicit FakeZone(const std::string& name) { Set(name); }
    ~FakeZone() { Set(previousZone_); }

private:
    static void Set(const std::string& name) {
        if (name.empty())
            unsetenv("TZ");
        else
            setenv("TZ", name.c_str(), 1);
        tzset();
    }

    const std::string previousZone_ = std::getenv("TZ") ? std::getenv("TZ") : "";
};
