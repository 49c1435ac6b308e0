#include "protocol/RewardData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void TrophyItemData::List(Engine::RecordFields &fields) {
    using R = TrophyItemData;
    fields.Add<&R::Name, &R::Description, &R::LastGivenDate, &R::EarnedCount, &R::EarnDescription,
               &R::TrophyType>();
}

void ItemDetailData::List(Engine::RecordFields &fields) {
    using R = ItemDetailData;
    fields.Add<&R::ItemData, &R::TrophyItemData, &R::ChipAmount, &R::GoldAmount, &R::StarAmount,
               &R::XPAmount>();
}

void LevelUpData::List(Engine::RecordFields &fields) {
    using R = LevelUpData;
    fields.Add<&R::OldLevel, &R::NewLevel, &R::StarsGained, &R::FinalStarAmount>();
}

void WonRoundData::List(Engine::RecordFields &fields) {
    fields.Add<&WonRoundData::TierIndex, &WonRoundData::RoundIndex>();
}

void RankUpData::List(Engine::RecordFields &fields) {
    fields.Add<&RankUpData::OldRank, &RankUpData::NewRank>();
}

} // namespace OrdovaService
