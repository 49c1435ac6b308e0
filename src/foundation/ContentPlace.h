#pragma once
#include "foundation/VantikBehaviour.h"
#include <functional>
#include <string>

namespace Ordova {

// Knows where all lies that the game fetches without a login: pictures, models and tables. Sits beside the
// connection, which fills it.
class ContentPlace : public VantikBehaviour {
public:
    std::function<std::string()> Host; // an address that ends with "/"; empty: there is none
};

} // namespace Ordova
