#pragma once
#include "core/ui/text/hyper_text_styles.h"

namespace GameUI {
// Words that become links, pictures or styled spans wherever they appear as whole words.
struct KeywordCollection {
    std::string className;   // class of the link or picture; for a span, its tag
    std::vector<std::string> keywords;
    bool operator==(const KeywordCollection&) const = default;
};

// Converts the markup of hypertexts to that of the text generator, and finds the positions of the links,
// pictures and styled spans in the result:
//
//     <a name="shop" class="button">to the shop</a>  <quad class="vip3">  <vip3>a name</vip3>  <size=120%>
//
// Unknown and unclosed elements stay as they are.
class HyperTextProcessor {
public:
    struct Span {
        int first = 0, last = 0;   // units of the output; both are included
    };

    struct Link : Span {
        std::string name, className;
        const HyperLinkStyle* style = nullptr;
    };

    struct Quad : Span {
        const HyperQuadStyle* style = nullptr;
        Ref<Sprite> sprite;
    };

    struct Tag : Span {
        const HyperTextStyle* style = nullptr;
    };

    std::vector<KeywordCollection> linkKeywords, quadKeywords, tagKeywords;

    // Does nothing if everything is the same as last time.
    void Process(std::string_view text, const std::shared_ptr<const HyperTextStyles>& styles, int fontSize,
                 bool richText);
    void SetDirty() { valid_ = false; }

    const std::string& OutputText() const { return output_; }
    const std::vector<Link>& Links() const { return links_; }
    const std::vector<Quad>& Quads() const { return quads_; }
    const std::vector<Tag>& Tags() const { return tags_; }

private:
    void Read(std::string_view text);
    std::size_t ReadElement(std::string_view rest);   // returns the length of the element; 0 if it isn't one
    void AddLink(std::string_view name, std::string_view className, std::string_view inner);
    void AddQuad(const HyperQuadStyle& style, std::string_view size);
    template <class Inner> void AddStyled(const HyperTextLook& look, const Inner& inner);
    void Put(std::string_view text);
    std::string SizeOf(std::string_view size) const;
    std::string ReplaceKeywords(std::string text) const;

    std::string text_, output_;
    std::shared_ptr<const HyperTextStyles> styles_;
    int fontSize_ = 0;
    bool richText_ = true, valid_ = false;
    int unitCount_ = 0;   // in the output so far
    bool inLink_ = false;
    std::vector<Link> links_;
    std::vector<Quad> quads_;
    std::vector<Tag> tags_;
};
}   // namespace GameUI
