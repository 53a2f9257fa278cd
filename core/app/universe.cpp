/*
 * Runs the tree of universes: a step works through a node's own parts and passes down to its
 * children. Steps may switch scenes, so nodes can be added, stopped or disposed in the middle of a
 * walk. To allow that, walks go over a copy of the children, and started_ is changed before the
 * steps run and checked again between them.
 */
#include "core/app/universe.h"
#include "base/class_name.h"
#include "core/app/core_util.h"

BaseUniverse::BaseUniverse() = default;
BaseUniverse::~BaseUniverse() = default;

// Runs a step for all children that exist when it begins, even if children are added or removed meanwhile.
template <class Step> void BaseUniverse::ForEachChild(const Step& step) {
    // The children of all walks in progress, the innermost last, so that frames allocate nothing.
    static std::vector<Ref<BaseUniverse>> walks;
    // Nested walks share the vector as a stack. If an outer walk holds entries 0 to 2, one inside
    // it begins at first = 3 and removes only what lies from there on.
    struct Walk {
        const std::size_t first = walks.size();

        ~Walk() {
            while (walks.size() > first) {   // destroying a child may start another walk
                const Ref<BaseUniverse> last = std::move(walks.back());
                walks.pop_back();
            }
        }
    } const walk;
    walks.insert(walks.end(), children_.begin(), children_.end());
    // Uses an index and a copied reference, because a nested walk may reallocate the vector.
    for (std::size_t i = walk.first, end = walks.size(); i < end; ++i) step(*Ref(walks[i]));
}

// Must run before Start(), which uses core_. Data comes first, so that tools and businesses can
// find it in their OnInit.
void BaseUniverse::Initialize() {
    core_ = std::make_unique<CoreUtil>(this);
    OnInit();
    OnInitDatas(dataSet_);
    OnInitTools(toolSet_);
    OnInitBusiness(businessSet_);
}

void BaseUniverse::Start() {
    // With the flag set this early, parts and children added during the steps below start at once.
    if (std::exchange(started_, true)) return;
    core_->RefreshSceneType();
    toolSet_.Start();
    ForEachChild([](BaseUniverse& child) { child.Start(); });
    if (started_) OnStart();   // starting a child may have switched to another scene
    if (started_) businessSet_.Start();
}

void BaseUniverse::Stop() {
    if (!std::exchange(started_, false)) return;
    businessSet_.Stop();
    ForEachChild([](BaseUniverse& child) { child.Stop(); });
    OnEnd();
    toolSet_.Stop();
}

void BaseUniverse::Update(float elapse) {
    if (!started_) return;
    ForEachChild([elapse](BaseUniverse& child) { child.Update(elapse); });
    // A child's update may have stopped this node.
    if (!started_) return;
    OnUpdate(elapse);
    toolSet_.Update(elapse);
    businessSet_.Update(elapse);
}

void BaseUniverse::LateUpdate() {
    if (!started_) return;
    ForEachChild([](BaseUniverse& child) { child.LateUpdate(); });
    if (!started_) return;
    OnLateUpdate();
    toolSet_.LateUpdate();
    businessSet_.LateUpdate();
}

void BaseUniverse::Dispose() {
    if (std::exchange(disposed_, true)) {
        GameLogging::Error("{0} was disposed twice", ClassName(typeid(*this)));
        return;
    }
    // The parent may hold the last other reference, which the next line drops.
    const Ref<BaseUniverse> alive = this;
    if (Ref<BaseUniverse> parent = Parent()) parent->RemoveChild(alive);
    ForEachChild([](BaseUniverse& child) { child.Dispose(); });
    children_.clear();
    // Parts go before the core and the data, which they may still use in OnEnd and OnDispose.
    businessSet_.Dispose();
    toolSet_.Dispose();
    OnDispose();
    if (core_) core_->Dispose();
    dataSet_.Dispose();
    MarkDestroyed();
}

void BaseUniverse::AddChild(const Ref<BaseUniverse>& child) {
    if (child.Empty()) return GameLogging::Error("Can't add a null child to a universe");
    if (std::find(children_.begin(), children_.end(), child) != children_.end()) return;
    children_.push_back(child);
    // Set before Start(), so that the child can already find tools and data above it.
    child->parent_ = this;
    if (started_) child->Start();
}

void BaseUniverse::RemoveChild(const Ref<BaseUniverse>& child) {
    if (child.Empty()) return GameLogging::Error("Can't remove a null child from a universe");
    const Ref<BaseUniverse> removed = child;   // `child` may refer to an entry of children_
    if (std::erase(children_, removed) == 0) return;
    // During the child's OnEnd, Parent() is therefore already null.
    removed->parent_ = {};
    if (started_) removed->Stop();
}
