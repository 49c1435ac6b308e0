// viewgen <folder of layouts> <texts of the language> <folder for the views>
// Checks all layout files and writes for each a class whose members are its named widgets, so that a slip in
// a name or kind doesn't compile. A file whose class stays the same is not touched. Mistakes go to standard
// error as "file:line: what", and the build ends.
#include "engine/ui/LayoutReader.h"
#include <filesystem>
#include <fstream>
#include <iostream>
#include <sstream>

using namespace Engine;
namespace fs = std::filesystem;

// Compares the whole old content with the new text and leaves an equal file alone, so its time
// stamp stays and what includes it need not be compiled again. A file that can't be opened counts
// as new and is written.
static void WriteIfNew(const fs::path &file, const std::string &text) {
    std::ifstream in(file);
    std::ostringstream before;
    before << in.rdbuf();
    if (!in || before.str() != text) std::ofstream(file) << text;
}
static std::string Capital(std::string name) {
    // The cast matters: std::toupper is undefined for a negative char, which a byte above 127 can
    // be.
    name[0] = char(std::toupper(static_cast<unsigned char>(name[0])));
    return name;
}
// Gathers the keys alone, without their texts: "ID_OK = Fine" gives "ID_OK". A line with neither
// space nor equals sign is kept whole, and lines that don't start with ID_ are skipped.
static std::set<std::string> ReadKeys(const std::string &file) {
    std::set<std::string> keys;
    std::ifstream in(file);
    for (std::string line; std::getline(in, line);)
        if (line.starts_with("ID_")) keys.insert(line.substr(0, line.find_first_of(" =")));
    return keys;
}

struct Member {
    std::string Name;
    const LayoutKind *Kind;
};
// Goes depth first, a parent before its children, so members come out in the order of the layout.
// Elements without an id get no member, but their children are still visited.
static void Collect(const LayoutElement &element, std::vector<Member> &members) {
    if (!element.Id.empty()) members.push_back({element.Id, element.Kind});
    for (const LayoutElement &child : element.Children) Collect(child, members);
}

// For a layout "shop" this gives a struct ShopWidgets and the alias Shop. A root that has an id is
// reachable twice, as Root and under its own name.
static std::string ViewOf(const std::string &name, const LayoutElement &root) {
    std::vector<Member> members;
    Collect(root, members);
    // The set drops repeated headers and keeps them sorted, so the same layout gives the same text
    // on each run, which WriteIfNew relies on.
    std::set<std::string> headers{root.Kind->Header};
    for (const Member &member : members) headers.insert(member.Kind->Header);
    // A widget may be named like its file, which a class doesn't allow its members: hence the alias.
    const std::string alias = Capital(name), type = alias + "Widgets";
    std::string text = "// Written by the build from content/layouts/" + name + ".ui.\n#pragma once\n" +
                       "#include \"engine/core/World.h\"\n#include \"engine/ui/LayoutLibrary.h\"\n";
    for (const std::string &header : headers) text += "#include \"" + header + "\"\n";
    text += "\nnamespace Views {\nstruct " + type + " {\n    Engine::Ref<" + root.Kind->Class + "> Root;\n";
    for (const Member &member : members)
        text += "    Engine::Ref<" + member.Kind->Class + "> " + member.Name + ";\n";
    text += "\n    " + type + "() = default;\n    explicit " + type +
            "(Engine::SceneObject &parent, bool active = true) {\n"
            "        const auto built = parent.World().Get<Engine::LayoutLibrary>().Build(\"" +
            name + "\", parent, active);\n        Root = static_cast<" + root.Kind->Class +
            " *>(&built.Root);\n";
    for (const Member &member : members)
        text +=
            "        " + member.Name + " = built.Get<" + member.Kind->Class + ">(\"" + member.Name + "\");\n";
    return text + "    }\n};\nusing " + alias + " = " + type + ";\n} // namespace Views\n";
}

int main(int argc, char **argv) {
    // The comma operator prints the usage first and then returns 2, which sets a wrong call apart
    // from mistakes in layouts, which return 1.
    if (argc != 4) return std::cerr << "viewgen <layouts> <texts> <views>\n", 2;
    const fs::path layouts = argv[1], views = argv[3];
    LayoutReader reader(layouts);
    reader.Texts = ReadKeys(argv[2]);
    fs::create_directories(views);
    // A layout that yields no root is passed over and the loop goes on, so one run can report the
    // mistakes of several files.
    for (const std::string &name : reader.Layouts())
        if (const LayoutElement *root = reader.Read(name))
            WriteIfNew(views / (Capital(name) + ".h"), ViewOf(name, *root));
    std::string kinds = "// Written by the build from content/layouts/kinds.ui.\n#pragma once\n"
                        "#include \"engine/ui/LayoutLibrary.h\"\n",
                adding;
    // Includes and calls grow in two strings because the includes must stand before the namespace
    // opens. With no kinds outside Engine, AddKinds has an empty body, hence its maybe_unused
    // parameter.
    for (auto &[word, kind] : reader.Kinds())
        if (!kind.Class.starts_with("Engine::")) {
            kinds += "#include \"" + kind.Header + "\"\n";
            adding += "    library.AddKind<" + kind.Class + ">(\"" + word + "\");\n";
        }
    WriteIfNew(views / "Kinds.h", kinds +
                                      "\nnamespace Views {\ninline void AddKinds([[maybe_unused]] "
                                      "Engine::LayoutLibrary &library) {\n" +
                                      adding + "}\n} // namespace Views\n");
    std::string looks = "// Written by the build from content/layouts/style.ui.\n#pragma once\n"
                        "#include \"engine/ui/Look.h\"\n\nnamespace Looks {\n";
    // Each look becomes a constant, so code that uses a misspelt one doesn't compile.
    for (const LookForms &look : reader.Styles.Looks())
        looks += "inline constexpr Engine::LookName " + Capital(look.Name) + "{\"" + look.Name + "\"};\n";
    WriteIfNew(views / "Looks.h", looks + "} // namespace Looks\n");
    for (const std::string &error : reader.Errors) std::cerr << layouts.string() << "/" << error << "\n";
    return !reader.Errors.empty();
}
