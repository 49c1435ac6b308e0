#pragma once

// Who answers what: one source file a subject.
namespace OrdovaServer {
class Answers;

void OpenAccounts(Answers &answers);
void OpenCatalogue(Answers &answers);
void OpenDuels(Answers &answers);
void OpenFriends(Answers &answers);
void OpenChallenges(Answers &answers);
void OpenItems(Answers &answers);
void OpenMail(Answers &answers);
void OpenMatchmaking(Answers &answers);
void OpenMinigames(Answers &answers);
void OpenMissions(Answers &answers);
void OpenNews(Answers &answers);
void OpenPayments(Answers &answers);
void OpenPlayers(Answers &answers);
void OpenPresence(Answers &answers);
void OpenRankings(Answers &answers);
void OpenReferrals(Answers &answers);
void OpenResults(Answers &answers);
void OpenSeason(Answers &answers);
void OpenShop(Answers &answers);
void OpenStatistics(Answers &answers);
void OpenTournaments(Answers &answers);
void OpenTrophies(Answers &answers);
void OpenTutorial(Answers &answers);
void OpenVideos(Answers &answers); // after all that add to what a match brings

void OpenAll(Answers &answers); // all of the above

} // namespace OrdovaServer
