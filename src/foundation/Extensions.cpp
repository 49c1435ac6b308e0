#include "foundation/Extensions.h"
#include "engine/storage/Digest.h"
#include "engine/ui/Text.h"
#include <charconv>
#include <memory>
#include <unicode/brkiter.h>
#include <unicode/coll.h>

namespace Ordova {

// ---- TransformExtensions ----

static void SetAxis(Engine::Transform &transform, int axis, double value) {
    Engine::Vector3 position = transform.Position();
    position[axis] = value;
    transform.SetPosition(position);
}
void TransformExtensions::SetX(Engine::Transform &transform, double value) {
    SetAxis(transform, 0, value);
}
void TransformExtensions::SetY(Engine::Transform &transform, double value) {
    SetAxis(transform, 1, value);
}
void TransformExtensions::SetZ(Engine::Transform &transform, double value) {
    SetAxis(transform, 2, value);
}

static std::string Join(std::initializer_list<double> numbers) {
    std::string text;
    for (double number : numbers) {
        char digits[32];
        if (!text.empty()) text += ", ";
        text.append(digits, std::to_chars(digits, std::end(digits), number).ptr);
    }
    return text;
}
std::string TransformExtensions::ToLongString(Engine::Vector3 vector) {
    return Join({vector.x, vector.y, vector.z});
}
std::string TransformExtensions::ToLongString(Engine::Quaternion rotation) {
    return Join({rotation.x, rotation.y, rotation.z, rotation.w});
}

// ---- OtherExtensions ----

namespace OtherExtensions {

std::string_view Trim(std::string_view value) {
    constexpr const char *blanks = " \t\r\n\v\f";
    const auto first = value.find_first_not_of(blanks);
    return first == value.npos ? "" : value.substr(first, value.find_last_not_of(blanks) - first + 1);
}

std::string ToLower(std::string_view value) {
    std::string lower;
    icu::UnicodeString::fromUTF8(value).toLower(icu::Locale::getRoot()).toUTF8String(lower);
    return lower;
}

std::string SortKey(std::string_view value, const std::string &culture) {
    UErrorCode error = U_ZERO_ERROR;
    std::unique_ptr<icu::Collator> order(icu::Collator::createInstance(icu::Locale(culture.c_str()), error));
    if (U_FAILURE(error)) return std::string(value);
    const auto text = icu::UnicodeString::fromUTF8(value);
    std::string key(size_t(order->getSortKey(text, nullptr, 0)), '\0');
    order->getSortKey(text, reinterpret_cast<uint8_t *>(key.data()), int32_t(key.size()));
    return key;
}

std::string Truncate(std::string_view value, int maxLength, std::string_view ch) {
    if (int(value.size()) <= maxLength) return std::string(value);
    const auto text = icu::UnicodeString::fromUTF8(value);
    UErrorCode error = U_ZERO_ERROR;
    std::unique_ptr<icu::BreakIterator> characters(
        icu::BreakIterator::createCharacterInstance(icu::Locale::getRoot(), error));
    characters->setText(text);
    const int end = maxLength > 0 ? characters->next(maxLength) : 0;
    if (end == icu::BreakIterator::DONE || end == text.length()) return std::string(value);
    std::string result;
    text.tempSubString(0, end).toUTF8String(result);
    return result.append(ch);
}

std::string_view TrimEndNumber(std::string_view number, int decimals) {
    const auto point = number.find('.');
    if (point == number.npos || decimals < 0) return number;
    return number.substr(0, decimals ? point + 1 + decimals : point);
}

double GetTextWidth(const Engine::Text &label, const std::string &text) {
    return label.WidthOf(text);
}

std::string_view ToCountryCode(std::string_view language) {
    static const std::map<std::string_view, std::string_view> codes{
        {"Afrikaans", "ZA"},  {"Arabic", "SA"},     {"Basque", "US"},    {"Belarusian", "BY"},
        {"Bulgarian", "BG"},  {"Catalan", "ES"},    {"Chinese", "CN"},   {"Czech", "CZ"},
        {"Danish", "DK"},     {"Dutch", "BE"},      {"English", "US"},   {"Estonian", "EE"},
        {"Faroese", "FO"},    {"Finnish", "FI"},    {"French", "FR"},    {"German", "DE"},
        {"Greek", "GR"},      {"Hebrew", "IL"},     {"Hungarian", "HU"}, {"Icelandic", "IS"},
        {"Indonesian", "ID"}, {"Italian", "IT"},    {"Japanese", "JP"},  {"Korean", "KR"},
        {"Latvian", "LV"},    {"Lithuanian", "LT"}, {"Norwegian", "NO"}, {"Polish", "PL"},
        {"Portuguese", "PT"}, {"Romanian", "RO"},   {"Russian", "RU"},   {"Serbo-Croatian", "RS"},
        {"Slovak", "SK"},     {"Slovenian", "SI"},  {"Spanish", "ES"},   {"Swedish", "SE"},
        {"Thai", "TH"},       {"Turkish", "TR"},    {"Ukrainian", "UA"}, {"Vietnamese", "VN"}};
    const auto found = codes.find(language);
    return found == codes.end() ? "US" : found->second;
}

std::string CreateAuthorization(const std::string &userName, const std::string &password) {
    return "Basic " + Engine::ToBase64(userName + ":" + password);
}
void AddAuthorizationHeader(std::map<std::string, std::string> &headers, const std::string &userName,
                            const std::string &password) {
    headers["Authorization"] = CreateAuthorization(userName, password);
}

} // namespace OtherExtensions
} // namespace Ordova
