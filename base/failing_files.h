/*
 * Defines the file functions anew, so that the program's calls arrive here, and passes them on to
 * the real ones found by dlsym. Calls that may change files first ask Fails whether it is their
 * turn to break; if so, they return their error value with errno set to EIO, or the process dies
 * on the spot. They share one countdown, which stands still once it has reached zero.
 */
#pragma once
#include <atomic>
#include <cerrno>
#include <csignal>
#include <cstdarg>
#include <cstdio>
#include <dlfcn.h>
#include <fcntl.h>
#include <string>
#include <string_view>
#include <sys/stat.h>
#include <unistd.h>

// Include it in one source of a test program: replaces the calls that change files, and makes the n-th one
// fail.
//
//     callsUntilFailure = 3;
//     killedThere = true;   // or kills the program at that call
namespace {
std::atomic<int> callsUntilFailure = 0;
std::string failingFolder;   // only calls below this folder fail
std::string failedPath;      // the path whose call failed
bool killedThere = false;

// RTLD_NEXT skips the definition in this program, which would otherwise end up calling itself.
template <class Call> Call* Real(const char* name) { return reinterpret_cast<Call*>(dlsym(RTLD_NEXT, name)); }

// The order of the tests matters: paths outside the folder must not count. Starting from 3, the
// first two calls leave 2 and 1 and pass, the third reaches 0 and fails, and later ones stop at
// the first test.
bool Fails(const char* path) {
    if (callsUntilFailure <= 0 || !std::string_view(path).starts_with(failingFolder) ||
        --callsUntilFailure > 0)
        return false;
    // SIGKILL can't be caught: no destructors or exit handlers run, and unflushed stdio buffers
    // are lost.
    if (killedThere) kill(getpid(), SIGKILL);
    failedPath = path;
    errno = EIO;
    return true;
}

bool Fails(int file) {
    if (callsUntilFailure <= 0) return false;
    // Zeroed, and one byte longer than readlink may fill, because readlink doesn't terminate the
    // path.
    char path[4096] = "";
    const std::string link = "/proc/self/fd/" + std::to_string(file);
    return readlink(link.c_str(), path, sizeof path - 1) > 0 && Fails(path);
}
}   // namespace
extern "C" {
int open(const char* path, int flags, ...) {
    va_list rest;
    va_start(rest, flags);
    // Reading an argument that wasn't passed is undefined, so the flag is asked first.
    const int mode = flags & O_CREAT ? va_arg(rest, int) : 0;
    va_end(rest);
    static const auto real = Real<int(const char*, int, ...)>("open");
    return flags & O_CREAT && Fails(path) ? -1 : real(path, flags, mode);
}

std::FILE* fopen(const char* path, const char* mode) {
    static const auto real = Real<std::FILE*(const char*, const char*)>("fopen");
    // Modes that start with r create no file and aren't counted.
    return *mode != 'r' && Fails(path) ? nullptr : real(path, mode);
}

ssize_t write(int file, const void* data, size_t size) {
    static const auto real = Real<ssize_t(int, const void*, size_t)>("write");
    return Fails(file) ? -1 : real(file, data, size);
}

ssize_t pwrite(int file, const void* data, size_t size, off_t offset) {
    static const auto real = Real<ssize_t(int, const void*, size_t, off_t)>("pwrite");
    return Fails(file) ? -1 : real(file, data, size, offset);
}

int fsync(int file) {
    static const auto real = Real<int(int)>("fsync");
    return Fails(file) ? -1 : real(file);
}

int syncfs(int file) noexcept {
    static const auto real = Real<int(int)>("syncfs");
    return Fails(file) ? -1 : real(file);
}

int rename(const char* from, const char* to) noexcept {
    static const auto real = Real<int(const char*, const char*)>("rename");
    return Fails(from) ? -1 : real(from, to);
}

int mkdir(const char* path, mode_t mode) noexcept {
    static const auto real = Real<int(const char*, mode_t)>("mkdir");
    return Fails(path) ? -1 : real(path, mode);
}

int unlink(const char* path) noexcept {
    static const auto real = Real<int(const char*)>("unlink");
    return Fails(path) ? -1 : real(path);
}

int unlinkat(int directory, const char* path, int flags) noexcept {
    static const auto real = Real<int(int, const char*, int)>("unlinkat");
    // The path may be relative, so the directory's own path decides.
    return Fails(directory) ? -1 : real(directory, path, flags);
}

int remove(const char* path) noexcept {
    static const auto real = Real<int(const char*)>("remove");
    return Fails(path) ? -1 : real(path);
}
}
