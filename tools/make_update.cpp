// make_update OLDER NEWER VERSION URL TARGET: see native/packages/pack_assets.h
#include "base/numbers.h"
#include "native/packages/pack_assets.h"
#include <cstdio>
#include <stdexcept>

int main(int count, char** arguments) try {
    // The version is parsed if the number of arguments is right, so a wrong number of them and a
    // version that isn't a number lead to the same message below.
    const auto version = count == 6 ? ParseNumber<int>(arguments[3]) : std::nullopt;
    if (!version)
        throw std::invalid_argument("make_update OLDER NEWER VERSION URL TARGET\nOLDER and NEWER are asset "
                                    "folders, URL is the archive's future address.");
    MakeUpdate(arguments[1], arguments[2], *version, arguments[4], arguments[5]);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
