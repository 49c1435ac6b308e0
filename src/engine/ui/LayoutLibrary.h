#pragma once
#include "engine/ui/LayoutReader.h"
#include "engine/ui/PictureFiles.h"
#include "engine/ui/Widget.h"
#include <functional>

namespace Engine {

// Makes widgets from layout files. One for the whole run. Screens use the view classes that the build writes,
// one for each file: Views::Settings view(parent); view.Music->Changed.Add(...);
class LayoutLibrary {
public:
    using Maker = std::function<Widget &(SceneObject &object)>;

    PictureFiles Pictures; // beside the folder of the layouts

    explicit LayoutLibrary(const std::string &folder);
    // A kind of widget of the game's own; kinds.ui names it too.
    template <class T>
    void AddKind(const std::string &word) {
        mMakers[word] = [](SceneObject &object) -> Widget & { return object.Add<T>(); };
    }

    // The widgets of a file below the parent. The root's object has the file's name, the others that of their
    // widget. Wrong lines are logged and left out; a missing file throws.
    struct Built {
        Widget &Root;
        std::map<std::string, Widget *> Named;
        template <class T>
        T *Get(const char *name) const {
            auto found = Named.find(name);
            T *widget = found == Named.end() ? nullptr : dynamic_cast<T *>(found->second);
            if (!widget) ThrowMissing(name);
            return widget;
        }
    };
    Built Build(const std::string &name, SceneObject &parent, bool active = true);

    std::vector<std::string> Names() const { return mReader.Layouts(); }
    const StyleSheet &Styles() const { return mReader.Styles; }
    const IconShape *FindIcon(const std::string &name) const { return mReader.Icon(name); }
    std::vector<std::string> Errors() const { return mReader.Errors; }

private:
    [[noreturn]] static void ThrowMissing(const char *name);
    Widget &Make(const LayoutElement &element, SceneObject &parent, const std::string &name, bool active,
                 std::map<std::string, Widget *> &named);
    void LogErrors();

    LayoutReader mReader;
    std::map<std::string, Maker> mMakers;
    size_t mLogged = 0;
};

} // namespace Engine
