#pragma once
#include "core/ui/text/hyper_text_processor.h"
#include "core/ui/text/ui_text.h"
#include "core/ui/touch/ui_hot_area.h"

namespace GameUI {
enum class LinkSelectionState : int { Normal, Highlighted, Pressed, Disabled };

struct LinkInfo {
    int Index = 0;   // index among the links of the text
    std::string Name, ClassName;
    bool operator==(const LinkInfo&) const = default;
};

// A text that can contain pictures, named styles and links: notices, chat, names with a badge.
// hyper_text_processor.h explains the markup; the styles are in a sheet, assets/ui/hypertext.json.
//
//     UIHyperText NoticeText text="Come <a name=\"shop\">to the shop</a> <quad class=\"vip1\">"
//
//     noticeText->ClickedLink.Add(bind<&NoticePanel::OnLink>(this));
//     void NoticePanel::OnLink(UIHyperText&, const LinkInfo& link) { … link.Name … }
class UIHyperText : public UIText,
                    public IUIClickEvent,
                    public IUITouchDownEvent,
                    public IUITouchUpEvent,
                    public IUICustomRaycast {
public:
    HAS_FIELDS;
    using HyperlinkEvent = Multicast<UIHyperText&, const LinkInfo&>;
    HyperlinkEvent ClickedLink, EnteredLink, ExitedLink, PressedLink, ReleasedLink;

    bool Interactable() const { return interactable_; }   // links react to touches
    void SetInteractable(bool interactable);
    // Also considers the groups that it is in, which may forbid it.
    bool IsInteractable() const;
    // Whether a click opens links whose names look like web addresses.
    bool OpenURLPatterns() const { return openURLPatterns_; }

    const std::vector<KeywordCollection>& GetLinkKeywordCollections() const {
        return processor_.linkKeywords;
    }

    void SetLinkKeywordCollections(std::vector<KeywordCollection> keywords) {
        SetKeywords(processor_.linkKeywords, std::move(keywords));
    }

    const std::vector<KeywordCollection>& GetQuadKeywordCollections() const {
        return processor_.quadKeywords;
    }

    void SetQuadKeywordCollections(std::vector<KeywordCollection> keywords) {
        SetKeywords(processor_.quadKeywords, std::move(keywords));
    }

    const std::vector<KeywordCollection>& GetTagKeywordCollections() const { return processor_.tagKeywords; }

    void SetTagKeywordCollections(std::vector<KeywordCollection> keywords) {
        SetKeywords(processor_.tagKeywords, std::move(keywords));
    }

    const HyperTextStyles* Styles() const { return styles_.get(); }
    // Whether the text's own values take precedence over those of the sheet.
    bool ShouldOverrideStylesFontSize() const { return overrideFontSize_; }
    bool ShouldOverrideStylesFontColor() const { return overrideFontColor_; }
    bool ShouldOverrideStylesFontStyle() const { return overrideFontStyle_; }
    bool ShouldOverrideStylesLineSpacing() const { return overrideLineSpacing_; }
    bool ShouldOverrideLinkHitboxPadding() const { return overrideLinkHitboxPadding_; }
    const Vector4& LinkHitboxPadding() const { return linkHitboxPadding_; }   // left, bottom, right, top
    Ref<Material> QuadMaterial() const { return quadMaterial_; }   // for the pictures; null: the default one

    Ref<Font> FontToUse() const override;
    int FontSizeToUse() const override;
    TextSettings GetGenerationSettings(const Vector2& extents) const override;
    const std::string& UploadedText() { return GeneratorInput(); }

    // For the current text. Boxes are in the control's own space; a link has one for each line that it is on.
    std::vector<LinkInfo> GetLinks();
    std::vector<Rect> GetLinkHitboxes(int index);

    bool Raycast(const Vector2& screenPoint, const Camera* camera) override;
    bool OnUITouchDown(const Gesture& gesture) override;
    bool OnUITouchUp(const Gesture& gesture) override;
    bool OnUIClick(const Gesture& gesture) override;

    void OnUpdate(float elapse) override;
    void SetVerticesDirty() override;
    void Cull(const Rect& clipRect, bool validRect) override;
    void SetClipRect(const Rect& clipRect, bool validRect) override;

protected:
    void AddMissing() override;
    void OnInit() override;
    void OnHide() override;
    void OnDispose() override;
    void OnDeactivatedWhileHidden() override;
    const std::string& GeneratorInput() override;
    void UpdateGeometry() override;
    void UpdateMaterial() override;
    void OnPopulateMesh(VertexBuilder& toFill) override;
    void OnMeshBuilt(VertexBuilder& mesh) override;

private:
    struct Vertices {
        std::size_t first = 0, end = 0;   // the letters, without their shadows
    };

    struct Link {
        LinkInfo info;
        const HyperLinkStyle* style;
        Vertices vertices;
        std::vector<Rect> hitboxes;
        Color tint, from, to;   // current tint; start and end of a change
        float passed = 0;
        bool changing = false;
    };

    // Draws a picture of the text with a separate object, which is reused for the next text.
    struct QuadRenderer {
        Weak<CanvasRenderer> renderer;
        Ref<Mesh> mesh = make<Mesh>();
        Ref<Material> masked;   // used below a mask
    };

    void SetKeywords(std::vector<KeywordCollection>& to, std::vector<KeywordCollection> keywords);
    CanvasRenderer& RendererOf(std::size_t quad);
    void TakeQuads(VertexBuilder& mesh, std::size_t letters);
    void UpdateQuadMaterials();
    void ClearQuads();
    void MakeLinks(const VertexBuilder& mesh, std::size_t letters);
    void UpdateLinkHitboxRects(const std::vector<Vertex>& vertices);
    void Tint(std::vector<Vertex>& vertices) const;
    void EnsureGeometry();

    Link* At(int index) { return index >= 0 && index < int(links_.size()) ? &links_[index] : nullptr; }

    int LinkAt(const Vector2& screenPoint, const Camera* camera) const;
    void Raise(HyperlinkEvent& event, int link);
    void Enter(int link);
    void Exit(int link);
    void Press(int link);
    void Release(int link);
    static Color TintOf(const HyperLinkStyle& style, LinkSelectionState state);
    void DoLinkStateTransition(int link, LinkSelectionState state);
    void ShowInteractable();
    void OpenIfLinkIsUrl(const LinkInfo& link) const;

    std::string stylesPath_;
    std::shared_ptr<const HyperTextStyles> styles_;
    HyperTextProcessor processor_;
    Weak<UIHotArea> hotArea_;
    bool interactable_ = true, showsInteractable_ = true, openURLPatterns_ = false;
    bool overrideFontSize_ = false, overrideFontColor_ = false, overrideFontStyle_ = false,
         overrideLineSpacing_ = false, overrideLinkHitboxPadding_ = false;
    Vector4 linkHitboxPadding_;
    Ref<Material> quadMaterial_;

    bool verticesDirty_ = true;
    std::vector<Link> links_;
    std::vector<QuadRenderer> quads_;
    std::size_t quadCount_ = 0;               // number of quads_ that the current text uses
    const Ref<Mesh> glyphs_ = make<Mesh>();   // for texts with links: the letters before they are tinted
    int linkUnderCursor_ = -1, linkOnPointerDown_ = -1;
};
}   // namespace GameUI
