#pragma once
#include "core/ui/text/ui_text.h"

namespace GameUI {
// A text whose letters change their color from top to bottom.
class UITextShaded : public UIText {
public:
    HAS_FIELDS;
    const Color& color_bottom() const { return colorBottom_; }

protected:
    void OnPopulateMesh(VertexBuilder& toFill) override;

private:
    Color colorBottom_;
};
}   // namespace GameUI
