/*
 * Copies values between two records by means of their field tables. CopyAlike compares each target
 * field with each source field, and Copy converts between their kinds, which are known only at run
 * time. If several source fields match, the last one wins.
 */
#include "protocol/copy_alike.h"
#include <algorithm>
#include <optional>

namespace {
char Lowercase(char c) { return c >= 'A' && c <= 'Z' ? char(c + 32) : c; }

bool EqualsIgnoringCase(std::string_view a, std::string_view b) {
    return std::ranges::equal(a, b, {}, Lowercase, Lowercase);
}

std::string_view WithoutPrefix(std::string_view name) {   // "KillNum" for "UsKillNum"
    // The prefix counts only before a capital letter, so "Unit" stays whole.
    for (const std::string_view kind : {"Uc", "Us", "Un", "Sz"})
        if (name.size() > 2 && name.starts_with(kind) && Lowercase(name[2]) != name[2]) return name.substr(2);
    return name;
}

std::optional<std::string> TextOf(Kind kind, const void* value) {
    if (kind == Kind::String) return *static_cast<const std::string*>(value);
    if (kind != Kind::MaybeText) return std::nullopt;
    const auto& text = *static_cast<const MaybeText*>(value);
    // A missing text is copied as an empty one.
    return text ? *text : std::string();
}

void Copy(Kind to, void* target, Kind from, const void* source) {
    if (const auto text = TextOf(from, source)) {
        // A text never becomes a number, nor a number a text; such pairs stay unchanged.
        if (to == Kind::String) *static_cast<std::string*>(target) = *text;
        if (to == Kind::MaybeText) *static_cast<MaybeText*>(target) = *text;
        return;
    }
    WithType(from, [&]<class From>(Type<From>) {
        WithType(to, [&]<class To>(Type<To>) {
            if constexpr (std::is_arithmetic_v<From> && std::is_arithmetic_v<To>)
                *static_cast<To*>(target) = To(*static_cast<const From*>(source));
        });
    });
}

// Relies on the order of Kind: numbers, flags and texts must stand before Enum.
bool IsPlain(Kind kind) { return kind < Kind::Enum; }
}   // namespace

void CopyAlike(const FieldTable& to, void* target, const FieldTable& from, const void* source) {
    for (const Field& field : to.fields)
        for (const Field& same : from.fields) {
            const std::string_view a = field.name, b = same.name;
            if (!IsPlain(field.shape->kind) || !IsPlain(same.shape->kind)) continue;
            // One prefix is removed at a time, so "UsKillNum" doesn't match "UnKillNum".
            if (EqualsIgnoringCase(a, b) || EqualsIgnoringCase(WithoutPrefix(a), b) ||
                EqualsIgnoringCase(a, WithoutPrefix(b)))
                Copy(field.shape->kind, At(target, field), same.shape->kind, At(source, same));
        }
}
