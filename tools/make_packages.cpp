// make_packages FOLDER TARGET: see native/packages/pack_assets.h
#include "native/packages/pack_assets.h"
#include <cstdio>
#include <stdexcept>

// Errors, a wrong number of arguments among them, end up as a message and exit code 1.
int main(int count, char** arguments) try {
    if (count != 3) throw std::invalid_argument("make_packages FOLDER TARGET");
    PackAssets(arguments[1], arguments[2]);
} catch (const std::exception& error) {
    std::fprintf(stderr, "%s\n", error.what());
    return 1;
}
