#pragma once
#include "base/fields.h"
#include "engine/text/text_generator.h"
#include <memory>

namespace GameUI {
// How the letters of a span look. What isn't set stays as it is around them.
struct HyperTextLook {
    std::string color;   // "#ffcc00", or a name that texts know
    std::string size;    // in units, or of the text's own: "120%"
    FontStyle fontStyle = FontStyle::Normal;
    HAS_FIELDS;
};
// Every <tag>…</tag> in texts.
struct HyperTextStyle {
    std::string tag;
    HyperTextLook look;
    float verticalOffset = 0;   // up, in font sizes
    HAS_FIELDS;
};

enum class LinkTintMode : int { Multiplicative, Constant, Additive };
enum class LinkTweenMode : int { All, RGB, Alpha };
std::span<const EnumText> EnumTexts(LinkTintMode);
std::span<const EnumText> EnumTexts(LinkTweenMode);
// Links of one class; the first one in the sheet without a class is that of all others.
struct HyperLinkStyle {
    std::string className;
    HyperTextLook look;
    float verticalOffset = 0;
    Color normal, highlighted{245 / 255.f, 245 / 255.f, 245 / 255.f, 1},
        pressed{200 / 255.f, 200 / 255.f, 200 / 255.f, 1},
        disabled{200 / 255.f, 200 / 255.f, 200 / 255.f, 128 / 255.f};
    float multiplier = 1, fadeDuration = 0.1f;
    LinkTintMode tintMode = LinkTintMode::Multiplicative;   // of these colours upon the letters' own
    LinkTweenMode tweenMode = LinkTweenMode::All;           // which of its parts change
    HAS_FIELDS;
};
// Every <quad class="…"> in texts.
struct HyperQuadStyle {
    std::string className, sprite;
    std::string linkClassName;   // of one that is itself a link, which is called as its class
    std::string size;            // none: that of the letters around it
    Color color;
    bool respectColorization = false;   // takes the letters' colour instead
    float verticalOffset = 0;
    HAS_FIELDS;
};

// The looks that hypertexts share, from a JSON file. A value that isn't set leaves each text its own.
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

    static const HyperLinkStyle& BuiltInLink();   // where there is no sheet
    const HyperLinkStyle& Link(std::string_view className) const;
    const HyperQuadStyle* Quad(std::string_view className) const;
    const HyperTextStyle* Text(std::string_view tag) const;

    // Read once for all. None: there is no such file.
    static std::shared_ptr<const HyperTextStyles> Find(const std::string& path);
};
}   // namespace GameUI
