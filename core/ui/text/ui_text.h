#pragma once
#include "core/ui/graphics/ui_maskable_graphic.h"
#include "core/ui/layout_element.h"
#include "engine/text/text_generator.h"

namespace GameUI {
// A text on the screen, used for every caption, number, name and message.
class UIText : public UIMaskableGraphic, public ILayoutElement {
public:
    HAS_FIELDS;
    static Ref<UIText> Create();   // creates it from its template

    const std::string& text();
    void SetText(std::string_view text);
    // The key of the text in the player's language. It is looked up once, when the control is initialized.
    const std::string& Key() const { return key_; }
    void SetKey(std::string key) { key_ = std::move(key); }

    const Ref<Font>& font() const { return fontData_.font; }
    virtual Ref<Font> FontToUse() const { return font(); }
    void SetFont(const Ref<Font>& font);
    int fontSize() const { return fontData_.fontSize; }
    virtual int FontSizeToUse() const { return fontSize(); }
    void SetFontSize(int size) { Change(fontData_.fontSize, size); }
    FontStyle fontStyle() const { return fontData_.fontStyle; }
    TextAnchor alignment() const { return fontData_.alignment; }
    void SetAlignment(TextAnchor alignment) { Change(fontData_.alignment, alignment); }
    bool alignByGeometry() const { return fontData_.alignByGeometry; }
    bool supportRichText() const { return fontData_.richText; }
    void SetSupportRichText(bool rich) { Change(fontData_.richText, rich); }
    // Best fit uses the largest size between these two with which the whole text fits.
    bool resizeTextForBestFit() const { return fontData_.bestFit; }
    int resizeTextMinSize() const { return fontData_.minSize; }
    int resizeTextMaxSize() const { return fontData_.maxSize; }
    void SetResizeTextMaxSize(int size) { Change(fontData_.maxSize, size); }
    HorizontalWrapMode horizontalOverflow() const { return fontData_.horizontalOverflow; }
    VerticalWrapMode verticalOverflow() const { return fontData_.verticalOverflow; }
    void SetVerticalOverflow(VerticalWrapMode mode) { Change(fontData_.verticalOverflow, mode); }
    float lineSpacing() const { return fontData_.lineSpacing; }

    float preferredWidth() override;    // on one line
    float preferredHeight() override;   // at its current width
    float pixelsPerUnit() const;
    virtual TextSettings GetGenerationSettings(const Vector2& extents) const;
    // The anchor of texts with that alignment, as a fraction of the rectangle from its lower left corner.
    static Vector2 GetTextAnchorPivot(TextAnchor alignment);

    Ref<Texture> mainTexture() const override;
    void FontTextureChanged();   // its letters have moved in the font's texture
    void WhenDestroyed() override;

protected:
    void OnInit() override;
    void OnStart() override;
    void OnEnd() override;
    void UpdateGeometry() override;
    void OnPopulateMesh(VertexBuilder& toFill) override;
    virtual const std::string& GeneratorInput() { return text(); }   // the text to draw, with its markup
    const TextGenerator& Generator() const { return generator_; }

private:
    friend struct UIFontUpdateTracker;

    template <class T> void Change(T& field, const T& value) {
        if (value == field) return;
        field = value;
        SetVerticesDirty();
        SetLayoutDirty();
    }

    void InitTextLanguage();

    TextSettings fontData_;
    std::string key_, text_;
    TextGenerator generator_;
    bool populating_ = false;       // ignores changes of the font that this text has caused itself
    bool languageInited_ = false;   // whether the key was looked up
    int trackerIndex_ = -1;
};

// Notifies the texts on the screen when their letters have moved in the font's texture.
struct UIFontUpdateTracker {
    static void TrackText(UIText& text);
    static void UntrackText(UIText& text);
    static void RebuildForFont(Font& font);
    static void RebuildAll();   // called when the scale of the screen has changed
};
}   // namespace GameUI
