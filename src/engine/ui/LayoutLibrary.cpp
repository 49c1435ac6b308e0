#include "engine/ui/LayoutLibrary.h"
#include "engine/core/Log.h"
#include "engine/ui/Bar.h"
#include "engine/ui/Button.h"
#include "engine/ui/Icon.h"
#include "engine/ui/Image.h"
#include "engine/ui/ListRow.h"
#include "engine/ui/ListView.h"
#include "engine/ui/PadKey.h"
#include "engine/ui/Slider.h"
#include "engine/ui/Switch.h"
#include "engine/ui/Text.h"
#include "engine/ui/TextField.h"
#include <stdexcept>

namespace Engine {

LayoutLibrary::LayoutLibrary(const std::string &folder)
    : Pictures(std::filesystem::path(folder).parent_path() / "pictures"), mReader(folder) {
    for (const char *word : {"screen", "stack", "row", "col", "grid"}) AddKind<Widget>(word);
    AddKind<Text>("text");
    AddKind<Icon>("icon");
    AddKind<Image>("image");
    AddKind<Button>("button");
    AddKind<Button>("tab");
    AddKind<Toggle>("choice");
    AddKind<Switch>("toggle");
    AddKind<Slider>("slider");
    AddKind<Bar>("bar");
    AddKind<TextField>("field");
    AddKind<ListRow>("listrow");
    AddKind<ScrollView>("scroll");
    AddKind<ListView>("list");
    // Now, not when a screen first opens: by then the files may be those of another version.
    for (const std::string &layout : Names()) mReader.Read(layout);
    LogErrors();
}

void LayoutLibrary::LogErrors() {
    for (; mLogged < mReader.Errors.size(); ++mLogged) Log(LogKind::Warning, mReader.Errors[mLogged]);
}

void LayoutLibrary::ThrowMissing(const char *name) {
    throw std::runtime_error(std::string("the layout has no such widget ") + name);
}

LayoutLibrary::Built LayoutLibrary::Build(const std::string &name, SceneObject &parent, bool active) {
    const LayoutElement *root = mReader.Read(name);
    LogErrors();
    if (!root) throw std::runtime_error("no layout " + name);
    std::map<std::string, Widget *> named;
    Widget &widget = Make(*root, parent, name, active, named);
    return {widget, std::move(named)};
}

Widget &LayoutLibrary::Make(const LayoutElement &element, SceneObject &parent, const std::string &name,
                            bool active, std::map<std::string, Widget *> &named) {
    SceneObject &object = parent.Child(name, false);
    auto maker = mMakers.find(element.Kind->Name);
    if (maker == mMakers.end())
        throw std::runtime_error(element.Where + ": nobody added the kind " + element.Kind->Name);
    Widget &widget = maker->second(object);
    widget.mLooks = element.Looks;
    widget.Place = element.Place;
    widget.On = element.On;
    widget.Alpha = element.Alpha;
    if (!element.Id.empty()) named[element.Id] = &widget;
    if (const std::string *key = element.Find("key"))
        object.Add<PadKey>([key](PadKey &pad) { pad.Name = *key; });
    if (!element.Kind->Labelled)
        for (auto &[property, value] : element.Own) {
            try {
                widget.SetProperty(property, value);
            } catch (const std::logic_error &) { // std::stod and the like
                Log(LogKind::Warning, element.Where + ": " + property + " can't be '" + value + "'");
            }
        }
    for (const LayoutElement &child : element.Children)
        Make(child, object, child.Id.empty() ? child.Kind->Name : child.Id, !child.Off, named);
    if (active && !element.Off) object.SetActive(true);
    return widget;
}

} // namespace Engine
