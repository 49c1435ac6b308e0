#pragma once
#include "backend/contracts/ItemData.h"
#include <vector>

// What the backend tells a client once, after the login.
namespace OrdovaService {

struct LoginData {
    std::string Token;
    int AssetBundleVersion = 0; // of the cue models
};

struct GameData {
    std::optional<int> LastCameraSetting; // the aim camera that the player chose: 1 top, 2 focus
    std::vector<DivisionData> Divisions;
};

} // namespace OrdovaService
