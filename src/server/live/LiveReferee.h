#pragma once
#include "foundation/MatchKinds.h"
#include "protocol/live/RuleRecords.h"
#include <array>

// Judges what devices say, by itself and against each other.
namespace OrdovaServer::LiveReferee {

bool IsPossible(const OrdovaNetwork::HitBallData &shot); // with any cue
bool IsPossible(const OrdovaNetwork::CueSyncData &pose);

// Two devices' words on the same event. Do balls and judges agree? From here on both are of this table.
bool Agree(const OrdovaNetwork::RuleRecord &a, const OrdovaNetwork::RuleRecord &b);
// A device's word, and that of the judge who played the shot himself.
bool IsTrue(const OrdovaNetwork::RuleRecord &said, const OrdovaNetwork::RuleRecord &own);
// Of two that don't agree: who saw what really happened? -1: neither more than the other.
int WhoIsRight(const std::array<OrdovaNetwork::RuleRecord, 2> &said, const OrdovaNetwork::RuleRecord &own);

} // namespace OrdovaServer::LiveReferee
