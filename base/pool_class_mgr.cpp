#include "base/pool_class_mgr.h"

TPoolClassMgr& TPoolClassMgr::Instance() {
    static TPoolClassMgr& instance = *new TPoolClassMgr;   // never destroyed: a thread may outlive main()
    return instance;
}

void TPoolClassMgr::RegisterClearFunction(ClearFunction function) {
    const std::lock_guard lock(mutex_);
    clearFunctions_.push_back(function);
}

void TPoolClassMgr::UnRegisterClearFunction(ClearFunction function) {
    const std::lock_guard lock(mutex_);
    const auto latest = std::find(clearFunctions_.rbegin(), clearFunctions_.rend(), function);
    if (latest != clearFunctions_.rend()) clearFunctions_.erase(std::next(latest).base());
}

void TPoolClassMgr::DoClear() {
    std::unique_lock lock(mutex_);
    const std::vector<ClearFunction> all = clearFunctions_;
    lock.unlock();   // destroying the records of one pool may register another one
    for (const ClearFunction clear : all) clear();
}
