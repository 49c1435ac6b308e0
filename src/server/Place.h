#pragma once
#include <string>

namespace OrdovaServer {

// Where a player is. A backend on the net concludes that from his address; here he sits at the server's
// machine.
struct Place {
    std::string Region; // "DE"; empty: unknown
    int HoursFromUtc = 0;
};

Place PlaceOfThisMachine(); // by its clock's zone

} // namespace OrdovaServer
