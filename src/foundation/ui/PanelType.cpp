#include "foundation/ui/PanelType.h"
#include "foundation/EnumNames.h"

namespace Ordova {
inline namespace UI {

std::string NameOf(PanelType type) {
    return std::string(NameOfMember(type));
}

} // namespace UI
} // namespace Ordova
