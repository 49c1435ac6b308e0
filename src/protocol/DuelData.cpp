/*
 * Lists the fields of the messages that arrange a duel. DuelId ties them together: the challenger
 * gets it in DuelResponse, the friend in DuelRequestFromUser, and the friend's answer returns it.
 */
#include "protocol/DuelData.h"
#include "engine/storage/Record.h"

namespace OrdovaService {

void DuelRequestToUser::List(Engine::RecordFields &fields) {
    using R = DuelRequestToUser;
    fields.Add<&R::OpponentId, &R::GameType, &R::MainVersion, &R::SubVersion, &R::Type>();
}

void DuelResponse::List(Engine::RecordFields &fields) {
    fields.Add<&DuelResponse::DuelId>();
}

void DuelRequestFromUser::List(Engine::RecordFields &fields) {
    using R = DuelRequestFromUser;
    fields.Add<&R::FromUserId, &R::FromUserName, &R::GameType, &R::DuelId, &R::Elo>();
}

// Accepted starts as false, so an answer left unfilled declines.
void DuelResponseRequest::List(Engine::RecordFields &fields) {
    using R = DuelResponseRequest;
    fields.Add<&R::DuelId, &R::Accepted, &R::MainVersion, &R::SubVersion>();
}

} // namespace OrdovaService
