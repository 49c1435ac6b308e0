#include "backend/contracts/AccountData.h"
#include "server/Subjects.h"
#include "server/World.h"

// What games report for an operator's statistics. This server keeps none of it.
namespace OrdovaServer {
using namespace OrdovaService;

template <class Answer, class Request>
static Answer Heard(Visit &, const Request &) {
    return {};
}

void OpenStatistics(Answers &answers) {
    answers.On(Calls::LogRoomLoadTime, &Heard<Nothing, double>);
    answers.On(Calls::LogAnalytics, [](Visit &, const CustomAnalyticsDataRequest &) { return true; });
}

} // namespace OrdovaServer
