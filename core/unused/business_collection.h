#pragma once
#include "core/app/universe_parts.h"

// A business outside the universe tree, used by the battle recorder and the simulated lobby.
class IBusiness : public Object {
public:
    virtual void Initialize() {}
    virtual void OnStart() {}
    virtual void OnEnd() {}
    virtual void Dispose() {}
};

// Businesses outside the universe tree, one of each class, in the order they were added. A derived collection
// adds its own in Initialize(). The owner calls all steps.
class BusinessCollection : public IBusiness {
public:
    template <class T> bool AddBusiness() { return AddBusiness(make<T>()); }
    // Returns false if it is null, or if there is already one of its class.
    bool AddBusiness(const Ref<IBusiness>& business);
    template <class T> bool RemoveBusiness() { return RemoveBusiness(typeid(T)); }   // also calls its OnEnd()

    void OnStart() override;
    void OnEnd() override;
    void Dispose() override;   // includes businesses that were removed

protected:
    void Update(float elapse);   // updates the businesses that implement IUpdate

private:
    std::vector<Ref<IBusiness>>::iterator Find(const std::type_info& type);
    bool RemoveBusiness(const std::type_info& type);
    std::vector<Ref<IBusiness>> businesses_, all_;
};
