#pragma once
#include "base/fields.h"
#include "engine/text/text_generator.h"
#include <memory>

namespace GameUI {
// The look of the letters in a span. What isn't set is taken from the text around it.
struct HyperTextLook {
    std::string color;   // "#ffcc00", or a color name that texts support
    std::string size;    // in units, or relative to the text's own size: "120%"
    FontStyle fontStyle = FontStyle::Normal;
    HAS_FIELDS;
};

// The style of <tag>…</tag> in texts.
struct HyperTextStyle {
    std::string tag;
    HyperTextLook look;
    float verticalOffset = 0;   // upward, in font sizes
    HAS_FIELDS;
};

enum class LinkTintMode : int { Multiplicative, Constant, Additive };
enum class LinkTweenMode : int { All, RGB, Alpha };
std::span<const EnumText> EnumTexts(LinkTintMode);
std::span<const EnumText> EnumTexts(LinkTweenMode);

// The style of links of one class. The first one without a class applies to all other links.
struct HyperLinkStyle {
    std::string className;
    HyperTextLook look;
    float verticalOffset = 0;
    Color normal, highlighted{245 / 255.f, 245 / 255.f, 245 / 255.f, 1},
        pressed{200 / 255.f, 200 / 255.f, 200 / 255.f, 1},
        disabled{200 / 255.f, 200 / 255.f, 200 / 255.f, 128 / 255.f};
    float multiplier = 1, fadeDuration = 0.1f;
    // How these colors are combined with the letters' own.
    LinkTintMode tintMode = LinkTintMode::Multiplicative;
    LinkTweenMode tweenMode = LinkTweenMode::All;   // which parts of the color change
    HAS_FIELDS;
};

// The style of <quad class="…"> in texts.
struct HyperQuadStyle {
    std::string className, sprite;
    // If set, the picture is a link of this class, and the link's name is className.
    std::string linkClassName;
    std::string size;   // empty: that of the letters around it
    Color color;
    bool respectColorization = false;   // uses the letters' color instead
    float verticalOffset = 0;
    HAS_FIELDS;
};

// The styles shared by hypertexts, from a JSON file. Where a value isn't set, each text uses its own.
struct HyperTextStyles {
    std::string font;
    int fontSize = 0;
    Color textColor{0, 0, 0, 0};
    FontStyle fontStyle = FontStyle::Normal;
    float lineSpacing = 0;
    Vector4 linkHitboxPadding;   // left, bottom, right, top
    std::vector<HyperLinkStyle> links;
    std::vector<HyperQuadStyle> quads;
    std::vector<HyperTextStyle> texts;
    HAS_FIELDS;

    static const HyperLinkStyle& BuiltInLink();   // used if there is no sheet, or none of its styles fits
    const HyperLinkStyle& Link(std::string_view className) const;
    const HyperQuadStyle* Quad(std::string_view className) const;
    const HyperTextStyle* Text(std::string_view tag) const;

    // Each file is read once. Returns null if there is no such file.
    static std::shared_ptr<const HyperTextStyles> Find(const std::string& path);
};
}   // namespace GameUI
