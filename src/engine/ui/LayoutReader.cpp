/*
 * Turns the text files of a layouts folder into checked trees of widgets. The constructor reads
 * what layouts share, in an order that matters: kinds come before parts, because a part may not
 * take the name of a kind. Read then takes one layout through three steps: ReadLines makes a tree
 * of raw lines from the indentation, Expand puts a part's lines in place of a line that names it,
 * and Check turns the result into LayoutElements. Mistakes don't stop the work: they gather in
 * Errors and reading goes on.
 */
#include "engine/ui/LayoutReader.h"
#include <algorithm>
#include <filesystem>
#include <fstream>
#include <sstream>

namespace Engine {
namespace {
// Words that a line may give to a part although the part doesn't mention them: Expand hands them
// to the part's top widget. Apart from id and look, another word that the part doesn't use is an
// error.
const char *const LooseWords = "grow w h at x y off on bleed min key";
const char *const PadKeys = "option info menu l1 r1 l3 r3 up down left right";
// Expand counts a step into a child and the opening of a part alike, so a part that uses itself
// ends here instead of running on without end.
constexpr int MostDepth = 50; // of widgets in widgets

// The first entries of mKinds; a line in kinds.ui with the same name replaces one. The list in
// braces is what SetProperty accepts beyond placement, on, off, alpha and key. The entry "stack"
// has to stay, since Check falls back to it for an unknown kind.
const LayoutKind BuiltIn[] = {
    {"screen", "Engine::Widget", "engine/ui/Widget.h", {}},
    {"stack", "Engine::Widget", "engine/ui/Widget.h", {}},
    {"row", "Engine::Widget", "engine/ui/Widget.h", {}, Flow::Row},
    {"col", "Engine::Widget", "engine/ui/Widget.h", {}, Flow::Column},
    {"grid", "Engine::Widget", "engine/ui/Widget.h", {}, Flow::Grid},
    {"text", "Engine::Text", "engine/ui/Text.h", {"text", "lines", "rich", "strike"}},
    {"icon", "Engine::Icon", "engine/ui/Icon.h", {"icon"}},
    {"image", "Engine::Image", "engine/ui/Image.h", {"whole", "picture"}},
    {"button", "Engine::Button", "engine/ui/Button.h", {"text", "icon"}, Flow::Row, true},
    {"tab", "Engine::Button", "engine/ui/Button.h", {"text", "icon"}, Flow::Row, true},
    {"choice", "Engine::Toggle", "engine/ui/Toggle.h", {"text", "icon"}, Flow::Row, true},
    {"toggle", "Engine::Switch", "engine/ui/Switch.h", {}},
    {"slider", "Engine::Slider", "engine/ui/Slider.h", {"value"}},
    {"bar", "Engine::Bar", "engine/ui/Bar.h", {"value"}},
    {"field", "Engine::TextField", "engine/ui/TextField.h", {"text", "most"}},
    {"listrow", "Engine::ListRow", "engine/ui/ListRow.h", {}, Flow::Row},
    {"scroll", "Engine::ScrollView", "engine/ui/ScrollView.h", {"across"}, Flow::Column},
    {"list", "Engine::ListView", "engine/ui/ListView.h", {"across", "row", "atonce", "columns", "endless"}},
};

const std::map<std::string_view, Flow> Flows{
    {"stack", Flow::Stack}, {"row", Flow::Row}, {"col", Flow::Column}, {"grid", Flow::Grid}};
const std::map<std::string_view, Align> Aligns{{"start", Align::Start},
                                               {"center", Align::Center},
                                               {"end", Align::End},
                                               {"stretch", Align::Stretch},
                                               {"between", Align::Between}};
// What one word after at= means in both directions: wide-top stretches across and keeps to the
// start downwards.
struct Corner {
    Align Across, Down;
};
const std::map<std::string_view, Corner> Corners{
    {"top-left", {Align::Start, Align::Start}},    {"top", {Align::Center, Align::Start}},
    {"top-right", {Align::End, Align::Start}},     {"left", {Align::Start, Align::Center}},
    {"center", {Align::Center, Align::Center}},    {"right", {Align::End, Align::Center}},
    {"bottom-left", {Align::Start, Align::End}},   {"bottom", {Align::Center, Align::End}},
    {"bottom-right", {Align::End, Align::End}},    {"wide-top", {Align::Stretch, Align::Start}},
    {"wide-bottom", {Align::Stretch, Align::End}}, {"wide", {Align::Stretch, Align::Center}},
    {"tall-left", {Align::Start, Align::Stretch}}, {"tall-right", {Align::End, Align::Stretch}},
    {"tall", {Align::Center, Align::Stretch}},     {"fill", {Align::Stretch, Align::Stretch}},
};

// Compares whole words, so "pad" isn't found in a list that has just "padleft".
bool HasWord(std::string_view list, std::string_view word) {
    std::istringstream words{std::string(list)};
    for (std::string w; words >> w;)
        if (w == word) return true;
    return false;
}
// Cuts the first and last character of a text that starts with a quote; a lone quote is too short
// for that and stays.
std::string Unquoted(const std::string &text) {
    return text.size() > 1 && text[0] == '"' ? text.substr(1, text.size() - 2) : text;
}
} // namespace

const std::string *LayoutElement::Find(std::string_view property) const {
    for (auto &[key, value] : Own)
        if (key == property) return &value;
    return nullptr;
}

LayoutReader::LayoutReader(std::string folder) : mFolder(std::move(folder)) {
    for (const std::string &file : Shared("style")) {
        std::ifstream sheet(mFolder + "/" + file);
        std::ostringstream text;
        text << sheet.rdbuf();
        // A missing sheet is reported and then read as empty text, so the other sheets still
        // count.
        if (!sheet) Error(file + ":1", "can't be read");
        Styles.Read(text.str(), file, Errors);
    }
    for (const LayoutKind &kind : BuiltIn) mKinds[kind.Name] = kind;
    ReadKinds();
    for (const std::string &file : Shared("icons")) ReadIcons(file);
    for (const std::string &file : Shared("parts")) ReadParts(file);
}

// A name with a dot, such as economy.style, belongs to a shared file of one room, and the four
// words to the main shared files.
bool LayoutReader::IsLayout(const std::string &name) {
    return name.find('.') == name.npos && name != "style" && name != "parts" && name != "kinds" &&
           name != "icons";
}
std::vector<std::string> LayoutReader::Layouts() const {
    std::vector<std::string> names;
    for (const auto &entry : std::filesystem::directory_iterator(mFolder))
        if (entry.path().extension() == ".ui" && IsLayout(entry.path().stem()))
            names.push_back(entry.path().stem());
    std::sort(names.begin(), names.end());
    return names;
}
// The dot in the search keeps style.ui itself out, or it would be listed twice. It is put in front
// even if the folder lacks it, so that a missing style.ui or parts.ui gets reported. The others
// are sorted because a directory gives them in no fixed order, and the order decides which of two
// parts with one name wins.
std::vector<std::string> LayoutReader::Shared(const std::string &what) const {
    std::vector<std::string> files;
    for (const auto &entry : std::filesystem::directory_iterator(mFolder))
        if (entry.path().filename().string().ends_with("." + what + ".ui"))
            files.push_back(entry.path().filename());
    std::sort(files.begin(), files.end());
    files.insert(files.begin(), what + ".ui"); // first: the others build on it
    return files;
}

// The outer line names the part and holds defaults for its words; its one child is what the part
// builds. The first part of a name wins. A kind's name is refused because Expand looks among the
// parts first and would put the part wherever that kind is written.
void LayoutReader::ReadParts(const std::string &file) {
    for (Line &part : ReadLines(file).Children) {
        if (part.Children.size() != 1)
            Error(part.Where, "a part has one widget on top");
        else if (mKinds.count(part.Kind))
            Error(part.Where, "'" + part.Kind + "' is a kind already");
        else if (!mParts.try_emplace(part.Kind, part).second)
            Error(part.Where, "second part '" + part.Kind + "'");
    }
}

void LayoutReader::Error(const std::string &where, const std::string &what) {
    Errors.push_back(where + ": " + what);
}

// Lines "kind Class header own properties". Those with just "text icon" are built like buttons.
void LayoutReader::ReadKinds() {
    std::ifstream file(mFolder + "/kinds.ui");
    for (std::string line; std::getline(file, line);) {
        std::istringstream words(line);
        LayoutKind kind;
        // Asking for three words passes over blank lines as well.
        if (!(words >> kind.Name >> kind.Class >> kind.Header) || kind.Name == "--") continue;
        for (std::string word; words >> word;) kind.Properties.push_back(word);
        // The order counts: a kind written with "icon text" isn't labelled.
        kind.Labelled = kind.Properties == std::vector<std::string>{"text", "icon"};
        if (kind.Labelled) kind.Flow = Flow::Row;
        mKinds[kind.Name] = kind;
    }
}

// Lines "name F04D", or "name x,y,width,height ..." for one of our own.
void LayoutReader::ReadIcons(const std::string &name) {
    std::ifstream file(mFolder + "/" + name);
    for (std::string line; std::getline(file, line);) {
        std::istringstream words(line);
        std::string name, word;
        if (!(words >> name) || name == "--") continue;
        // Finds the entry or makes it, so a later line with the same name adds its boxes to the
        // icon and replaces its letter.
        IconShape &icon = mIcons[name];
        while (words >> word) {
            Rect box;
            // Four numbers with commas are a box: 2,3,10,4 is one at 2,3, 10 wide and 4 high.
            // Another word is read as a hexadecimal number.
            if (std::sscanf(word.c_str(), "%lf,%lf,%lf,%lf", &box.X, &box.Y, &box.Width, &box.Height) == 4)
                icon.Boxes.push_back(box);
            else
                icon.Letter = uint32_t(std::strtoul(word.c_str(), nullptr, 16));
        }
    }
}

// The pointer goes into mIcons. It stays good as long as the reader, because nothing removes icons
// and a map doesn't move its entries.
const IconShape *LayoutReader::Icon(const std::string &name) const {
    auto found = mIcons.find(name);
    return found == mIcons.end() ? nullptr : &found->second;
}

// Builds the tree without judging kinds or properties, which is left to Expand and Check. A file
// that can't be opened gives an error and a tree without children.
LayoutReader::Line LayoutReader::ReadLines(const std::string &file) {
    Line top;
    std::ifstream in(mFolder + "/" + file);
    if (!in) Error(file + ":1", "can't be read");
    // The chain of lines that the next one may belong to. It holds child numbers and not pointers,
    // because adding to a Children vector can move the lines in it. Indentations of 0, 2, 4, 2
    // give the paths 0, then 0 0, then 0 0 0, then 0 1.
    std::vector<std::pair<size_t, std::vector<int>>> open; // indentation, path of child numbers
    std::string text;
    for (int n = 1; std::getline(in, text); ++n) {
        size_t at = text.find_first_not_of(' ');
        if (at == text.npos || text.compare(at, 2, "--") == 0) continue;
        const size_t depth = at;
        std::vector<std::string> words;
        // Splits at blanks outside quotes. The quotes stay in the word, because the rule for texts
        // below and Unquoted look for them.
        bool quoted = false, inside = false;
        for (; at < text.size(); ++at) {
            if (text[at] == '"') quoted = !quoted;
            const bool blank = text[at] == ' ' && !quoted;
            if (!blank && !inside) words.emplace_back();
            if (!blank) words.back() += text[at];
            inside = !blank;
        }
        Line line;
        line.Where = file + ":" + std::to_string(n);
        // There is a first word for sure, since blank lines were passed over above.
        const std::string &head = words[0];
        size_t end = head.find_first_of("#.");
        line.Kind = head.substr(0, end);
        // sliderrow#Music.big.red gives the id Music and the look "big red ", with a space after
        // each name for Check to split at. At the last piece next is npos, and substr cuts the
        // huge length down to what is left.
        while (end != head.npos) {
            const size_t next = head.find_first_of("#.", end + 1);
            const std::string word = head.substr(end + 1, next - end - 1);
            if (head[end] == '#')
                line.Values["id"] = word;
            else
                line.Values["look"] += word + " ";
            end = next;
        }
        for (size_t i = 1; i < words.size(); ++i) {
            const std::string &word = words[i];
            const size_t equals = word.find('=');
            // Asked before the equals sign counts, so that a quoted sentence with = in it stays a
            // text.
            if (word[0] == '"' || word[0] == '$' || word.starts_with("ID_"))
                line.Values["text"] = Unquoted(word);
            else if (equals != word.npos)
                line.Values[word.substr(0, equals)] = Unquoted(word.substr(equals + 1));
            else
                line.Values[word] = "1";
        }
        while (!open.empty() && open.back().first >= depth) open.pop_back();
        // Lines as deep as this one or deeper are closed by now, so the last open one is the
        // parent, and with none open it is the top. After indentations of 0 and 4, a line at 2
        // becomes a child of the one at 0.
        Line *parent = &top;
        std::vector<int> path;
        if (!open.empty()) path = open.back().second;
        for (int child : path) parent = &parent->Children[child];
        // Taken before the line is added, so the size is the number that the line gets.
        path.push_back(int(parent->Children.size()));
        parent->Children.push_back(std::move(line));
        open.push_back({depth, path});
    }
    return top;
}

// A part's lines with the words of the line that uses it.
LayoutReader::Line LayoutReader::Fill(const Line &part, const Words &words, const std::string &where) {
    // Carries the place of the line that uses the part, so that later errors point into the layout
    // and not into the part.
    Line line{part.Kind, where, {}, {}};
    for (auto &[key, pattern] : part.Values) {
        std::string value;
        // A name runs from the $ over letters and digits: with name=Play, "$name!" becomes
        // "Play!". A word that isn't given turns into nothing and is an error, except id, since a
        // line may go without one.
        for (size_t i = 0; i < pattern.size();) {
            if (pattern[i] != '$') {
                value += pattern[i++];
                continue;
            }
            size_t end = i + 1;
            while (end < pattern.size() && std::isalnum(static_cast<unsigned char>(pattern[end]))) ++end;
            const std::string name = pattern.substr(i + 1, end - i - 1);
            if (auto word = words.find(name); word != words.end())
                value += word->second;
            else if (name != "id")
                Error(where, "needs " + name + "=");
            i = end;
        }
        // An empty value is dropped as if it weren't written, so a missing id leaves none. An
        // empty text stays, so that Check still makes the text child of a button.
        if (!value.empty() || key == "text") line.Values[key] = value;
    }
    for (const Line &child : part.Children) {
        // A default from the part's first line counts as given too. The "if" is erased from the
        // copy, or SetProperty would look for a property of that name.
        auto condition = child.Values.find("if");
        if (condition != child.Values.end() && !words.count(condition->second)) continue;
        line.Children.push_back(Fill(child, words, where));
        line.Children.back().Values.erase("if");
    }
    return line;
}

// Replaces lines that name a part. Another line is copied and its children expanded. For a part
// the words are filled in, the line's children go to the slot, and the result runs through here
// again, since parts may be built from parts.
LayoutReader::Line LayoutReader::Expand(const Line &line, int depth) {
    if (depth > MostDepth) {
        Error(line.Where, "'" + line.Kind + "' contains itself");
        // An empty stack ends this branch, so that the rest of the layout can still be checked.
        return {"stack", line.Where, {}, {}};
    }
    auto found = mParts.find(line.Kind);
    if (found == mParts.end()) {
        Line plain{line.Kind, line.Where, line.Values, {}};
        for (const Line &child : line.Children) plain.Children.push_back(Expand(child, depth + 1));
        return plain;
    }
    const Line &part = found->second, &body = part.Children[0];
    // Gathers the words that the part understands: the $names in its values and the words after
    // if=. id and look stand in front because any line may carry them.
    std::string used = "id look ";
    auto collect = [&used](auto &self, const Line &l) -> void {
        for (auto &[key, value] : l.Values) {
            for (size_t at = 0; (at = value.find('$', at)) != value.npos;) {
                size_t end = ++at;
                while (end < value.size() && std::isalnum(static_cast<unsigned char>(value[end]))) ++end;
                used += value.substr(at, end - at) + " ";
            }
            if (key == "if") used += value + " ";
        }
        for (const Line &child : l.Children) self(self, child);
    };
    collect(collect, body);
    // Defaults first, then the line's own words over them: with size=s at the part and size=l
    // where it is used, $size becomes l.
    Words words = part.Values;
    for (auto &[key, value] : line.Values) {
        words[key] = value;
        if (!HasWord(used, key) && !HasWord(LooseWords, key))
            Error(line.Where, "'" + line.Kind + "' has no '" + key + "'");
    }
    Line filled = Fill(body, words, line.Where);
    for (auto &[key, value] : line.Values) {
        // A loose word that the part doesn't use itself replaces what the top widget has, so w=200
        // on the line sets the width of that widget.
        if (HasWord(LooseWords, key) && !HasWord(used, key)) filled.Values[key] = value;
        // The 8 skips "id look " at the front of used and leaves the words that the part names
        // itself. If $look isn't among them, the line's looks are added behind those of the top
        // widget.
        if (key == "look" && !HasWord(used.substr(8), key)) filled.Values[key] += value;
    }
    // Puts the line's children in place of the first slot, looking into a child before going on to
    // the next. This runs before the parts inside are expanded, so their slots aren't mistaken for
    // this one. The slot goes away even if there are no children to put in.
    auto slot = [&line](auto &self, Line &l) -> bool {
        for (size_t i = 0; i < l.Children.size(); ++i) {
            if (l.Children[i].Kind == "slot") {
                l.Children.erase(l.Children.begin() + i);
                l.Children.insert(l.Children.begin() + i, line.Children.begin(), line.Children.end());
                return true;
            }
            if (self(self, l.Children[i])) return true;
        }
        return false;
    };
    if (!slot(slot, filled))
        filled.Children.insert(filled.Children.end(), line.Children.begin(), line.Children.end());
    // The children put in are still unexpanded; this call does them along with the part's own
    // lines.
    return Expand(filled, depth + 1);
}

// False means that the key has nothing to do with placement, so SetProperty goes on. A bad value
// is reported and still returns true, as the key was known.
bool LayoutReader::SetPlacement(LayoutElement &element, const std::string &key, const std::string &value) {
    Placement &place = element.Place;
    // These tables name the field that a key sets, so a new key of such a type takes one more
    // entry. Sizes are optional: one that isn't written stays unset, which differs from 0.
    static const std::map<std::string_view, std::optional<float> Placement::*> sizes{
        {"w", &Placement::Width},           {"h", &Placement::Height},
        {"min", &Placement::MinWidth},      {"maxh", &Placement::MaxHeight},
        {"gap", &Placement::Gap},           {"pad", &Placement::Pad},
        {"padleft", &Placement::PadLeft},   {"padtop", &Placement::PadTop},
        {"padright", &Placement::PadRight}, {"padbottom", &Placement::PadBottom}};
    static const std::map<std::string_view, float Placement::*> numbers{
        {"grow", &Placement::Grow}, {"x", &Placement::X}, {"y", &Placement::Y}};
    // A bare word has the value "1" from ReadLines, so flip turns this on and flip=0 turns it off.
    static const std::map<std::string_view, bool Placement::*> switches{
        {"flip", &Placement::Reversed}, {"fit", &Placement::FitsTogether}, {"bleed", &Placement::Bleeds}};
    // After an error the value counts as 0.
    auto number = [&] {
        const auto read = Styles.Number(value);
        if (!read) Error(element.Where, "'" + value + "' is no number");
        return float(read.value_or(0));
    };
    // An unknown word leaves the field as it was, such as the flow that came from the kind.
    auto word = [&](auto &map, auto &field) {
        if (auto found = map.find(value); found != map.end())
            field = found->second;
        else
            Error(element.Where, key + " can't be '" + value + "'");
    };
    if (auto size = sizes.find(key); size != sizes.end())
        place.*size->second = number();
    else if (auto plain = numbers.find(key); plain != numbers.end())
        place.*plain->second = number();
    else if (auto on = switches.find(key); on != switches.end())
        place.*on->second = number() > 0;
    else if (key == "cols")
        place.Columns = std::max(1, int(number()));
    else if (key == "flow")
        word(Flows, place.Flow);
    else if (key == "align")
        word(Aligns, place.Cross);
    else if (key == "justify")
        word(Aligns, place.Main);
    else if (key == "at") {
        // Any at= makes the widget loose; with an unknown corner it stays stretched both ways.
        Corner corner{Align::Stretch, Align::Stretch};
        word(Corners, corner);
        place.Loose = true;
        place.Across = corner.Across;
        place.Down = corner.Down;
    } else
        return false;
    return true;
}

// Placement comes first and the kind's own list last, so a kind can't have a property of its own
// under a placement name such as min or fit.
void LayoutReader::SetProperty(LayoutElement &element, const std::string &key, const std::string &value) {
    if (SetPlacement(element, key, value)) return;
    if (key == "on" || key == "off" || key == "alpha") {
        const auto number = Styles.Number(value);
        if (!number) Error(element.Where, "'" + value + "' is no number");
        if (key == "on") element.On = number.value_or(0) > 0;
        if (key == "off") element.Off = number.value_or(0) > 0;
        if (key == "alpha") element.Alpha = number.value_or(1);
        return;
    }
    // A kind that isn't labelled takes this word just if its own list has it.
    if (key == "key" && element.Kind->Labelled) {
        if (!HasWord(PadKeys, value)) Error(element.Where, "the pad has no '" + value + "'");
        element.Own.push_back({key, value});
        return;
    }
    auto &own = element.Kind->Properties;
    if (std::find(own.begin(), own.end(), key) == own.end())
        return Error(element.Where, "'" + element.Kind->Name + "' has no '" + key + "'");
    // From here on a wrong value is reported but still stored, unlike a property that the kind
    // doesn't have.
    if (key == "icon" && !mIcons.count(value)) Error(element.Where, "no icon '" + value + "'");
    if (key == "picture" && !std::filesystem::exists(mFolder + "/../pictures/" + value))
        Error(element.Where, "no picture '" + value + "'");
    // Texts has to be filled before Read, because values are checked during reading and the
    // finished layout is kept.
    if (value.starts_with("ID_") && !Texts.empty() && !Texts.count(value))
        Error(element.Where, "no text for " + value);
    element.Own.push_back({key, value});
}

// Makes elements of an expanded line and its children. One set of ids serves the whole layout, so
// a name used twice is found across branches. Elements point into mKinds and Styles and must not
// outlive the reader.
LayoutElement LayoutReader::Check(const Line &line, std::set<std::string> &ids) {
    LayoutElement element;
    element.Where = line.Where;
    auto kind = mKinds.find(line.Kind);
    if (kind == mKinds.end()) {
        Error(line.Where, "no kind or part '" + line.Kind + "'");
        kind = mKinds.find("stack");
    }
    element.Kind = &kind->second;
    // Set before the line's values are read, so that flow= and justify= can still change what the
    // kind brings.
    element.Place.Flow = element.Kind->Flow;
    element.Place.Safe = line.Kind == "screen";
    if (element.Kind->Labelled && line.Kind != "tab" && line.Kind != "choice")
        element.Place.Main = Align::Center;
    // The look named like the kind comes first, then those of the line as written.
    if (const LookForms *look = Styles.Find(line.Kind)) element.Looks.push_back(look);
    for (auto &[key, value] : line.Values) {
        if (key == "id") {
            element.Id = value;
            if (!ids.insert(value).second) Error(line.Where, "second widget named '" + value + "'");
            if (!std::isupper(static_cast<unsigned char>(value[0])))
                Error(line.Where, "'" + value + "' becomes a member: begin with a capital letter");
        } else if (key == "look") {
            std::istringstream looks(value);
            for (std::string name; looks >> name;)
                if (const LookForms *look = Styles.Find(name))
                    element.Looks.push_back(look);
                else
                    Error(line.Where, "no look '" + name + "'");
        } else
            SetProperty(element, key, value);
    }
    // Has to follow the values, because it needs Own and the final justify. A button with both
    // gets the icon, then the text, ahead of the children from the file. The text of a tab gets
    // grow=1; that of a centred button doesn't.
    if (element.Kind->Labelled)
        for (const char *property : {"icon", "text"})
            if (const std::string *value = element.Find(property)) {
                Line label{property, line.Where, {{property, *value}}, {}};
                if (property[0] == 't' && element.Place.Main != Align::Center) label.Values["grow"] = "1";
                element.Children.push_back(Check(label, ids));
            }
    for (const Line &child : line.Children) element.Children.push_back(Check(child, ids));
    return element;
}

// A layout is read once and kept, and the pointer stays good as long as the reader. Mistakes in
// single widgets don't give null. A file without exactly one widget on top does, and it isn't
// kept, so the next call reads and reports it again.
const LayoutElement *LayoutReader::Read(const std::string &name) {
    if (auto known = mRead.find(name); known != mRead.end()) return &known->second;
    const Line top = ReadLines(name + ".ui");
    if (top.Children.size() != 1) {
        Error(top.Children.empty() ? name + ".ui:1" : top.Children[1].Where,
              "a layout has one widget on top");
        return nullptr;
    }
    std::set<std::string> ids;
    return &(mRead[name] = Check(Expand(top.Children[0]), ids));
}

} // namespace Engine
