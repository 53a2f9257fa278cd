#pragma once
#include "base/clear.h"
#include "base/game_logging.h"
#include "base/singleton.h"
#include "base/subscriptions.h"
#include "base/update.h"
#include <typeinfo>

class EventArg;
class BaseUniverse;
class CoreUtil;

// What belongs to one universe and lives with it: the tools, which start before everything else in there, and
// the businesses, in which most features of the client are written. There is one of each class. They listen
// to events from OnStart to OnEnd.
class UniversePart : public Object {
public:
    BaseUniverse* Context() const;   // none once it has been disposed
    bool Started() const { return started_; }
    CoreUtil& Core() const;   // of its universe

protected:
    // The universe's data are loaded and its tools are there; for a business, also those before it.
    virtual void OnInit() {}
    virtual void OnStart() {}
    virtual void OnEnd() {}
    virtual void OnDispose() {}

    // Hears an event of UIEventManager until the end: Listen<&MailBusiness::OnMail>(LOBBY_EMAIL_ADD)
    template <auto Method> void Listen(int event) {
        Listen(event, whileRunning.bind<Method>(static_cast<typename MethodOf<Method>::Class*>(this)));
    }
    Subscriptions whileRunning;   // what else it listens to

private:
    static void Listen(int event, const Callback<void(const EventArg&)>& listener);
    friend class PartSet;
    void Begin();
    void End();
    void Finish();
    Weak<BaseUniverse> context_;
    bool started_ = false;
};
class BaseGameTool : public UniversePart {};
class BaseGameBusiness : public UniversePart {};
using BaseSceneBusiness = BaseGameBusiness;
using BaseAppBusiness = BaseGameBusiness;

// The parts of one kind, in the order in which they came; every step goes through them in that order. Steps
// may add and remove parts, and dispose the set.
class PartSet {
public:
    explicit PartSet(BaseUniverse& context) : context_(&context) {}
    PartSet(const PartSet&) = delete;
    PartSet& operator=(const PartSet&) = delete;

    void Start();
    void Stop();
    void Update(float elapse);
    void LateUpdate();
    void Dispose();
    int Count() const { return int(parts_.size()); }

protected:
    ~PartSet() = default;
    UniversePart* Find(const std::type_info& type) const;   // of exactly that class
    void Register(const Ref<UniversePart>& part);
    bool Remove(const std::type_info& type);

private:
    template <class Step> struct Stepping {
        Ref<UniversePart> part;
        Step* step;
    };
    BaseUniverse* context_;
    std::vector<Ref<UniversePart>> parts_;
    std::vector<Stepping<IUpdate>> updating_;
    std::vector<Stepping<ILateUpdate>> lateUpdating_;
};

class GameToolSet final : public PartSet {
public:
    using PartSet::PartSet;
    template <class T> T& Add() {   // the one that is there, or a new one
        if (T* held = Find<T>()) return *held;
        const Ref<T> made = make<T>();
        Register(made);
        return *made;
    }
    void Add(const Ref<BaseGameTool>& tool) {
        if (!PartSet::Find(typeid(*tool))) Register(tool);
    }
    template <class T> bool Remove() { return PartSet::Remove(typeid(T)); }
    template <class T> T* Find() const { return static_cast<T*>(PartSet::Find(typeid(T))); }
};

class GameBusinessSet final : public PartSet {
public:
    using PartSet::PartSet;
    template <class T> bool AddBusiness() { return !Find<T>() && AddBusiness(make<T>()); }
    // False when there is one of its class already.
    bool AddBusiness(const Ref<BaseGameBusiness>& business) {
        if (PartSet::Find(typeid(*business))) return false;
        Register(business);
        return true;
    }
    template <class T> bool RemoveBusiness() { return Remove(typeid(T)); }
    template <class T> T* Find() const { return static_cast<T*>(PartSet::Find(typeid(T))); }
};

// The data that a universe keeps loaded. They belong to nobody: what several universes hold is loaded until
// the last of them lets go.
class GameDataSet {
public:
    GameDataSet() = default;
    GameDataSet(const GameDataSet&) = delete;
    GameDataSet& operator=(const GameDataSet&) = delete;

    bool Add(IGameData& data);             // loads it, each time; false when it was held already
    bool Remove(IGameData& data);          // false when it isn't held
    template <class T> T* Find() const {   // of exactly that class
        for (IGameData* data : datas_)
            if (typeid(*data) == typeid(T)) return static_cast<T*>(data);
        return nullptr;
    }
    void Reload();   // those that want it, after an update of the files
    void Dispose();
    int Count() const { return int(datas_.size()); }

private:
    std::vector<IGameData*> datas_;
};
