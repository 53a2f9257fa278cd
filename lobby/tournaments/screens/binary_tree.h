#pragma once
#include "core/ui/graphics/ui_graphic.h"
#include "lobby/tournaments/screens/tree_node.h"

namespace GameUI {
// Draws the connections between a tree's nodes, as elbows.
class BinaryTreeLinesDrawer : public UIGraphic {
public:
    HAS_FIELDS;

    struct LinesDataGroup {   // in local coordinates
        Vector2 ParentPoint, ChildPoint;
        bool grey = false;
    };

    void DrawLines(std::vector<LinesDataGroup> groups);
    Ref<Texture> mainTexture() const override { return sprite_ ? sprite_->texture : materialTexture(); }

protected:
    void OnPopulateMesh(VertexBuilder& toFill) override;

private:
    Ref<Sprite> sprite_;
    float lineWidth_ = 4;
    std::vector<LinesDataGroup> dataGroup_;
};

// Shows a knockout table. The layout contains its nodes at their places, and one item as the template for
// all:
//
//     BinaryTree Table rootNode=Final template=Match content=Matches
//         UIComponent Matches anchor=fill
//         UIListItem Match ...
//         TreeNode Final at=0,0 childNodes=Left,Right
//         TreeNode Left at=-200,0 levelIndex=1
//         TreeNode Right at=200,0 levelIndex=1
class BinaryTree : public UIComponent {
public:
    HAS_FIELDS;
    std::function<Ref<AbstractTreeNodeBusiness>()> BindNodeBusiness;   // creates a node's logic

    void ShowTree();   // if called again, it refreshes the nodes
    void DisposeTree();
    void RefreshNode(int levelIndex, int nodeIndex);
    void RefreshNodeState(int levelIndex, int nodeIndex);
    const std::vector<BinaryTreeLinesDrawer::LinesDataGroup>& Links() const { return links_; }

protected:
    void OnInit() override;

private:
    struct Place {
        Weak<TreeNode> node;
        Vector2 self, parent;
    };

    Vector2 CentreOf(const TreeNode& node) const;
    Place* Find(int levelIndex, int nodeIndex);
    void PlaceNode(TreeNode& node, const Vector2& self, const Vector2& parent);

    Weak<TreeNode> rootNode_;
    Weak<UIListItem> template_;
    Weak<UIComponent> content_;
    std::map<int, std::vector<Place>> levels_;
    std::vector<Ref<UIComponent>> items_;
    std::vector<BinaryTreeLinesDrawer::LinesDataGroup> links_;
};
}   // namespace GameUI
