#include "engine/render/Material.h"
#include <deque>

namespace Engine {

static std::deque<std::string> &Names() {
    static std::deque<std::string> names;
    return names;
}

ShaderProperty::ShaderProperty(const char *name) {
    auto &names = Names();
    for (Id = 0; Id < int(names.size()); ++Id)
        if (names[Id] == name) return;
    names.push_back(name);
}

const std::string &ShaderProperty::Name() const {
    return Names()[Id];
}

Material::Material(std::string shader, Blending mixing, std::string defines)
    : Shader(std::move(shader)), Defines(std::move(defines)), Mixing(mixing) {}

Material::Value &Material::At(ShaderProperty property) {
    for (auto &value : mValues)
        if (value.Property == property) return value;
    return mValues.emplace_back(Value{property, Vector4(1), nullptr});
}

void Material::Set(ShaderProperty property, Vector4 value) {
    At(property).Vector = value;
}

void Material::Set(ShaderProperty property, PicturePtr picture) {
    At(property).Texture = std::move(picture);
}

Vector4 Material::Vector(ShaderProperty property) const {
    for (auto &value : mValues)
        if (value.Property == property) return value.Vector;
    return Vector4(1);
}

PicturePtr Material::Texture(ShaderProperty property) const {
    for (auto &value : mValues)
        if (value.Property == property) return value.Texture;
    return nullptr;
}

} // namespace Engine
