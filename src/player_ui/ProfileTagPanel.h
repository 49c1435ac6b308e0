#pragma once
#include "engine/ui/Text.h"
#include "foundation/ui/Avatar.h"

namespace OrdovaService {
struct PlayerDetailData;
struct UserData;
} // namespace OrdovaService
namespace Ordova {
inline namespace UI {

// Who somebody is: name, level, picture and flag, as many screens show them. Made from the widgets of a
// layout; what that lacks stays empty:
//
//     ProfileTagPanel{View.Name, View.Level, View.Face, View.Flag}.InitData(user);
//
// The face's object, or one above it, has the RemotePictures that fetch them.
struct ProfileTagPanel {
    Engine::Ref<Engine::Text> NameText, LevelText;
    Engine::Ref<Avatar> ProfileTexture;
    Engine::Ref<Engine::Image> FlagTexture; // hidden when he doesn't show it

    void InitData(const OrdovaService::PlayerDetailData &player) const;
    void InitData(const OrdovaService::UserData &player) const;
    // Somebody's picture alone, where there is room for a large one. A guest's, when he has none.
    static void ShowFace(Engine::Image &image, const std::string &imageUrl);
    static OrdovaService::PlayerDetailData DetailOf(const OrdovaService::UserData &player);
    void SetField(const std::string &name, Engine::PicturePtr picture) const; // none: initials
};

} // namespace UI
} // namespace Ordova
