#pragma once
#include <mutex>
#include <vector>

// Empties all pools at once, when the client frees memory. Pools of any thread may register.
class TPoolClassMgr {
public:
    using ClearFunction = void (*)();

    static TPoolClassMgr& Instance();

    void RegisterClearFunction(ClearFunction function);
    void UnRegisterClearFunction(ClearFunction function);   // removes its latest registration
    void DoClear();

private:
    std::mutex mutex_;
    std::vector<ClearFunction> clearFunctions_;
};
