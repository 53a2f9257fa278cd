/*
 * Lays out a knockout tree and draws elbow lines as a mesh. ShowTree walks the nodes from the root
 * and hands them to PlaceNode, which files a node under its level and, at the first meeting, gives
 * it logic and a copied item. The refresh methods look nodes up in that register, so they do
 * nothing before ShowTree or after DisposeTree. The walk also collects the links that Links()
 * offers.
 */
#include "lobby/tournaments/screens/binary_tree.h"
#include <deque>

namespace GameUI {
FIELDS_ON(BinaryTreeLinesDrawer, UIGraphic, FIELD_AS("sprite", sprite_), FIELD_AS("lineWidth", lineWidth_))
FIELDS_ON(BinaryTree, UIComponent, FIELD_AS("rootNode", rootNode_), FIELD_AS("template", template_),
          FIELD_AS("content", content_))

// ---- The lines

void BinaryTreeLinesDrawer::DrawLines(std::vector<LinesDataGroup> groups) {
    dataGroup_ = std::move(groups);
    SetVerticesDirty();
}

void BinaryTreeLinesDrawer::OnPopulateMesh(VertexBuilder& toFill) {
    toFill.Clear();
    if (!Visiable()) return;
    const Vector4 uv = sprite_ ? sprite_->OuterUv() : Vector4();
    const Vector2 corners[] = {{uv.x, uv.y}, {uv.x, uv.w}, {uv.z, uv.w}, {uv.z, uv.y}};
    const auto quad = [&](const Vector2(&places)[4], bool upright, const Color& color) {
        Vertex vertices[4];
        for (std::size_t i = 0; i < 4; ++i) {
            vertices[i].position = Vector3(places[i]);
            vertices[i].color = color;
            // Upright pieces take the corners in the order 0, 3, 2, 1, so the sprite's u axis runs
            // along the line and v across it, as in the horizontal pieces.
            vertices[i].uv0 = corners[upright ? (4 - i) % 4 : i];
        }
        toFill.AddQuad(vertices);
    };
    const Vector2 up{0, lineWidth_ / 2}, right{lineWidth_ / 2, 0};
    for (const auto& [parent, child, grey] : dataGroup_) {
        const Color lineColor = grey ? Color{0.5f, 0.5f, 0.5f, 1} : color();
        // Heights less than one unit apart count as level and need one quad. Otherwise the line
        // bends at the parent's x and the child's y: parent (0, 0) and child (-200, 100) give the
        // corner (0, 100).
        const bool straight = std::abs(child.y - parent.y) < 1;
        const Vector2 corner = straight ? parent : Vector2{parent.x, child.y};
        quad({child - up, child + up, corner + up, corner - up}, false, lineColor);
        if (!straight)
            quad({parent - right, corner - right, corner + right, parent + right}, true, lineColor);
    }
}

// ---- The tree

void BinaryTree::OnInit() {
    UIComponent::OnInit();
    if (template_) template_->SetActive(false);
}

// The middle of two opposite world corners, brought back into this tree's space, doesn't depend on
// the anchor's pivot or on its depth in the layout.
Vector2 BinaryTree::CentreOf(const TreeNode& node) const {
    const UIComponent& anchor = node.anchorPos ? *node.anchorPos : static_cast<const UIComponent&>(node);
    const auto corners = anchor.rectTransform().WorldCorners();
    return rectTransform().ToWorld().Inverse().Point((corners[0] + corners[2]) / 2).XY();
}

void BinaryTree::ShowTree() {
    links_.clear();
    if (!rootNode_) return;
    struct Next {
        TreeNode* node;
        Vector2 parent;
    };
    // Breadth first, because PlaceNode numbers the nodes of a level in the order it meets them.
    // ChildNodes must not lead back to an ancestor, as visited nodes aren't recorded.
    for (std::deque<Next> next{{rootNode_.get(), {}}}; !next.empty(); next.pop_front()) {
        const auto [node, parent] = next.front();
        const Vector2 self = CentreOf(*node);
        PlaceNode(*node, self, parent);
        for (const Weak<TreeNode>& child : node->ChildNodes) {
            if (!child) continue;
            links_.push_back({self, CentreOf(*child)});
            next.push_back({child.get(), self});
        }
    }
}

void BinaryTree::PlaceNode(TreeNode& node, const Vector2& self, const Vector2& parent) {
    // The level is the node's own levelIndex, not the depth of the walk. Two nodes with level 1
    // get the indexes 0 and 1.
    const int level = node.levelIndex;
    auto& placed = levels_[level];
    const auto found = std::ranges::find(placed, &node, [](const Place& place) { return place.node.get(); });
    // A known node keeps its index, logic and item; just its positions are renewed.
    if (found != placed.end()) {
        *found = {&node, self, parent};
    } else {
        node.nodeIndex = int(placed.size());
        placed.push_back({&node, self, parent});
        if (BindNodeBusiness) node.SetBusiness(BindNodeBusiness());
        const Ref<UIComponent> component = template_ ? CloneUiComponent(&template_->Owner()) : nullptr;
        // Without a list item or content_ the node gets no Initial call, yet the refreshes below
        // still reach it, so its logic must cope with having no item.
        if (const Ref<UIListItem> item = dynamic_cast<UIListItem*>(component.get()); item && content_) {
            items_.push_back(component);
            content_->AddChild(item.get(), "");
            item->Owner().SetSiblingIndex(0);
            item->UiRect().SetPositionLocal({self.x, self.y, 0});
            node.Initial(*item);
        }
    }
    node.RefreshState(level, node.nodeIndex, self, parent);
    node.OnRefresh(level, node.nodeIndex);
}

void BinaryTree::DisposeTree() {
    levels_.clear();
    links_.clear();
    // items_ is emptied before the first Destroy, so nothing can reach a half-destroyed list
    // through it.
    for (const Ref<UIComponent>& item : std::exchange(items_, {}))
        if (item) item->Owner().Destroy();
}

// The result points into a level's vector, so don't keep it across ShowTree or DisposeTree. A node
// that has gone leaves its slot behind, which keeps the indexes of the others valid.
BinaryTree::Place* BinaryTree::Find(int levelIndex, int nodeIndex) {
    const auto level = levels_.find(levelIndex);
    if (level == levels_.end() || nodeIndex < 0 || nodeIndex >= int(level->second.size())) return nullptr;
    Place& place = level->second[nodeIndex];
    return place.node ? &place : nullptr;
}

void BinaryTree::RefreshNode(int levelIndex, int nodeIndex) {
    if (Place* const place = Find(levelIndex, nodeIndex)) place->node->OnRefresh(levelIndex, nodeIndex);
}

// Reuses the positions measured by the last ShowTree; a node moved since then needs ShowTree.
void BinaryTree::RefreshNodeState(int levelIndex, int nodeIndex) {
    if (Place* const place = Find(levelIndex, nodeIndex))
        place->node->RefreshState(levelIndex, nodeIndex, place->self, place->parent);
}
}   // namespace GameUI
