/*
 * Lists four TreeNode members as fields, ChildNodes under "childNodes".
 */
#include "lobby/tournaments/screens/tree_node.h"

namespace GameUI {
FIELDS_ON(TreeNode, UIComponent, FIELD(itemParent), FIELD(anchorPos), FIELD_AS("childNodes", ChildNodes),
          FIELD(levelIndex))
}   // namespace GameUI
