#pragma once

// Who answers what: one source file a subject.
namespace OrdovaServer {
class Answers;

void OpenAccounts(Answers &answers);
void OpenCatalogue(Answers &answers);
void OpenItems(Answers &answers);
void OpenMatchmaking(Answers &answers);
void OpenMissions(Answers &answers);
void OpenPlayers(Answers &answers);
void OpenResults(Answers &answers);
void OpenStatistics(Answers &answers);
void OpenTournaments(Answers &answers);

void OpenAll(Answers &answers); // all of the above

} // namespace OrdovaServer
