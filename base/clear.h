#pragma once

// Can be reset to its initial state: pooled objects, and data of the account that was logged in.
struct IClear {
    virtual void Clear() = 0;

protected:
    ~IClear() = default;
};

// Data that may have to be loaded again when the game's files are reloaded.
struct IReLoad {
    virtual bool NeedLoad() const = 0;

protected:
    ~IReLoad() = default;
};
