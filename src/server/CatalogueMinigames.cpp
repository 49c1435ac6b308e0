/*
 * Fills the catalogue's hi-lo ladders and its lucky spin pack from one tuned file. ReadMinigames
 * takes the settings first, since both games need a number from them, then appends what the rows
 * of each table describe. Checks on a single row throw inside Each, which adds the line to the
 * message; checks on a whole table follow after its last row.
 */
#include "server/CatalogueFiles.h"
#include <algorithm>

// The small games: what they cost, and what they bring.
namespace OrdovaServer {
using namespace OrdovaService;
using Ordova::PriceType;

namespace {

struct MinigameSettings {
    int CashOutInterval = 0, SpinPrice = 0;
    static void List(Engine::RecordFields &fields) {
        fields.Add<&MinigameSettings::CashOutInterval, &MinigameSettings::SpinPrice>();
    }
};
struct HiLoRow {
    int Place = 0, Entry = 0, Another = 0;
    std::vector<int> Prizes;
    static void List(Engine::RecordFields &fields) {
        fields.Add<&HiLoRow::Place, &HiLoRow::Entry, &HiLoRow::Another, &HiLoRow::Prizes>();
    }
};
struct LuckySpinRow {
    std::string Prize;
    int Weight = 0;
    static void List(Engine::RecordFields &fields) {
        fields.Add<&LuckySpinRow::Prize, &LuckySpinRow::Weight>();
    }
};

// Each prize is compared with the one before it, so equal neighbours fail too. The ladder 500,
// 900, 2000 passes; 500, 1500 fails, because 1500 is no whole thousand. An empty list passes here
// and is caught by the count that ends the hi-lo part.
void ExpectLadder(const std::vector<int> &prizes) {
    for (size_t i = 0; i < prizes.size(); ++i)
        if (prizes[i] < 1 || (i && prizes[i] <= prizes[i - 1]) || (prizes[i] > 999 && prizes[i] % 1000))
            throw Wrong("prizes rise, and above 999 they are whole thousands");
}

} // namespace

void ReadMinigames(DataFile &file, Catalogue &catalogue) {
    const auto settings = file.Settings<MinigameSettings>();
    if (settings.CashOutInterval < 1) throw Wrong("a prize takes a right guess at least");
    HighLowData &hiLo = catalogue.MiniGames.HighLowData;
    hiLo.CashOutInterval = settings.CashOutInterval;
    file.Each<HiLoRow>("HiLo", [&](const HiLoRow &row) {
        auto &packets = hiLo.HighLowPackets;
        if (row.Place != int(packets.size()) || row.Place > 3)
            throw Wrong("places follow each other from 0 to 3");
        // An entry price of 0 closes the table: a row after it is refused whatever its own price.
        if (!packets.empty() && !packets.back().EntryPrice) throw Wrong("the free one comes last");
        ExpectLadder(row.Prizes);
        HighLowPacketData &packet = packets.emplace_back();
        packet.Index = row.Place;
        packet.EntryPrice = row.Entry;
        packet.RenewPriceType = PriceType::Gold;
        packet.RenewPrice = row.Another;
        for (const int chips : row.Prizes)
            packet.HighLowPacketSteps.push_back(
                {int(packet.HighLowPacketSteps.size()), {.ChipAmount = chips}});
    });
    // The number of places is known only after the last row. With four of them, each ladder needs
    // four prizes or more.
    for (const HighLowPacketData &packet : hiLo.HighLowPackets)
        if (packet.HighLowPacketSteps.size() < hiLo.HighLowPackets.size())
            throw Wrong("hi-lo: each place needs as many prizes as there are places");

    LuckySpinPackData &pack = catalogue.MiniGames.LuckySpinData.LuckySpinPacks.emplace_back();
    pack.Name = "LuckySpin";
    pack.LuckySpinPackId = GuidOf("lucky spin");
    pack.PackType = LuckySpinPackType::NewPack;
    pack.PriceAmount = settings.SpinPrice;
    file.Each<LuckySpinRow>("LuckySpin", [&](const LuckySpinRow &row) {
        if (row.Weight < 1) throw Wrong("a weight is 1 at least");
        LuckySpinItemData &prize = pack.Items.emplace_back();
        prize.ItemDetailData = RewardForAnybody(catalogue, row.Prize);
        prize.ViewIndex = prize.SpinIndex = int(pack.Items.size()) - 1;
        // The index is part of the text, so two rows with the same prize differ in it; moving a
        // row changes the text that its id is made from.
        prize.LuckSpinItemId = GuidOf("lucky spin " + std::to_string(prize.SpinIndex) + " " + row.Prize);
        prize.Weight = row.Weight;
    });
    if (pack.Items.empty()) throw Wrong("the lucky spin has no prize");
}

} // namespace OrdovaServer
