#pragma once
#include <chrono>
#include <string>

namespace Engine {
class RecordFields;
}

// What every record that the backend sends or receives is made of. A record lists its fields once, in List:
// see engine/storage/Record.h. Texts named after a text key are translated on the device.
namespace OrdovaService {

using Guid = std::string; // 36 characters, lower case
inline const Guid NoGuid = "00000000-0000-0000-0000-000000000000";
using DateTime = std::chrono::system_clock::time_point; // UTC

} // namespace OrdovaService
