#pragma once
#include "core/app/universe_parts.h"

// A business outside the universe tree: of the battle recorder, or of the simulated lobby.
class IBusiness : public Object {
public:
    virtual void Initialize() {}
    virtual void OnStart() {}
    virtual void OnEnd() {}
    virtual void Dispose() {}
};

// Businesses outside the universe tree, one of each class, in the order in which they came. A derived
// collection adds its own in Initialize(). Its owner calls all steps.
class BusinessCollection : public IBusiness {
public:
    template <class T> bool AddBusiness() { return AddBusiness(make<T>()); }
    bool
    AddBusiness(const Ref<IBusiness>& business);   // false when there is none, or one of its class already
    template <class T> bool RemoveBusiness() { return RemoveBusiness(typeid(T)); }   // ends it, too

    void OnStart() override;
    void OnEnd() override;
    void Dispose() override;   // also of those that were removed

protected:
    void Update(float elapse);   // of those that are an IUpdate

private:
    std::vector<Ref<IBusiness>>::iterator Find(const std::type_info& type);
    bool RemoveBusiness(const std::type_info& type);
    std::vector<Ref<IBusiness>> businesses_, all_;
};
