#pragma once
#include "engine/ui/Look.h"
#include <deque>
#include <string_view>
#include <unordered_map>
#include <vector>

namespace Engine {

// The one style sheet, a line each:
//
//     accent = #2BB685                                   a name for a colour or a number
//     button strong h=76 fill=raised edge=ivory/9        a look: built on others and their forms, then its
//     own button:down fill=deep                              its form while it is pressed
//
// "ivory/9" is ivory at 9 percent; -- begins a comment. Knows nothing of drawing.
class StyleSheet {
public:
    StyleSheet() = default;
    StyleSheet(const StyleSheet &) = delete; // looks are known by their addresses
    void Read(const std::string &text, const std::string &file, std::vector<std::string> &errors);

    const LookForms *Find(std::string_view name) const; // none: nullptr
    Color TintOf(std::string_view look) const; // for what draws in several colours. Transparent: none
    const std::deque<LookForms> &Looks() const { return mLooks; }
    std::optional<double> Number(const std::string &value) const; // "12" or a name
    std::optional<Color> FindColor(const std::string &value) const;

private:
    void ReadLook(const std::string &name, const std::vector<std::string> &words, const std::string &where,
                  std::vector<std::string> &errors);
    std::deque<LookForms> mLooks;
    std::unordered_map<std::string_view, LookForms *> mByName;
    std::unordered_map<std::string, Color> mColors;
    std::unordered_map<std::string, double> mNumbers;
};

} // namespace Engine
