/*
 * Parses the notation for nested objects into a tree of NodeText and sets an object's fields from
 * a node. Reader holds one word of lookahead in word_: Next replaces it, and Node calls itself for
 * each part and leaves word_ on the word after the node. Errors are thrown as
 * std::invalid_argument with a line number.
 */
#include "base/node_text.h"
#include "base/format.h"
#include <stdexcept>

namespace {
class Reader {
public:
    explicit Reader(std::string_view text) : rest_(text) { Next(); }

    NodeText Read() {
        NodeText node = Node(0);
        if (!word_.empty()) Fail("unexpected '{0}' after the end", word_);
        return node;
    }

private:
    template <class... Args> [[noreturn]] void Fail(const char* what, const Args&... args) const {
        throw std::invalid_argument(Format("line {0}: ", line_) + Format(what, args...));
    }

    void Skip() {   // blanks and comments
        for (bool inComment = false; !rest_.empty(); rest_.remove_prefix(1)) {
            if (rest_[0] == '\n') ++line_;
            if (rest_[0] == '#') inComment = true;
            if (rest_[0] == '\n') inComment = false;
            if (!inComment && !std::isspace(static_cast<unsigned char>(rest_[0]))) return;
        }
    }

    // Reads a word, up to a blank that isn't in quotes; a brace is a word of its own.
    void Next() {
        Skip();
        word_.clear();
        for (bool inQuotes = false; !rest_.empty(); rest_.remove_prefix(1)) {
            const char c = rest_[0];
            const bool isBrace = !inQuotes && (c == '{' || c == '}');
            // Quotes are dropped and may start inside a word: easer="a b" becomes the word easer=a
            // b.
            if (c == '"')
                inQuotes = !inQuotes;
            else if ((!inQuotes && std::isspace(static_cast<unsigned char>(c))) ||
                     (isBrace && !word_.empty()))
                return;
            else
                word_ += c;
            if (isBrace) return rest_.remove_prefix(1);
        }
    }

    NodeText Node(int depth) {
        // Bounds the recursion, so that deep input ends in an error instead of using up the stack.
        if (depth > 50) Fail("nested too deeply");
        if (word_.empty()) Fail("a node is missing");
        NodeText node{.name = word_, .line = line_};
        for (Next(); word_.find('=') != word_.npos; Next()) {
            // Splits at the first equals sign: a=b=c sets a to b=c.
            const std::size_t end = word_.find('=');
            node.settings.emplace_back(word_.substr(0, end), word_.substr(end + 1));
        }
        if (word_ != "{") return node;
        // If the closing brace is missing, Node finds an empty word and throws, so the loop ends.
        for (Next(); word_ != "}";) node.parts.push_back(Node(depth + 1));
        Next();
        return node;
    }

    std::string_view rest_;
    std::string word_;
    int line_ = 1;
};
}   // namespace

NodeText NodeText::Parse(std::string_view text) { return Reader(text).Read(); }

void NodeText::Fill(const FieldTable& fields, void* object) const {
    // Settings before a failing one have already been written to the object when this throws.
    for (const auto& [key, value] : settings) {
        const Field* const field = fields.Find(key);
        if (!field || !ParseField(*field->shape, value, At(object, *field)))
            throw std::invalid_argument(Format("line {0}: {1} has no '{2}={3}'", line, name, key, value));
    }
}
