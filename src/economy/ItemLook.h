#pragma once
#include "protocol/RewardData.h"
#include <chrono>
#include <optional>
#include <string>

namespace Engine {
class Icon;
class Text;
class Widget;
} // namespace Engine

// How things to own are shown, the same on every screen. They fill what a layout's `exhibit` and `charges`
// are made of.
namespace Ordova::ItemLook {

// Behind its picture; none: nothing is there.
void LightStage(Engine::Widget &stage, std::optional<OrdovaService::ItemRarityType> rarity);
void LightStage(Engine::Widget &stage, const OrdovaService::ItemDetailData &reward); // money is common
// The battery: nearly empty up to 14 charges, full from 50 on.
void ShowCharges(Engine::Widget &tag, Engine::Icon &battery, Engine::Text &charges, int amount);
std::string TimeLeftText(std::chrono::minutes left); // "2d 3h 14m", of what is owned for a while

} // namespace Ordova::ItemLook
