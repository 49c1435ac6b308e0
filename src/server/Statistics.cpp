#include "protocol/AccountData.h"
#include "server/Subjects.h"
#include "server/World.h"

// What games report for an operator's statistics. This server keeps none of it.
namespace OrdovaServer {
using namespace OrdovaService;

void OpenStatistics(Answers &answers) {
    answers.On(Calls::LogRoomLoadTime, [](Visit &, double) { return Nothing(); });
    answers.On(
        Calls::LogAnalytics, [](Visit &, const CustomAnalyticsDataRequest &) { return true; },
        Answers::From::Anybody); // also how players choose to log in
}

} // namespace OrdovaServer
