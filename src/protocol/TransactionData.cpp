#include "protocol/TransactionData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void BaseTransactionResponse::List(Engine::RecordFields &fields) {
    using R = BaseTransactionResponse;
    fields.Add<&R::FinalChips, &R::FinalGolds, &R::FinalStars>();
}

} // namespace OrdovaService
