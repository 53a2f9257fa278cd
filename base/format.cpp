#include "base/format.h"
#include <charconv>

namespace {
// A number in the decimal digits that people see: 0.digits * 10^point.
struct Decimal {
    bool negative = false;
    int point = 0, count = 0;
    char digits[17];

    explicit Decimal(double value, int precision) : negative(value < 0) {
        char text[32];
        char* const end = std::to_chars(text, text + sizeof text, std::abs(value),
                                        std::chars_format::scientific, precision - 1)
                              .ptr;
        const char* const e = std::find(text, end, 'e');
        std::from_chars(e + (e[1] == '+' ? 2 : 1), end, point);
        ++point;
        for (const char* at = text; at < e; ++at)
            if (*at != '.') digits[count++] = *at;
        Trim();
    }

    // Rounds halves away from zero, as people do.
    void Round(int decimals) {
        const int keptDigits = point + decimals;
        if (keptDigits >= count) return;
        const bool up = keptDigits >= 0 && digits[keptDigits] >= '5';
        count = std::max(keptDigits, 0);
        if (up) {
            while (count > 0 && digits[count - 1] == '9') --count;
            if (count > 0) {
                ++digits[count - 1];
            } else {
                digits[count++] = '1';
                ++point;
            }
        }
        Trim();
    }

    char At(int place) const { return place >= 0 && place < count ? digits[place] : '0'; }

private:
    void Trim() {
        while (count > 0 && digits[count - 1] == '0') --count;
        if (count == 0) {
            point = 0;
            negative = false;
        }
    }
};

struct Number {
    double value;
    int precision;   // significant digits
};

Number Real(double value) { return {value, 15}; }
Number Real(float value) { return {value, std::abs(value) < 1e7f ? 7 : 15}; }

bool Special(std::string& out, double value) {
    if (std::isfinite(value)) return false;
    out += value != value ? "NaN" : value < 0 ? "-Infinity" : "Infinity";
    return true;
}

void AppendDecimal(std::string& out, const Decimal& number, int decimals) {
    if (number.negative) out += '-';
    if (number.point <= 0) out += '0';
    for (int i = 0; i < number.point; ++i) out += number.At(i);
    if (decimals > 0) out += '.';
    for (int i = 0; i < decimals; ++i) out += number.At(number.point + i);
}

void AppendFixed(std::string& out, Number number, int decimals) {
    if (Special(out, number.value)) return;
    Decimal decimal(number.value, number.precision);
    decimal.Round(decimals);
    AppendDecimal(out, decimal, decimals);
}

void AppendPlain(std::string& out, Number number) {
    if (Special(out, number.value)) return;
    const Decimal decimal(number.value, number.precision);
    if (decimal.point > -4 && decimal.point <= 15)
        return AppendDecimal(out, decimal, std::max(decimal.count - decimal.point, 0));
    Decimal mantissa = decimal;
    mantissa.point = 1;
    AppendDecimal(out, mantissa, decimal.count - 1);
    const int exponent = decimal.point - 1;
    out += exponent < 0 ? "E-" : "E+";
    if (std::abs(exponent) < 10) out += '0';
    out += std::to_string(std::abs(exponent));
}

void AppendInteger(std::string& out, std::uint64_t value, int base, int width) {
    char text[20];
    char* const end = std::to_chars(text, text + sizeof text, value, base).ptr;
    out.append(std::max<std::ptrdiff_t>(width - (end - text), 0), '0');
    out.append(text, end);
}

// A pattern of digits such as 0.00, #,##0 or 00.#
void AppendByPattern(std::string& out, Number number, std::string_view pattern) {
    if (Special(out, number.value)) return;
    const auto point = std::min(pattern.find('.'), pattern.size());
    const std::string_view integerPart = pattern.substr(0, point);
    const std::string_view fraction = pattern.substr(std::min(point + 1, pattern.size()));
    Decimal decimal(number.value, number.precision);
    decimal.Round(int(fraction.size()));
    if (decimal.negative) out += '-';
    const int minDigits = int(std::count(integerPart.begin(), integerPart.end(), '0'));
    const bool groups = integerPart.find(',') != integerPart.npos;
    for (int left = std::max(decimal.point, minDigits); left > 0; --left) {
        out += decimal.At(decimal.point - left);
        if (groups && left % 3 == 1 && left > 1) out += ',';
    }
    const int decimals = std::max(int(fraction.rfind('0') + 1), decimal.count - decimal.point);
    if (decimals > 0) out += '.';
    for (int i = 0; i < decimals; ++i) out += decimal.At(decimal.point + i);
}

void AppendNumber(std::string& out, auto value, std::string_view spec) {
    constexpr bool isInteger = std::is_integral_v<decltype(value)>;
    const Number number = [&] {
        if constexpr (isInteger)
            return Real(double(value));
        else
            return Real(value);
    }();
    int width = -1;
    const char* const end = spec.data() + spec.size();
    const bool standard = std::isalpha(static_cast<unsigned char>(spec[0])) &&
                          (spec.size() == 1 || std::from_chars(spec.data() + 1, end, width).ptr == end);
    if (!standard) return AppendByPattern(out, number, spec);
    if (width > 99) throw FormatError("Format specifier was invalid.");
    switch (spec[0]) {
    case 'D':
    case 'd':
        if constexpr (isInteger) {
            if (value < decltype(value)(0)) out += '-';
            return AppendInteger(out, value < decltype(value)(0) ? 0 - std::uint64_t(value) : value, 10,
                                 width);
        }
        break;
    case 'X':
    case 'x':
        if constexpr (isInteger) {
            // A small negative number came from a 32-bit type.
            const bool is32Bit = value < decltype(value)(0) && std::int64_t(value) >= INT32_MIN;
            const std::size_t start = out.size();
            AppendInteger(out, is32Bit ? std::uint32_t(value) : std::uint64_t(value), 16, width);
            if (spec[0] == 'X')
                for (std::size_t i = start; i < out.size(); ++i) out[i] = char(std::toupper(out[i]));
            return;
        }
        break;
    case 'F':
    case 'f': return AppendFixed(out, number, width < 0 ? 2 : width);
    case 'P':
    case 'p':
        AppendFixed(out, {number.value * 100, number.precision}, width < 0 ? 2 : width);
        out += " %";
        return;
    default: break;
    }
    throw FormatError("Format specifier was invalid.");
}

void Append(std::string& out, const FormatValue& value, std::string_view spec) {
    std::visit(
        [&]<class T>(T v) {
            if constexpr (std::is_same_v<T, std::string_view>) {
                out += v;
            } else if constexpr (std::is_same_v<T, bool>) {
                out += v ? "True" : "False";
            } else if constexpr (std::is_arithmetic_v<T>) {
                if (!spec.empty()) return AppendNumber(out, v, spec);
                if constexpr (std::is_integral_v<T>) {
                    char text[20];
                    out.append(text, std::to_chars(text, text + sizeof text, v).ptr);
                } else {
                    AppendPlain(out, Real(v));
                }
            }
        },
        value);
}

struct Placeholder {
    std::size_t index = 0;
    int width = 0;
    std::string_view spec;
};

Placeholder Parse(std::string_view inside) {
    Placeholder placeholder;
    if (const auto colon = inside.find(':'); colon != inside.npos) {
        placeholder.spec = inside.substr(colon + 1);
        inside = inside.substr(0, colon);
    }
    const char* const end = inside.data() + inside.size();
    const auto skipBlanks = [&](const char* at) {
        return std::find_if(at, end, [](char c) { return c != ' '; });
    };
    auto [at, error] = std::from_chars(inside.data(), end, placeholder.index);
    at = skipBlanks(at);
    if (error == std::errc() && at != end && *at == ',') {
        const auto width = std::from_chars(skipBlanks(at + 1), end, placeholder.width);
        at = skipBlanks(width.ptr);
        error = width.ec;
    }
    if (error != std::errc() || at != end || std::abs(placeholder.width) > 1000000)
        throw FormatError("Input string was not in a correct format.");
    return placeholder;
}
}   // namespace

void AppendFormat(std::string& out, std::string_view pattern, std::initializer_list<FormatArg> args) {
    while (true) {
        const auto brace = pattern.find_first_of("{}");
        out.append(pattern.substr(0, brace));
        if (brace == pattern.npos) return;
        const char c = pattern[brace];
        pattern.remove_prefix(brace + 1);
        if (!pattern.empty() && pattern[0] == c) {
            out += c;
            pattern.remove_prefix(1);
            continue;
        }
        const auto close = pattern.find('}');
        if (c == '}' || close == pattern.npos) throw FormatError("Input string was not in a correct format.");
        const Placeholder placeholder = Parse(pattern.substr(0, close));
        pattern.remove_prefix(close + 1);
        if (placeholder.index >= args.size())
            throw FormatError(
                "Index (zero based) must be greater than or equal to zero and less than the size of "
                "the argument list.");
        const std::size_t start = out.size();
        Append(out, args.begin()[placeholder.index].value, placeholder.spec);
        if (placeholder.width == 0) continue;
        const std::size_t length = Utf16Length(std::string_view(out).substr(start));
        const std::size_t width = std::abs(placeholder.width);
        if (length < width) out.insert(placeholder.width > 0 ? start : out.size(), width - length, ' ');
    }
}
