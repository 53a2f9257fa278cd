#pragma once
#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

// A text that may be missing, which differs from an empty one. Use it only where that matters, else
// std::string. Dereferencing a missing text gives an empty one.
class MaybeText {
public:
    MaybeText() = default;
    MaybeText(std::nullopt_t) {}
    MaybeText(std::optional<std::string> text) : text_(std::move(text)) {}
    MaybeText(std::string text) : text_(std::move(text)) {}
    MaybeText(std::string_view text) : text_(text) {}
    MaybeText(const char* text) : text_(text) {}

    bool has_value() const noexcept { return text_.has_value(); }
    explicit operator bool() const noexcept { return has_value(); }

    const std::string& operator*() const noexcept {
        static const std::string none;
        return text_ ? *text_ : none;
    }

    const std::string* operator->() const noexcept { return &**this; }
    std::string value_or(std::string_view other) const { return std::string(text_ ? *text_ : other); }

    std::string& emplace(std::string_view text = {}) {
        if (!text_) text_.emplace();
        return text_->assign(text);
    }

    void reset() noexcept { text_.reset(); }

    bool operator==(const MaybeText&) const = default;

    template <std::convertible_to<std::string_view> T> bool operator==(const T& text) const {
        return text_ && *text_ == std::string_view(text);
    }

private:
    std::optional<std::string> text_;
};

inline bool IsNullOrEmpty(const MaybeText& text) { return !text || text->empty(); }

// Texts are UTF-8. Code that counts, cuts or hashes characters does so in UTF-16 units, and converts with
// these functions. Ill-formed bytes are read as U+FFFD, and a lone surrogate is written as U+FFFD.
std::u16string ToUtf16(std::string_view text);
std::string ToUtf8(std::u16string_view units);
std::size_t Utf16Length(std::string_view text);
// Removes the first character of `text`, which must not be empty, and returns it.
char32_t TakeCharacter(std::string_view& text);

// A hash that is the same everywhere and never changes: h = 31 h + unit over the text's UTF-16 units. The
// package files identify a path by the variant that ignores the case of A to Z.
std::int32_t JavaHashCode(std::string_view text);
std::int32_t JavaHashCodeIgnoreCase(std::string_view text);

// Encodes a role id as the code that players give to others and to customer service.
std::string EncodingString(std::string_view content);

// `text` with every `from` replaced by `to`.
std::string Replaced(std::string_view text, std::string_view from, std::string_view to);
// Replaces all folder separators with slashes, or with backslashes.
std::string make_linux(std::string_view path);
std::string make_windows(std::string_view path);

// The pieces between the separators; each character of `separators` is one.
std::vector<std::string> Split(std::string_view text, std::string_view separators);
std::vector<std::string> SplitNonEmpty(std::string_view text, std::string_view separators);
// Removes the first line from `text`, and returns it without its line end.
std::string_view TakeLine(std::string_view& text);
