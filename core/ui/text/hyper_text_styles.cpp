/*
 * Describes the fields of the style sheets for reading, loads each sheet on first use and looks up
 * styles in it. Find hands out shared, constant sheets, so the references and pointers that the
 * lookups return last as long as the sheet is held. Link always yields a style, whereas Quad and
 * Text return null for unknown names, which makes the processor leave such elements as text.
 */
#include "core/ui/text/hyper_text_styles.h"
#include "core/assets/resources_mgr.h"

namespace GameUI {
// The numbers have to match the values of the enum, here 0 to 2 in order of declaration.
std::span<const EnumText> EnumTexts(LinkTintMode) {
    static constexpr EnumText texts[] = {{"Multiplicative", 0}, {"Constant", 1}, {"Additive", 2}};
    return texts;
}

std::span<const EnumText> EnumTexts(LinkTweenMode) {
    static constexpr EnumText texts[] = {{"All", 0}, {"RGB", 1}, {"Alpha", 2}};
    return texts;
}
// FIELD_AS gives a field another name than its member, as with "class", which is a keyword in C++.
FIELDS(HyperTextLook, FIELD(color), FIELD(size), FIELD(fontStyle))
FIELDS(HyperTextStyle, FIELD(tag), FIELD(look), FIELD(verticalOffset))
FIELDS(HyperLinkStyle, FIELD_AS("class", className), FIELD(look), FIELD(verticalOffset), FIELD(normal),
       FIELD(highlighted), FIELD(pressed), FIELD(disabled), FIELD(multiplier), FIELD(fadeDuration),
       FIELD(tintMode), FIELD(tweenMode))
FIELDS(HyperQuadStyle, FIELD_AS("class", className), FIELD(sprite), FIELD_AS("linkClass", linkClassName),
       FIELD(size), FIELD(color), FIELD(respectColorization), FIELD(verticalOffset))
FIELDS(HyperTextStyles, FIELD(font), FIELD(fontSize), FIELD(textColor), FIELD(fontStyle), FIELD(lineSpacing),
       FIELD(linkHitboxPadding), FIELD(links), FIELD(quads), FIELD(texts))

const HyperLinkStyle& HyperTextStyles::BuiltInLink() {
    // Static, because callers keep its address beyond the call.
    static const HyperLinkStyle style;
    return style;
}

const HyperLinkStyle& HyperTextStyles::Link(std::string_view className) const {
    const HyperLinkStyle* others = nullptr;
    for (const HyperLinkStyle& style : links) {
        if (style.className == className) return style;
        // Only remembered, as a style with the exact class may still follow and takes precedence
        // wherever it stands.
        if (style.className.empty() && !others) others = &style;
    }
    return others ? *others : BuiltInLink();
}

const HyperQuadStyle* HyperTextStyles::Quad(std::string_view className) const {
    const auto found = std::ranges::find(quads, className, &HyperQuadStyle::className);
    return found == quads.end() ? nullptr : &*found;
}

const HyperTextStyle* HyperTextStyles::Text(std::string_view tag) const {
    const auto found = std::ranges::find(texts, tag, &HyperTextStyle::tag);
    return found == texts.end() ? nullptr : &*found;
}

std::shared_ptr<const HyperTextStyles> HyperTextStyles::Find(const std::string& path) {
    static std::map<std::string, std::shared_ptr<const HyperTextStyles>> sheets;
    if (path.empty()) return nullptr;
    // The entry is made before reading, so a path that can't be read stays in the map as null and
    // isn't tried again.
    const auto [sheet, isNew] = sheets.try_emplace(path);
    if (isNew)
        if (auto read = ResourcesMgr::Instance().GetRes<HyperTextStyles>(path))
            sheet->second = std::make_shared<const HyperTextStyles>(std::move(*read));
    return sheet->second;
}
}   // namespace GameUI
