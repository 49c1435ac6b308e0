#pragma once
#include <concepts>
#include <initializer_list>
#include <string>
#include <string_view>

namespace Ordova {

// A value that a text can hold.
struct TextValue {
    TextValue(std::string_view text) : Text(text) {}
    TextValue(const std::string &text) : Text(text) {}
    TextValue(const char *text) : Text(text) {}
    TextValue(std::integral auto number) : Number(double(number)), IsNumber(true) {}
    TextValue(std::floating_point auto number) : Number(number), IsNumber(true) {}

    std::string_view Text;
    double Number = 0;
    bool IsNumber = false;
};

// Puts values into the places {0}, {1}... of a translated text. {0:00} pads with zeros, {0:n0} groups the
// thousands as the current language does, {0:n2} also gives two decimals. A place without a value, or one
// that makes no sense, stays as it stands.
std::string FormatText(std::string_view pattern, std::initializer_list<TextValue> values);
template <class... V>
std::string FormatText(std::string_view pattern, const V &...values) {
    return FormatText(pattern, {TextValue(values)...});
}

} // namespace Ordova
