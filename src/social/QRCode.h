#pragma once
#include "engine/ui/Picture.h"
#include <optional>

// Square codes that cameras read.
namespace Ordova::QRCode {

Engine::PicturePtr Encode(const std::string &text); // dark on nothing: put it on a light ground
// The text of a code anywhere in a picture, however it is turned. Takes its time with a large one.
std::optional<std::string> Decode(const Engine::Picture &picture);

} // namespace Ordova::QRCode
