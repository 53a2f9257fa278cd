#pragma once
#include "core/app/universe_parts.h"
#include <memory>

// A node in the tree of what the client is doing: the application, a scene, a page, a panel. It owns the
// nodes below it, keeps the data loaded that it needs, and holds tools and businesses, which reach panels,
// resources, timers and pools through its Core().
//
// The creator calls Initialize() right away and Dispose() at the end; in between, the node runs while its
// parent does. Derived classes fill their sets in the OnInit… steps.
class BaseUniverse : public Object {
public:
    BaseUniverse();
    ~BaseUniverse() override;

    void Initialize();
    void Start();                // starts tools, child nodes, then itself and its businesses
    void Stop();                 // stops businesses, child nodes, then itself and its tools
    void Update(float elapse);   // each frame, in seconds; child nodes first
    void LateUpdate();
    virtual void Dispose();   // a running node is stopped first by its parent

    BaseUniverse* Parent() const { return parent_.get(); }
    const std::vector<Ref<BaseUniverse>>& Children() const { return children_; }
    void AddChild(const Ref<BaseUniverse>& child);   // starts it if this node is running
    void RemoveChild(const Ref<BaseUniverse>& child);

    bool Started() const { return started_; }
    CoreUtil& Core() const { return *core_; }
    GameDataSet& DataSet() { return dataSet_; }
    GameToolSet& ToolSet() { return toolSet_; }
    GameBusinessSet& BusinessSet() { return businessSet_; }

    // Returns the nearest tool or data of exactly that class, in this node or above it.
    template <class T> T* FindTool() const {
        for (const BaseUniverse* u = this; u; u = u->Parent())
            if (T* found = u->toolSet_.Find<T>()) return found;
        return nullptr;
    }

    template <class T> T* FindData() const {
        for (const BaseUniverse* u = this; u; u = u->Parent())
            if (T* found = u->dataSet_.Find<T>()) return found;
        return nullptr;
    }

    // Returns the nearest universe that is a T, which may be this one.
    template <class T> T* FindParent() {
        for (BaseUniverse* u = this; u; u = u->Parent())
            if (T* found = dynamic_cast<T*>(u)) return found;
        return nullptr;
    }

protected:
    virtual void OnInit() {}
    virtual void OnInitDatas(GameDataSet&) {}
    virtual void OnInitTools(GameToolSet&) {}
    virtual void OnInitBusiness(GameBusinessSet&) {}
    virtual void OnStart() {}
    virtual void OnEnd() {}
    virtual void OnUpdate(float) {}
    virtual void OnLateUpdate() {}
    virtual void OnDispose() {}

private:
    template <class Step> void ForEachChild(const Step& step);

    Weak<BaseUniverse> parent_;
    std::vector<Ref<BaseUniverse>> children_;
    GameDataSet dataSet_;
    GameToolSet toolSet_{*this};
    GameBusinessSet businessSet_{*this};
    std::unique_ptr<CoreUtil> core_;
    bool started_ = false, disposed_ = false;
};

using IGameUniverse = BaseUniverse;
