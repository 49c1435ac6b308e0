#include "engine/ui/StyleSheet.h"
#include <algorithm>
#include <charconv>
#include <cmath>
#include <sstream>

namespace Engine {
namespace {
const std::unordered_map<std::string_view, std::optional<Color> Look::*> Colors{
    {"fill", &Look::Fill}, {"fill2", &Look::Fill2}, {"edge", &Look::Edge},
    {"ink", &Look::Ink},   {"tint", &Look::Tint},
};
const std::unordered_map<std::string_view, std::optional<float> Look::*> Numbers{
    {"edgew", &Look::EdgeWidth}, {"radius", &Look::Radius}, {"shadow", &Look::Shadow},
    {"padx", &Look::PadX},       {"pady", &Look::PadY},     {"gap", &Look::Gap},
    {"w", &Look::Width},         {"h", &Look::Height},      {"centre", &Look::Centre},
    {"solid", &Look::Solid},     {"size", &Look::Size},     {"weight", &Look::Weight},
    {"track", &Look::Track},     {"caps", &Look::Caps},     {"iconsize", &Look::IconSize},
};

template <class T>
std::optional<T> Parse(std::string_view text, int base = 10) {
    T value{};
    std::from_chars_result end;
    if constexpr (std::is_integral_v<T>)
        end = std::from_chars(text.data(), text.data() + text.size(), value, base);
    else
        end = std::from_chars(text.data(), text.data() + text.size(), value);
    if (text.empty() || end.ec != std::errc() || end.ptr != text.data() + text.size()) return {};
    if (std::is_floating_point_v<T> && !std::isfinite(double(value))) return {};
    return value;
}
} // namespace

std::optional<double> StyleSheet::Number(const std::string &value) const {
    auto named = mNumbers.find(value);
    return named == mNumbers.end() ? Parse<double>(value) : named->second;
}

std::optional<Color> StyleSheet::FindColor(const std::string &value) const {
    if (const size_t slash = value.find('/'); slash != value.npos) {
        const auto color = FindColor(value.substr(0, slash));
        const auto percent = Parse<double>(std::string_view(value).substr(slash + 1));
        if (!color || !percent) return {};
        return color->Faded(*percent / 100);
    }
    if (auto named = mColors.find(value); named != mColors.end()) return named->second;
    if ((value.size() != 7 && value.size() != 9) || value[0] != '#') return {};
    const auto hex = Parse<uint32_t>(std::string_view(value).substr(1), 16);
    if (!hex) return {};
    return value.size() == 7 ? Color::Rgb(*hex) : Color::Rgb(*hex >> 8).Faded((*hex & 255) / 255.);
}

const LookForms *StyleSheet::Find(std::string_view name) const {
    auto found = mByName.find(name);
    return found == mByName.end() ? nullptr : found->second;
}
Color StyleSheet::TintOf(std::string_view look) const {
    const LookForms *found = Find(look);
    return found ? found->Forms[LookForms::Normal].Tint.value_or(Transparent) : Transparent;
}

void StyleSheet::ReadLook(const std::string &name, const std::vector<std::string> &words,
                          const std::string &where, std::vector<std::string> &errors) {
    const size_t colon = name.find(':');
    const std::string base = name.substr(0, colon);
    int form = LookForms::Normal;
    if (colon != name.npos) {
        form = int(std::find(std::begin(LookForms::Names), std::end(LookForms::Names),
                             std::string_view(name).substr(colon + 1)) -
                   LookForms::Names);
        if (form == LookForms::Count) {
            errors.push_back(where + ": no form '" + name.substr(colon) + "'");
            return;
        }
    }
    LookForms *forms = const_cast<LookForms *>(Find(base));
    if (!forms) {
        forms = &mLooks.emplace_back();
        forms->Name = base;
        mByName[forms->Name] = forms;
    }
    if (forms->Said[form])
        errors.push_back(where + ": second look '" + name + "'");
    else if (forms != &mLooks.back()) // another one, most likely, with a name that was taken
        errors.push_back(where + ": '" + name + "' stands apart from the look '" + base + "'");
    forms->Said[form] = forms->Has[form] = true;
    Look look = forms->Forms[form]; // a form that it has from another one
    for (const std::string &word : words) {
        const size_t equals = word.find('=');
        if (equals == word.npos) {
            const LookForms *other = Find(word);
            if (other && form == LookForms::Normal)
                for (int i = LookForms::On; i < LookForms::Count; ++i) {
                    forms->Forms[i].Put(other->Forms[i]);
                    forms->Has[i] |= other->Has[i];
                }
            if (other)
                look.Put(other->Forms[LookForms::Normal]);
            else
                errors.push_back(where + ": no look '" + word + "'");
            continue;
        }
        const std::string key = word.substr(0, equals), value = word.substr(equals + 1);
        if (auto color = Colors.find(key); color != Colors.end()) {
            look.*color->second = FindColor(value);
            if (!(look.*color->second)) errors.push_back(where + ": no colour '" + value + "'");
        } else if (auto number = Numbers.find(key); number != Numbers.end()) {
            const auto read = Number(value);
            if (read)
                look.*number->second = float(*read);
            else
                errors.push_back(where + ": '" + value + "' is no number");
        } else
            errors.push_back(where + ": a look has no '" + key + "'");
    }
    forms->Forms[form] = look;
}

void StyleSheet::Read(const std::string &text, const std::string &file, std::vector<std::string> &errors) {
    std::istringstream lines(text);
    std::string line;
    for (int n = 1; std::getline(lines, line); ++n) {
        std::istringstream rest(line);
        std::vector<std::string> words;
        for (std::string word; rest >> word;) words.push_back(word);
        if (words.empty() || words[0].starts_with("--")) continue;
        const std::string where = file + ":" + std::to_string(n);
        if (words.size() == 3 && words[1] == "=") {
            if (const auto color = FindColor(words[2]))
                mColors[words[0]] = *color;
            else if (const auto number = Number(words[2]))
                mNumbers[words[0]] = *number;
            else
                errors.push_back(where + ": '" + words[2] + "' is neither a colour nor a number");
            continue;
        }
        const std::string name = words[0];
        words.erase(words.begin());
        ReadLook(name, words, where, errors);
    }
}

} // namespace Engine
