#pragma once
#include "foundation/EnumNames.h"
#include <string>

namespace Ordova {

// What players of a match can say at a tap, in this order. The text key travels, so that each reads his own
// language.
enum class QuickChatMessage {
    HelloWishGoodLuck,
    GoodGame,
    Goodbye,
    OpsSorry,
    LetsPlayAgain,
    NiceShot,
    NiceCueStick,
    SoLucky,
    EpicGame,
    ThatWasAmazing,
    NiceTry,
    Thanks,
    Hehe,
    Close,
    Unlucky,
    BestShotEver,
    YouAreAwesome
};
constexpr int QuickChatMessages = 17;

inline std::string KeyOf(QuickChatMessage message) {
    return "ID_" + std::string(NameOfMember(message));
}

} // namespace Ordova
