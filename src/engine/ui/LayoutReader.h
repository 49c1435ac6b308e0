#pragma once
#include "engine/ui/Placement.h"
#include "engine/ui/StyleSheet.h"
#include <map>
#include <set>

namespace Engine {

// What a layout file may build: which class stands behind a word such as "button".
struct LayoutKind {
    std::string Name, Class, Header;
    std::vector<std::string> Properties; // of its own; those of Placement and the like have all
    Engine::Flow Flow = Flow::Stack;
    bool Labelled = false; // its text and icon become children of their own
};

// One widget of a layout file, with all parts put in, checked.
struct LayoutElement {
    const LayoutKind *Kind = nullptr;
    std::string Id, Where; // "start.ui:12"
    std::vector<const LookForms *> Looks;
    Placement Place;
    bool On = false, Off = false;
    double Alpha = 1;
    std::vector<std::pair<std::string, std::string>> Own; // the kind's properties
    std::vector<LayoutElement> Children;

    const std::string *Find(std::string_view property) const;
};

// Reads content/layouts. One file a screen, indentation is nesting, a line is one widget:
//
//     screen.page
//       header ID_Settings
//       row grow gap=m align=stretch
//         scroll.panel grow
//           sliderrow#Music ID_MusicVolume icon=music-note value=0.7
//
// kind#Name.look.look, then a text key or "words", then properties; one without a value is a switch. Names
// become members of the view class that the build writes. `off` makes a widget that is not shown at first.
// `key=menu` lets a button of the pad press a control: see PadKey. `cols=3` is for a grid; a row with it
// breaks into lines of three where its room is high.
//
// Pieces that screens share stand in parts.ui: $words come from the line that uses the part (or from the
// part's first line), its children go to the line `slot`, and `if=word` drops a line where the word isn't
// given. kinds.ui names the game's own kinds of widgets, icons.ui the icons. Looks, parts and icons of a room
// may stand in files of their own, which are read after these: economy.style.ui, economy.parts.ui.
//
// Knows nothing of drawing, so that the build can check every file. What is wrong is told in Errors, as
// "file:line: what", and left out.
class LayoutReader {
public:
    StyleSheet Styles;
    std::vector<std::string> Errors;
    std::set<std::string> Texts; // when not empty, a text key that isn't here is an error

    explicit LayoutReader(std::string folder);
    const LayoutElement *Read(const std::string &name); // "start"; none: the file is missing or empty
    std::vector<std::string> Layouts() const;           // the names of all

    const std::map<std::string, LayoutKind> &Kinds() const { return mKinds; }
    const IconShape *Icon(const std::string &name) const;

private:
    using Words = std::map<std::string, std::string>;
    struct Line {
        std::string Kind, Where;
        Words Values; // "id", "look" and "text" among them
        std::vector<Line> Children;
    };
    Line ReadLines(const std::string &file);
    void ReadKinds();
    static bool IsLayout(const std::string &name);
    std::vector<std::string> Shared(const std::string &what) const; // its files
    void ReadIcons(const std::string &file);
    void ReadParts(const std::string &file);
    Line Fill(const Line &part, const Words &words, const std::string &where);
    Line Expand(const Line &line, int depth = 0);
    LayoutElement Check(const Line &line, std::set<std::string> &ids);
    void SetProperty(LayoutElement &element, const std::string &key, const std::string &value);
    bool SetPlacement(LayoutElement &element, const std::string &key, const std::string &value);
    void Error(const std::string &where, const std::string &what);

    const std::string mFolder;
    std::map<std::string, LayoutKind> mKinds;
    std::map<std::string, IconShape> mIcons;
    std::map<std::string, Line> mParts;
    std::map<std::string, LayoutElement> mRead;
};

} // namespace Engine
