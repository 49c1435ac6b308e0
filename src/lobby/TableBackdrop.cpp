#include "lobby/TableBackdrop.h"
#include "engine/core/World.h"
#include "engine/platform/Screen.h"
#include "engine/render/Camera.h"
#include "engine/render/Renderer.h"
#include "engine/ui/Interface.h"
#include "table/ShadowCaster.h"
#include "table/TableGeometry.h"
#include "table/look/TableLook.h"
#include <algorithm>
#include <cmath>

namespace Ordova {
using Engine::Vector2;
using Engine::Vector3;

namespace {
struct Lying {
    int Id;        // V2Ball::ID
    Vector2 Place; // metres from the middle of the table
};

std::vector<Lying> BallsOf(GameType type) {
    if (IsPocketless(type)) return {{0, {-0.42, -0.16}}, {1, {0.62, 0.30}}, {2, {0.26, -0.10}}};
    if (IsPool(type)) {
        const Vector2 places[] = {{-0.48, 0.10}, {0.64, -0.06},  {0.75, 0.02},  {0.16, -0.12},
                                  {0.70, 0.16},  {0.42, 0.34},   {0.90, -0.22}, {-0.14, 0.40},
                                  {0.78, -0.09}, {0.86, 0.13},   {0.32, -0.38}, {1.05, 0.30},
                                  {0.54, 0.12},  {-0.72, -0.33}, {0.05, 0.22},  {0.98, 0.01}};
        std::vector<Lying> balls;
        for (int i = 0; i < (type == GameType::NineBall ? 10 : 16); ++i)
            balls.push_back({i, {places[i].x, -places[i].y}});
        return balls;
    }
    const TableGeometry &table = TableGeometry::Of(type);
    const double length = table.Length * table.RenderScale / 2,
                 ball = table.BallRadius * table.RenderScale * 2;
    std::vector<Lying> balls{{0, {-0.62, -0.10}},
                             {19, {-length + 0.737, 0.292}},
                             {21, {-length + 0.737, -0.292}},
                             {18, {-length + 0.737, 0}},
                             {17, {0, 0}},
                             {20, {length / 2, 0}},
                             {16, {length - 0.324, 0}}};
    const Vector2 loose[] = {{0.52, -0.36}, {0.36, 0.20},  {1.05, 0.34},
                             {1.28, -0.30}, {0.80, -0.44}, {1.22, 0.10}};
    int id = 0;
    for (const Vector2 &place : loose) balls.push_back({++id, place});
    if (type == GameType::Snooker)
        for (int row = 1; row < 4; ++row) // what the break left of the pack
            for (int i = 0; i <= row; ++i)
                balls.push_back(
                    {++id, {length / 2 + ball * (1.1 + row * 0.87), (i - row / 2.) * ball * 1.005}});
    return balls;
}

// Every eighth pixel, blurred by a box three times, and darkened.
Engine::PicturePtr Blur(const Engine::Picture &sharp) {
    constexpr int step = 8, reach = 7;
    constexpr float light = 0.85f;
    const int width = sharp.Width / step, height = sharp.Height / step;
    std::vector<float> now(size_t(width) * height * 3), next(now.size());
    for (int y = 0; y < height; ++y)
        for (int x = 0; x < width; ++x)
            for (int c = 0; c < 3; ++c) {
                float sum = 0;
                for (int i = 0; i < step * step; ++i)
                    sum +=
                        sharp.Pixels[(size_t(y * step + i / step) * sharp.Width + x * step + i % step) * 4 +
                                     c];
                now[(size_t(y) * width + x) * 3 + c] = sum / (step * step);
            }
    for (int pass = 0; pass < 6; ++pass) {
        const bool across = pass % 2;
        for (int y = 0; y < height; ++y)
            for (int x = 0; x < width; ++x)
                for (int c = 0; c < 3; ++c) {
                    float sum = 0;
                    for (int k = -reach; k <= reach; ++k) {
                        const int fromX = across ? std::clamp(x + k, 0, width - 1) : x;
                        const int fromY = across ? y : std::clamp(y + k, 0, height - 1);
                        sum += now[(size_t(fromY) * width + fromX) * 3 + c];
                    }
                    next[(size_t(y) * width + x) * 3 + c] = sum / (2 * reach + 1);
                }
        std::swap(now, next);
    }
    auto blurred = std::make_shared<Engine::Picture>();
    blurred->Width = width;
    blurred->Height = height;
    for (size_t i = 0; i < now.size(); i += 3) {
        for (int c = 0; c < 3; ++c) blurred->Pixels.push_back(uint8_t(now[i + c] * light));
        blurred->Pixels.push_back(255);
    }
    return blurred;
}
} // namespace

Engine::SceneObject &TableBackdrop::Build(GameType type) {
    Engine::SceneObject &scene = gameObject().Child("Backdrop", false);
    Engine::SceneObject &room = scene.Child("Room");
    BuildRoomLook(room, type);
    room.FindChild("TableLamp")->SetActive(false); // a corner of it would hang into a tablet's picture
    BuildTableLook(scene.Child("Table"), type);
    const TableGeometry &table = TableGeometry::Of(type);
    const double radius = table.BallRadius * table.RenderScale;
    for (const Lying &ball : BallsOf(type)) {
        Engine::SceneObject &drawn = scene.Child("Ball");
        DressBall(drawn, type, ball.Id);
        drawn.Transform.LocalPosition = {ball.Place.x, radius, ball.Place.y};
        drawn.Transform.LocalRotation =
            Engine::FromEuler({-35. - 14 * (ball.Id % 3), -77. + 29 * (ball.Id % 4), 0});
        Engine::SceneObject &shadow = drawn.Find<ShadowCaster>()->ShadowTemplate(scene);
        shadow.Transform.LocalPosition = {ball.Place.x, shadow.Transform.LocalPosition.y, ball.Place.y};
    }
    scene.Child("Camera").Add<Engine::Camera>([](Engine::Camera &camera) { camera.FieldOfView = 33; });
    PlaceEye(scene, type);
    return scene;
}

// The table clears the missions at the right, and its near corner ends above the ways to play. They leave it
// less room on a phone, and more on a tablet.
void TableBackdrop::PlaceEye(Engine::SceneObject &scene, GameType type) const {
    const TableGeometry &table = TableGeometry::Of(type);
    const double length = table.Length * table.RenderScale / 2, width = table.Width * table.RenderScale / 2;
    const double wide = World().Get<Engine::Screen>().Aspect() / Engine::Camera::NarrowestAspect - 1,
                 low = std::max(wide, wide / 2);
    const double away = (IsSnooker(type) ? 1.15 : 1.4) * (1 + 0.7 * low);
    Engine::Transform &eye = scene.FindChild("Camera")->Transform;
    eye.LocalPosition = Vector3(-1.55 * length, 0.46, -1.9 * width) * away;
    eye.LookAt({-0.236 * length, -0.118 * length - 0.45 * low, -0.976 * width});
}
void TableBackdrop::OnCreate() {
    World().Get<Engine::Screen>().Changed.Add(Engine::Ref<Engine::Component>(this), [this] {
        for (auto &[type, table] : mTables)
            if (table) PlaceEye(*table, type);
    });
}

void TableBackdrop::Show(GameType type) {
    for (auto &[other, table] : mTables)
        if (other != type && table) table->SetActive(false);
    Engine::Ref<Engine::SceneObject> &table = mTables[type];
    if (!table) table = Build(type);
    table->SetActive(true);
    mShown = type;
}
void TableBackdrop::SetDrawn(bool drawn) {
    gameObject().SetActive(drawn);
}

Engine::PicturePtr TableBackdrop::Blurred() {
    auto *renderer = World().Try<Engine::Renderer>();
    const Engine::Screen &screen = World().Get<Engine::Screen>();
    const bool known = mBlurred.Picture && mBlurred.Type == mShown && mBlurred.Width == screen.Width() &&
                       mBlurred.Height == screen.Height();
    if (!renderer || known) return mBlurred.Picture;
    auto &interface = World().Get<Engine::Interface>();
    interface.Hidden = true;
    renderer->Draw();
    interface.Hidden = false;
    mBlurred = {Blur(renderer->ReadPicture()), mShown, screen.Width(), screen.Height()};
    return mBlurred.Picture;
}

} // namespace Ordova
