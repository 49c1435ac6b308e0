#include "season/HiLoBetButtons.h"
#include "backend/HelperManager.h"
#include "backend/PictureUrls.h"
#include "engine/core/World.h"
#include "engine/ui/Interface.h"
#include "foundation/EnumNames.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "foundation/Phrases.h"
#include "foundation/ui/RemotePictures.h"
#include "player_ui/Money.h"
#include "views/Looks.h"

namespace Ordova {
inline namespace UI {

namespace {
enum class JackpotSizes { Small, Big, Mega, Tiny }; // by a packet's index

VirtualCurrencySizeType PileOf(JackpotSizes size) {
    using enum VirtualCurrencySizeType;
    return size == JackpotSizes::Tiny    ? Small
           : size == JackpotSizes::Small ? Medium
           : size == JackpotSizes::Big   ? Large
                                         : ExtraLarge;
}
} // namespace

std::string HiLoBetButtons::NameOf(const OrdovaService::HighLowPacketData &packet) {
    return "ID_" + std::string(NameOfMember(JackpotSizes(packet.Index))) + "Jackpot";
}

HiLoBetButtons &HiLoBetButtons::Make(Engine::SceneObject &place,
                                     const OrdovaService::HighLowPacketData &packet) {
    const Views::HiLoPacket view(place);
    auto &bet = view.Root->Object().Add<HiLoBetButtons>([&](HiLoBetButtons &self) {
        self.View = view;
        self.Packet = packet;
    });
    const bool isFree = !packet.EntryPrice;
    view.Root->Object().Add<RemotePictures>().ShowAlways(
        *view.Picture, HelperManager::GetImageUrl(HelperManager::GetVirtualCurrencyImageName(
                           PileOf(JackpotSizes(packet.Index)), PriceType::Chip)));
    view.Jackpot->SetKey(NameOf(packet));
    const int top =
        packet.HighLowPacketSteps.empty() ? 0 : packet.HighLowPacketSteps.back().ItemDetailData.ChipAmount;
    view.Prize->SetText(Labelled(Say("ID_Prize"), FormatText("{0:n0}", top)));
    view.Play->Object().SetActive(!isFree);
    view.FreePlay->Object().SetActive(isFree);
    view.Play->NameText()->SetText(Money::Amount(packet.EntryPrice));
    view.Coin->IsChip = packet.EntryPriceType == PriceType::Chip;
    const Engine::Ref<Engine::Component> self = &bet;
    // A pad chooses by selecting; its button then plays what is chosen.
    const auto isByPad = [&bet] { return bet.World().Get<Engine::Interface>().ShowsSelection(); };
    view.Root->Events().Selected.Add(self, [&bet, isByPad] {
        if (isByPad() && !bet.View.Root->On) bet.Chosen(bet.Packet.Index);
    });
    view.Root->Clicked.Add(self,
                           [&bet, isByPad] { (isByPad() ? bet.Played : bet.Chosen)(bet.Packet.Index); });
    for (Engine::Button *play : {static_cast<Engine::Button *>(&*view.Play), &*view.FreePlay}) {
        play->Clicked.Add(self, [&bet] { bet.Played(bet.Packet.Index); });
        play->Navigation.Mode = Engine::NavigationMode::None;
    }
    return bet;
}

void HiLoBetButtons::SetChosen(bool isChosen) {
    View.Root->On = isChosen;
    View.Play->SetLook(Looks::Primary, isChosen);
}

} // namespace UI
} // namespace Ordova
