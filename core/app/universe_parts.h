#pragma once
#include "base/clear.h"
#include "base/game_logging.h"
#include "base/singleton.h"
#include "base/update.h"
#include "core/events/listen.h"
#include <typeinfo>

class BaseUniverse;
class CoreUtil;

// A part of one universe that lives as long as it does: a tool, which starts before everything else there, or
// a business, in which most features of the client are written. There is one of each class. Parts listen to
// events from OnStart to OnEnd.
class UniversePart : public Object {
public:
    BaseUniverse* Context() const;   // null once it has been disposed
    bool Started() const { return started_; }
    CoreUtil& Core() const;   // its universe's core

protected:
    // Called when the universe's data is loaded and the parts before this one exist. Tools come before
    // businesses.
    virtual void OnInit() {}
    virtual void OnStart() {}
    virtual void OnEnd() {}
    virtual void OnDispose() {}

    // Listens to one or more events until OnEnd: Listen<&MailBusiness::OnMail>(LOBBY_EMAIL_ADD)
    template <auto Method, class... T, class... Bus> void Listen(EventWith<T, Bus>... events) {
        ListenTo<Method>(whileRunning, this, events...);
    }

    Subscriptions whileRunning;   // other subscriptions, also ended with OnEnd

private:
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

// The parts of one kind, in the order they were added; every step runs through them in that order. Steps may
// add and remove parts, and dispose the set.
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
    UniversePart* Find(const std::type_info& type) const;   // finds exactly that class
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

    template <class T> T& Add() {   // returns the existing tool, or adds a new one
        if (T* existing = Find<T>()) return *existing;
        const Ref<T> tool = make<T>();
        Register(tool);
        return *tool;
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

    // Returns false if there is already one of its class.
    bool AddBusiness(const Ref<BaseGameBusiness>& business) {
        if (PartSet::Find(typeid(*business))) return false;
        Register(business);
        return true;
    }

    template <class T> bool RemoveBusiness() { return Remove(typeid(T)); }
    template <class T> T* Find() const { return static_cast<T*>(PartSet::Find(typeid(T))); }
};

// The data that a universe keeps loaded. Universes share it: data stays loaded until the last universe that
// holds it releases it.
class GameDataSet {
public:
    GameDataSet() = default;
    GameDataSet(const GameDataSet&) = delete;
    GameDataSet& operator=(const GameDataSet&) = delete;

    bool Add(IGameData& data);      // loads it every time; false if it was held already
    bool Remove(IGameData& data);   // false if it isn't held

    template <class T> T* Find() const {   // finds exactly that class
        for (IGameData* data : datas_)
            if (typeid(*data) == typeid(T)) return static_cast<T*>(data);
        return nullptr;
    }

    void Reload();   // reloads data that supports it, after the files were updated
    void Dispose();
    int Count() const { return int(datas_.size()); }

private:
    std::vector<IGameData*> datas_;
};
