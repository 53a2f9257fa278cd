#pragma once
#include <utility>

// Owns an open file, socket or end of a pipe, and closes it. Its number may soon belong to another file, so
// no other thread may still use it then.
class Descriptor {
public:
    Descriptor() = default;   // none
    // Takes what open(), socket() and the like return; a negative number is none.
    explicit Descriptor(int number) : number_(number) {}
    Descriptor(Descriptor&& other) noexcept : number_(other.Release()) {}

    Descriptor& operator=(Descriptor&& other) noexcept {
        const Descriptor former(std::exchange(number_, other.Release()));
        return *this;
    }

    ~Descriptor();   // keeps errno, so that a failure can still be reported afterwards

    explicit operator bool() const { return number_ >= 0; }
    int Get() const { return number_; }
    int Release() { return std::exchange(number_, -1); }   // whoever takes the number closes it
    // Returns false, with the reason in errno, if what was written may be lost.
    bool Close();

private:
    int number_ = -1;
};
