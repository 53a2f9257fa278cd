#pragma once

// What can be made as good as new: pooled objects, and data that belongs to the account that was logged in.
struct IClear {
    virtual void Clear() = 0;

protected:
    ~IClear() = default;
};

// Data that a reload of the game's files concerns.
struct IReLoad {
    virtual bool NeedLoad() const = 0;

protected:
    ~IReLoad() = default;
};
