/*
 * Builds the mesh of a plain text, then recolors each letter's lower corners so that its color
 * blends down into colorBottom_.
 */
#include "core/ui/text/ui_text_shaded.h"

namespace GameUI {
FIELDS_ON(UITextShaded, UIText, FIELD_AS("colorBottom", colorBottom_))

void UITextShaded::OnPopulateMesh(VertexBuilder& toFill) {
    UIText::OnPopulateMesh(toFill);
    for (std::size_t i = 0; i < toFill.Count(); ++i)
        if (i % 4 >= 2) toFill.vertices[i].color = colorBottom_;   // each letter's lower corners
}
}   // namespace GameUI
