#include "foundation/Phrases.h"
#include "foundation/Extensions.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"

namespace Ordova {

std::string Asked(std::string_view text) {
    return FormatText(Say("ID_XAsked"), text);
}
std::string Exclaimed(std::string_view text) {
    return FormatText(Say("ID_XExclaimed"), text);
}
std::string Labelled(std::string_view label, std::string_view value) {
    return std::string(OtherExtensions::Trim(FormatText(Say("ID_XLabelled"), label, value)));
}

} // namespace Ordova
