#include "foundation/ui/PanelType.h"
#include "foundation/EnumNames.h"

namespace Ordova::inline UI {

std::string NameOf(PanelType type) {
    return std::string(NameOfMember(type));
}

} // namespace Ordova::inline UI
