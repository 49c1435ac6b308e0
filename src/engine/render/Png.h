#pragma once
#include "engine/ui/Picture.h"
#include <filesystem>

namespace Engine {

// Throws when the file can't be written. Read them with Picture::Load.
void WritePng(const std::filesystem::path &file, const Picture &picture);

} // namespace Engine
