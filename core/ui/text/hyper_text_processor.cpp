/*
 * Turns hypertext markup into the rich text that the text generator reads, and notes at which
 * units of that output the links, pictures and styled spans lie. Process starts it:
 * ReplaceKeywords wraps the keywords in markup, then Read copies plain text and hands each < to
 * ReadElement, which goes back to Read for the content of links and styled spans. Output is
 * written through Put, which keeps unitCount_ in step with output_. Spans are made from unitCount_
 * before and after their content, so text that is added to output_ in another way would shift the
 * spans after it.
 */
#include "core/ui/text/hyper_text_processor.h"
#include "base/format.h"
#include "base/regex.h"
#include "core/assets/resources_mgr.h"

namespace GameUI {
namespace {
// <name key="value" …>, </name>, or the generator's own <size=20>.
struct Element {
    std::string_view name, inside;   // without < and >
    bool isClosing = false;

    // Returns nullopt if the text, which begins with <, isn't an element.
    static std::optional<Element> At(std::string_view text) {
        const auto end = text.find_first_of("<>", 1);
        // A second < before any > makes the first one plain text: in "a < b <size=20>" only the
        // later one begins an element.
        if (end == text.npos || text[end] == '<') return std::nullopt;
        Element e;
        e.inside = text.substr(1, end - 1);
        e.isClosing = e.inside.starts_with('/');
        // isClosing also serves as the offset 0 or 1 that skips the slash. The name ends at a
        // space, = or /, so "size=20" gives "size" and "/a" gives "a".
        e.name = e.inside.substr(e.isClosing, e.inside.find_first_of(" =/", e.isClosing) - e.isClosing);
        return e.name.empty() ? std::nullopt : std::optional(e);
    }

    // The key has to stand at the start or after a space, and be followed by =. The start counts
    // because in "size=20" the element's name is itself the key. Returns an empty view if there is
    // no such key.
    std::string_view Value(std::string_view key) const {
        for (auto at = inside.find(key); at != inside.npos; at = inside.find(key, at + 1)) {
            if (at > 0 && inside[at - 1] != ' ') continue;
            std::string_view rest = inside.substr(at + key.size());
            rest.remove_prefix(std::min(rest.find_first_not_of(' '), rest.size()));
            if (!rest.starts_with('=')) continue;
            rest.remove_prefix(std::min(rest.find_first_not_of(' ', 1), rest.size()));
            // If the closing quote is missing, the value runs to the end of the element.
            if (rest.starts_with('"')) return rest.substr(1, std::min(rest.find('"', 1), rest.size()) - 1);
            return rest.substr(0, rest.find_first_of(" /"));
        }
        return {};
    }
};
}   // namespace

void HyperTextProcessor::Process(std::string_view text, const std::shared_ptr<const HyperTextStyles>& styles,
                                 int fontSize, bool richText) {
    // The sheet is compared by pointer, and the keyword lists aren't compared at all. Whoever
    // changes those has to call SetDirty, or the old output stays.
    if (valid_ && text == text_ && styles == styles_ && fontSize == fontSize_ && richText == richText_)
        return;
    valid_ = true;
    text_ = text;
    // Sharing the sheet keeps it alive for the style pointers in links_, quads_ and tags_.
    styles_ = styles;
    fontSize_ = fontSize;
    richText_ = richText;
    output_.clear();
    unitCount_ = 0;
    links_.clear();
    quads_.clear();
    tags_.clear();
    if (richText)
        Read(ReplaceKeywords(text_));
    else
        Put(text_);
}

void HyperTextProcessor::Put(std::string_view text) {
    output_ += text;
    unitCount_ += int(Utf16Length(text));
}

void HyperTextProcessor::Read(std::string_view text) {
    while (!text.empty()) {
        const auto next = std::min(text.find('<'), text.size());
        Put(text.substr(0, next));
        text.remove_prefix(next);
        if (text.empty()) return;
        std::size_t read = ReadElement(text);
        // If nothing was read, only the < is copied and reading goes on right after it. The loop
        // thus always advances, and elements inside an unknown one are still found.
        if (!read) Put(text.substr(0, read = 1));
        text.remove_prefix(read);
    }
}

// Writes nothing before returning 0, so that Read can copy the text unchanged. End tags return 0
// too, which is how the </size> of a converted <size=…> reaches the output.
std::size_t HyperTextProcessor::ReadElement(std::string_view rest) {
    const std::optional<Element> element = Element::At(rest);
    if (!element || element->isClosing) return 0;
    const std::string_view after = rest.substr(element->inside.size() + 2);
    // `length` is that of the content; `elementLength` includes both tags, or is 0 if the end tag is missing.
    const std::string end = "</" + std::string(element->name) + ">";
    // In "<vip3>abc</vip3>!", rest has 17 characters and after has 11, the length is 3 and the end
    // tag has 7, so elementLength is 17 - 11 + 3 + 7 = 16 and only the "!" is left.
    const auto length = after.find(end);
    const std::size_t elementLength =
        length == after.npos ? 0 : rest.size() - after.size() + length + end.size();

    if (element->name == "size") {
        const std::string size = SizeOf(element->Value("size"));
        if (size.empty()) return 0;
        Put("<size=" + size + ">");
        // Only the start tag is consumed. Read continues with the content, so an end tag isn't
        // required here.
        return rest.size() - after.size();
    }
    if (element->name == "quad") {
        const HyperQuadStyle* const style = styles_ ? styles_->Quad(element->Value("class")) : nullptr;
        if (!style) return 0;
        AddQuad(*style, element->Value("size"));
        return rest.size() - after.size();
    }
    if (!elementLength) return 0;
    if (element->name == "a" && !inLink_) {
        AddLink(element->Value("name"), element->Value("class"), after.substr(0, length));
        return elementLength;
    }
    const HyperTextStyle* const style = styles_ ? styles_->Text(element->name) : nullptr;
    if (!style) return 0;
    AddStyled(style->look, [&] {
        // Taken inside the callback, when AddStyled has already written its start tags, so the
        // span covers the content and not the tags around it.
        const int first = unitCount_;
        Read(after.substr(0, length));
        // Empty content gets no span, as its last unit would come before its first.
        if (unitCount_ > first) tags_.push_back({{first, unitCount_ - 1}, style});
    });
    return elementLength;
}

void HyperTextProcessor::AddLink(std::string_view name, std::string_view className, std::string_view inner) {
    const HyperLinkStyle& style = styles_ ? styles_->Link(className) : HyperTextStyles::BuiltInLink();
    // While this is set, AddQuad doesn't turn pictures into links of their own, so a picture in a
    // link belongs to that link.
    inLink_ = true;
    AddStyled(style.look, [&] {
        const int first = unitCount_;
        const std::size_t linkIndex = links_.size();
        Read(inner);
        if (unitCount_ == first) return;
        // The name and class are copied because they are views into the text that Read goes
        // through, which is gone once Process returns.
        links_.insert(links_.begin() + std::ptrdiff_t(linkIndex),
                      {{first, unitCount_ - 1}, std::string(name), std::string(className), &style});
    });
    inLink_ = false;
}

void HyperTextProcessor::AddQuad(const HyperQuadStyle& style, std::string_view size) {
    const Ref<Sprite> sprite =
        style.sprite.empty() ? nullptr : ResourcesMgr::Instance().Share<Sprite>(style.sprite);
    const std::string height = SizeOf(size.empty() ? std::string_view(style.size) : size);
    // Relative to the height: a sprite area of 64 by 32 gives 2. Without a usable sprite the
    // picture is square.
    const float width = sprite && sprite->area.h > 0 ? sprite->area.w / sprite->area.h : 1;
    // The picture's span is the single unit at which its tag begins, although Put counts the whole
    // tag.
    const int index = unitCount_;
    Put("<quad" + (height.empty() ? "" : " size=" + height) + Format(" width={0:F3}>", width));
    quads_.push_back({{index, index}, &style, sprite});
    // styles_ can't be null here, since the style passed in was found in it.
    if (!style.linkClassName.empty() && !inLink_)
        links_.push_back(
            {{index, index}, style.className, style.linkClassName, &styles_->Link(style.linkClassName)});
}

// Writes tags only for what the look sets, and closes them in reverse order so that they nest
// properly. They go through Put because the generator's tags count as units too.
template <class Inner> void HyperTextProcessor::AddStyled(const HyperTextLook& look, const Inner& inner) {
    const std::string size = SizeOf(look.size);
    const bool bold = int(look.fontStyle) & int(FontStyle::Bold),
               italic = int(look.fontStyle) & int(FontStyle::Italic);
    if (!look.color.empty()) Put("<color=" + look.color + ">");
    if (!size.empty()) Put("<size=" + size + ">");
    if (bold) Put("<b>");
    if (italic) Put("<i>");
    inner();
    if (italic) Put("</i>");
    if (bold) Put("</b>");
    if (!size.empty()) Put("</size>");
    if (!look.color.empty()) Put("</color>");
}

// Returns whole units from 1 to 300, or an empty string if the text doesn't begin with a number
// above 0. With a font size of 20, "120%" gives 24, and "0.2" is raised to 1.
std::string HyperTextProcessor::SizeOf(std::string_view size) const {
    const float number = std::strtof(std::string(size).c_str(), nullptr);
    // Written as a negation so that NaN is refused as well.
    if (!(number > 0)) return {};
    const float units = size.ends_with('%') ? number / 100 * float(fontSize_) : number;
    return std::to_string(std::max(1L, std::lround(std::min(units, 300.f))));
}

std::string HyperTextProcessor::ReplaceKeywords(std::string text) const {
    const auto replace = [&](const std::vector<KeywordCollection>& collections, std::string_view pattern) {
        for (const KeywordCollection& collection : collections)
            for (const std::string& word : collection.keywords)
                if (text.find(word) != text.npos && !word.empty() && word.find("\\E") == word.npos)
                    text = Regex("(?<![\\p{L}\\p{N}])\\Q" + word + "\\E(?![\\p{L}\\p{N}])(?![^<>]*>)")
                               .Replace(text, Format(pattern, collection.className, word));
    };
    // Each pass works on the result of the one before. A word that has become a link can still be
    // replaced by a picture between the link's tags, while the copy in its name attribute stays.
    replace(linkKeywords, R"(<a name="{1}" class="{0}">{1}</a>)");
    replace(quadKeywords, R"(<quad class="{0}">)");
    replace(tagKeywords, "<{0}>{1}</{0}>");
    return text;
}
}   // namespace GameUI
