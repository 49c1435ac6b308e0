/*
 * Collects named readings of one object, depending on whether it has a ball, a sphere body or
 * both. Each reading is a function that asks its component anew, so a list made once keeps giving
 * current values.
 */
#include "devtools/DebugAttribute.h"
#include "engine/physics/SphereBody.h"
#include "foundation/EnumNames.h"
#include "foundation/FormatText.h"
#include "table/V2Ball.h"

namespace Ordova {

std::vector<DebugAttribute> DebugAttribute::Of(const Engine::SceneObject &object) {
    std::vector<DebugAttribute> found;
    const auto add = [&found](const char *name, auto value) { found.push_back({name, value}); };
    if (const Engine::Ref<V2Ball> ball = object.Find<V2Ball>()) {
        // The lambda holds its own copy of the reference, since the local one is gone when the
        // value is read.
        add("ID", [ball] { return std::to_string(ball->ID); });
        add("State", [ball] { return std::string(NameOfMember(ball->State())); });
    }
    if (const Engine::Ref<Engine::SphereBody> body = object.Find<Engine::SphereBody>()) {
        add("Speed", [body] { return FormatText("{0:n2}", Engine::Length(body->Velocity())); });
        add("Spin", [body] { return FormatText("{0:n2}", Engine::Length(body->AngularVelocity())); });
        add("IsSleeping", [body] { return std::string(body->IsSleeping() ? "True" : "False"); });
    }
    return found;
}

} // namespace Ordova
