/*
 * Lays out a string with the text generator and copies the letters into the mesh as quads. Setters
 * only mark the text dirty, and OnPopulateMesh does the work later. Letters live in a texture
 * shared through the font, and when that is rebuilt their places in it change. Started texts are
 * therefore registered with UIFontUpdateTracker, which tells those using the font to drop their
 * cached layout and draw again.
 */
#include "core/ui/text/ui_text.h"
#include "base/game_logging.h"
#include "engine/text/localization.h"
#include "engine/text/rich_text.h"

namespace GameUI {
FIELDS_ON(UIText, UIMaskableGraphic, FIELD_AS("text", text_), FIELD_AS("key", key_),
          FIELD_AS("font", fontData_.font), FIELD_AS("fontSize", fontData_.fontSize),
          FIELD_AS("fontStyle", fontData_.fontStyle), FIELD_AS("alignment", fontData_.alignment),
          FIELD_AS("alignByGeometry", fontData_.alignByGeometry), FIELD_AS("richText", fontData_.richText),
          FIELD_AS("bestFit", fontData_.bestFit), FIELD_AS("minSize", fontData_.minSize),
          FIELD_AS("maxSize", fontData_.maxSize),
          FIELD_AS("horizontalOverflow", fontData_.horizontalOverflow),
          FIELD_AS("verticalOverflow", fontData_.verticalOverflow),
          FIELD_AS("lineSpacing", fontData_.lineSpacing))

Ref<UIText> UIText::Create() { return dynamic_cast<UIText*>(CreateUIComponent("UIText").get()); }

void UIText::InitTextLanguage() {
    // The flag is set even if there is no key, so a key given later has no effect. The key
    // Hello.Greeting is looked up as UI.Hello.Greeting, and if nothing is found the present text
    // stays.
    if (std::exchange(languageInited_, true) || key_.empty()) return;
    if (const std::string& text = LocalText("UI." + key_); !text.empty()) text_ = text;
}

const std::string& UIText::text() {
    InitTextLanguage();
    return text_;
}

void UIText::SetText(std::string_view text) {
    if (text == text_) return;
    text_ = text;
    SetVerticesDirty();
    SetLayoutDirty();
}

void UIText::SetFont(const Ref<Font>& font) {
    if (font == fontData_.font) return;
    fontData_.font = font;
    // The texture to draw with changes too, so marking vertices and layout is not enough here.
    SetAllDirty();
}

void UIText::OnInit() {
    UIMaskableGraphic::OnInit();
    TextSettings& f = fontData_;   // layout files may contain any value
    // The size comes first because it bounds the other two: 500 with limits 20 and 10 becomes 300
    // with limits 20 and 300. This also keeps each lower bound from exceeding the upper one, as
    // std::clamp requires.
    f.fontSize = std::clamp(f.fontSize, 0, 300);
    f.minSize = std::clamp(f.minSize, 0, f.fontSize);
    f.maxSize = std::clamp(f.maxSize, f.fontSize, 300);
    // Runs before the key is looked up, so it checks the text from the layout and not its
    // translation. A broken mark is only logged.
    if (const std::string broken = f.richText ? BrokenTextMark(text_) : ""; !broken.empty())
        GameLogging::Error("{0}: {1} has no matching tag or an invalid value", GetPath(Owner()), broken);
    InitTextLanguage();
}

void UIText::OnStart() {
    UIMaskableGraphic::OnStart();
    // Until it is tracked the text hears nothing of font changes, so an earlier layout may be
    // stale.
    generator_.Invalidate();
    UIFontUpdateTracker::TrackText(*this);
}

void UIText::OnEnd() {
    UIMaskableGraphic::OnEnd();
    UIFontUpdateTracker::UntrackText(*this);
}

void UIText::WhenDestroyed() {
    UIMaskableGraphic::WhenDestroyed();
    // Harmless after OnEnd, since a text that is no longer tracked is ignored.
    UIFontUpdateTracker::UntrackText(*this);
}

// Tells how many of the generator's pixels make one unit of the layout. A dynamic font is drawn at
// the canvas's scale. A font with a fixed size is stretched instead: size 32 shown at 20 gives
// 1.6.
float UIText::pixelsPerUnit() const {
    if (!canvas()) return 1;
    const Ref<Font> font = FontToUse();
    if (!font || font->Dynamic()) return canvas()->ScaleFactor();
    return FontSizeToUse() > 0 ? float(font->Size()) / float(FontSizeToUse()) : 1;
}

TextSettings UIText::GetGenerationSettings(const Vector2& extents) const {
    TextSettings settings = fontData_;
    settings.font = FontToUse();
    settings.fontSize = FontSizeToUse();
    settings.scaleFactor = pixelsPerUnit();
    settings.color = color();
    settings.extents = extents;
    settings.pivot = rectTransform().Pivot();
    return settings;
}

float UIText::preferredWidth() {
    // The generator measures in scaled pixels, so dividing gives the same width at any canvas
    // scale.
    return generator_.PreferredWidth(GeneratorInput(), GetGenerationSettings({})) / pixelsPerUnit();
}

float UIText::preferredHeight() {
    const Vector2 extents{rectTransform().Size().x, 0};
    return generator_.PreferredHeight(GeneratorInput(), GetGenerationSettings(extents)) / pixelsPerUnit();
}

Vector2 UIText::GetTextAnchorPivot(TextAnchor alignment) {
    // Values run row by row from the top, three to a row: 5 is column 2 of row 1 and gives 1, 0.5.
    // Anything outside 0 to 8 gets the default vector.
    const int i = int(alignment);
    return i < 0 || i > 8 ? Vector2() : Vector2(float(i % 3) / 2, float(2 - i / 3) / 2);
}

Ref<Texture> UIText::mainTexture() const {
    const Ref<Font> font = FontToUse();
    return font ? font->GlyphTexture() : materialTexture();
}

void UIText::UpdateGeometry() {
    if (FontToUse()) UIMaskableGraphic::UpdateGeometry();
}

void UIText::OnPopulateMesh(VertexBuilder& toFill) {
    toFill.Clear();
    if (!Visiable() || !FontToUse()) return;
    const TextSettings settings = GetGenerationSettings(rectTransform().Size());
    // Populate may rebuild the font's texture, which notifies this text as well. The flag makes
    // FontTextureChanged ignore that, as it would otherwise invalidate the generator in the middle
    // of its work.
    populating_ = true;
    generator_.Populate(GeneratorInput(), settings);
    populating_ = false;
    // New letters may have changed the font's texture, and so rebuilt other texts with this builder.
    toFill.Clear();

    const Rect area = rectTransform().Area();
    const Vector2 pivot = GetTextAnchorPivot(alignment());
    const Vector2 point{area.x + area.w * pivot.x, area.y + area.h * pivot.y};
    // Only the anchor point is rounded to a pixel, and all letters move by the same amount, so
    // their spacing is kept.
    const Vector2 rounding = PixelAdjustPoint(point) - point;
    const float unit = 1 / settings.scaleFactor;
    // One letter gives eight vertices, and the loop takes the first four. With four or fewer it
    // does not run.
    const auto& vertices = generator_.Vertices();
    // The last four vertices mark the end of the text.
    for (std::size_t i = 0; i + 4 < vertices.size(); i += 4) {
        Vertex quad[4];
        for (std::size_t j = 0; j < 4; ++j) {
            quad[j] = vertices[i + j];
            quad[j].position = quad[j].position * unit + rounding;
        }
        toFill.AddQuad(quad);
    }
}

void UIText::FontTextureChanged() {
    // During a rebuild the mesh is made at once; at other times marking the text dirty is enough.
    if (populating_) return;
    generator_.Invalidate();
    if (Visiable() &&
        (UICanvasUpdateRegistry::IsRebuildingGraphics() || UICanvasUpdateRegistry::IsRebuildingLayout()))
        UpdateGeometry();
    else
        SetAllDirty();
}

namespace {
// All texts that have been started, whatever their font.
std::vector<Ref<UIText>>& Tracked() {
    // The trackerIndex_ of a text is its place in this list, or -1 while it is not in it.
    static std::vector<Ref<UIText>> texts;
    return texts;
}

struct FontListener : Object {
    void OnRebuilt(Font& font) { UIFontUpdateTracker::RebuildForFont(font); }
};
}   // namespace

void UIFontUpdateTracker::TrackText(UIText& text) {
    // Created and subscribed when the first text is tracked, then kept for the rest of the
    // program.
    static const Ref<FontListener> listener = [] {
        auto l = make<FontListener>();
        Font::TextureRebuilt().Add(bind<&FontListener::OnRebuilt>(l.get()));
        return l;
    }();
    if (text.trackerIndex_ >= 0) return;
    text.trackerIndex_ = int(Tracked().size());
    Tracked().emplace_back(&text);
}

void UIFontUpdateTracker::UntrackText(UIText& text) {
    const int place = std::exchange(text.trackerIndex_, -1);
    if (place < 0) return;
    // The last text takes the free place, so nothing has to be searched or shifted: removing a
    // from a, b, c leaves c, b with c at index 0. The order is not kept.
    if (Tracked().back().get() != &text) {
        Tracked().back()->trackerIndex_ = place;
        std::swap(Tracked()[place], Tracked().back());
    }
    Tracked().pop_back();
}

void UIFontUpdateTracker::RebuildForFont(Font& font) {
    // Rebuilding a text may change the list, so the loop goes by index and reads the size anew,
    // and the reference keeps the text alive during the call.
    for (std::size_t i = 0; i < Tracked().size(); ++i)
        if (const Ref<UIText> text = Tracked()[i]; text->FontToUse().get() == &font)
            text->FontTextureChanged();
}

void UIFontUpdateTracker::RebuildAll() {
    for (std::size_t i = 0; i < Tracked().size(); ++i) Ref<UIText>(Tracked()[i])->FontTextureChanged();
}
}   // namespace GameUI
