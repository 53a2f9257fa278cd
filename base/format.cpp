#include "base/format.h"
#include <charconv>
#include <fmt/format.h>

namespace {
template <class... Ts> struct Overloaded : Ts... { using Ts::operator()...; };
template <class... Ts> Overloaded(Ts...) -> Overloaded<Ts...>;

double Number(const FormatValue& value) {
    return std::visit(
        [](auto v) -> double {
            if constexpr (std::is_arithmetic_v<decltype(v)>) return double(v);
            return 0;
        },
        value);
}
bool IsNumber(const FormatValue& value) { return value.index() >= 2 && value.index() <= 5; }
bool IsInteger(const FormatValue& value) { return value.index() == 2 || value.index() == 3; }

// Halves go away from zero, as people count.
std::string Fixed(double value, int decimals) {
    std::string text = fmt::format("{:.{}f}", value, decimals);
    if (decimals < 15) {   // the shortest decimal form decides a half, not the binary one
        const std::string exact = fmt::format("{}", value);
        const auto point = exact.find('.');
        if (exact.find('e') == std::string::npos && point != std::string::npos &&
            exact.size() == point + 2 + std::size_t(decimals) && exact.back() == '5')
            text =
                fmt::format("{:.{}f}", value + (value < 0 ? -1 : 1) * std::pow(10, -decimals - 3), decimals);
    }
    if (text[0] == '-' && text.find_first_not_of("-0.") == std::string::npos) text.erase(0, 1);
    return text;
}

// A pattern of digits such as 0.00, #,##0 or 00.#
std::string Digits(double value, std::string_view pattern) {
    const auto point = pattern.find('.');
    const std::string_view whole = pattern.substr(0, point);
    const std::string_view part = point == std::string_view::npos ? "" : pattern.substr(point + 1);
    std::string text = Fixed(std::abs(value), int(part.size()));
    const auto dot = std::min(text.find('.'), text.size());
    std::string left = text.substr(0, dot), right = dot < text.size() ? text.substr(dot + 1) : "";
    const auto least = std::size_t(std::count(whole.begin(), whole.end(), '0'));
    if (left == "0") left.clear();
    if (left.size() < least) left.insert(0, least - left.size(), '0');
    if (whole.find(',') != std::string_view::npos)
        for (int i = int(left.size()) - 3; i > 0; i -= 3) left.insert(std::size_t(i), 1, ',');
    const std::size_t kept = part.rfind('0') == std::string_view::npos ? 0 : part.rfind('0') + 1;
    while (right.size() > kept && right.back() == '0') right.pop_back();
    const bool zero = (left + right).find_first_not_of("0,") == std::string::npos;
    return (value < 0 && !zero ? "-" : "") + left + (right.empty() ? "" : "." + right);
}

std::string Plain(const FormatValue& value) {
    return std::visit(Overloaded{[](std::monostate) { return std::string(); },
                                 [](bool v) { return std::string(v ? "True" : "False"); },
                                 [](std::string_view v) { return std::string(v); },
                                 [](auto v) { return fmt::format("{}", v); }},
                      value);
}

std::string Shown(const FormatValue& value, std::string_view spec) {
    if (spec.empty() || !IsNumber(value)) return Plain(value);
    int width = -1;
    const char* end = spec.data() + spec.size();
    const bool standard = std::isalpha(static_cast<unsigned char>(spec[0])) &&
                          (spec.size() == 1 || std::from_chars(spec.data() + 1, end, width).ptr == end);
    if (!standard) return Digits(Number(value), spec);
    switch (spec[0]) {
    case 'D':
    case 'd':
        if (!IsInteger(value)) break;
        return std::visit(
            [&](auto v) -> std::string {
                if constexpr (std::is_integral_v<decltype(v)>)
                    return fmt::format("{:0{}}", v, std::max(width, 1) + (v < decltype(v)(0)));
                return {};
            },
            value);
    case 'X':
    case 'x':
        if (!IsInteger(value)) break;
        return std::visit(
            [&](auto v) -> std::string {
                if constexpr (std::is_integral_v<decltype(v)>)
                    return fmt::format(fmt::runtime(spec[0] == 'X' ? "{:0{}X}" : "{:0{}x}"),
                                       v < decltype(v)(0) && v >= decltype(v)(INT32_MIN)
                                           ? std::uint64_t(std::uint32_t(v))
                                           : std::uint64_t(v),
                                       std::max(width, 1));
                return {};
            },
            value);
    case 'F':
    case 'f': return Fixed(Number(value), width < 0 ? 2 : width);
    default: break;
    }
    throw FormatError("Format specifier was invalid.");
}
}   // namespace

void AppendFormat(std::string& out, std::string_view pattern, std::initializer_list<FormatArg> args) {
    const auto wrong = [] { return FormatError("Input string was not in a correct format."); };
    while (!pattern.empty()) {
        const char c = pattern[0];
        if (c != '{' && c != '}') {
            const auto next = std::min(pattern.find_first_of("{}"), pattern.size());
            out.append(pattern.substr(0, next));
            pattern.remove_prefix(next);
            continue;
        }
        if (pattern.size() > 1 && pattern[1] == c) {
            out += c;
            pattern.remove_prefix(2);
            continue;
        }
        const auto close = pattern.find('}');
        if (c == '}' || close == std::string_view::npos) throw wrong();
        std::string_view inside = pattern.substr(1, close - 1), spec;
        if (const auto colon = inside.find(':'); colon != std::string_view::npos) {
            spec = inside.substr(colon + 1);
            inside = inside.substr(0, colon);
        }
        std::size_t index = 0;
        int width = 0;
        const char* end = inside.data() + inside.size();
        auto [at, error] = std::from_chars(inside.data(), end, index);
        if (error != std::errc()) throw wrong();
        while (at != end && *at == ' ') ++at;
        if (at != end) {
            if (*at++ != ',') throw wrong();
            while (at != end && *at == ' ') ++at;
            const auto parsed = std::from_chars(at, end, width);
            if (parsed.ec != std::errc() || parsed.ptr != end || std::abs(width) > 1000000) throw wrong();
        }
        if (index >= args.size())
            throw FormatError(
                "Index (zero based) must be greater than or equal to zero and less than the size of "
                "the argument list.");
        const std::string text = Shown(args.begin()[index].value, spec);
        const std::size_t length = Utf16Length(text), wanted = std::size_t(std::abs(width));
        const std::string space(wanted > length ? wanted - length : 0, ' ');
        out += width > 0 ? space + text : text + space;
        pattern.remove_prefix(close + 1);
    }
}
