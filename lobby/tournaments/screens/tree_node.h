#pragma once
#include "core/ui/ui_list_item.h"

namespace GameUI {
// The logic of a node, such as a match in a knockout tournament.
class AbstractTreeNodeBusiness : public Object {
public:
    virtual void OnInit(UIListItem& bindUI) = 0;   // the item that shows the node
    virtual void OnRefresh(int levelIndex, int nodeIndex) = 0;
    virtual void RefreshState(int levelIndex, int nodeIndex, const Vector2& selfPos,
                              const Vector2& parentPos) = 0;
};

// A node of a tree on the screen. The tree numbers its nodes and gives each its logic.
class TreeNode : public UIComponent {
public:
    HAS_FIELDS;
    enum class TreeNodeState : int { Enable, Disable };

    Weak<SceneObject> itemParent;   // parent of the node's item
    Weak<UIComponent> anchorPos;
    std::vector<Weak<TreeNode>> ChildNodes;
    int levelIndex = 0, nodeIndex = 0;
    TreeNodeState state = TreeNodeState::Enable;

    void SetBusiness(const Ref<AbstractTreeNodeBusiness>& business) {   // only the first call has an effect
        if (!business_) business_ = business;
    }

    void Initial(UIListItem& bindUI) {
        if (business_) business_->OnInit(bindUI);
    }

    void OnRefresh(int level, int node) {
        if (business_) business_->OnRefresh(level, node);
    }

    void RefreshState(int level, int node, const Vector2& selfPos, const Vector2& parentPos) {
        if (business_) business_->RefreshState(level, node, selfPos, parentPos);
    }

private:
    Ref<AbstractTreeNodeBusiness> business_;
};
}   // namespace GameUI
