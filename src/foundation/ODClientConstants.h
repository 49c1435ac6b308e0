#pragma once
#include <filesystem>
#include <string>

// Fixed values of the client alone.
namespace Ordova::ODClientConstants {
constexpr int ReconnectAttemptCount = 1, SecondsToReconnect = 45;

// Which version of the game this is: the text in content/version.txt. Keys that begin anew with each version
// hold it.
const std::string &Version();

// Names the user for logins that only pretend, in developers' builds.
std::filesystem::path SimulatedUserIdPath();
} // namespace Ordova::ODClientConstants
