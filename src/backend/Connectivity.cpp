/*
 * Keeps an online flag up to date by fetching a small text again and again. OnFrame is the clock:
 * when the time has come it starts CheckInternet, and the answer goes to Count, which keeps the
 * tally and sets the time of the next attempt. An exception in the request pipeline isn't counted
 * itself but only brings the next attempt nearer.
 */
#include "backend/Connectivity.h"
#include "backend/RequestPipeline.h"
#include "backend/ServerAtHome.h"
#include "backend/WebConfig.h"
#include "engine/net/HttpClient.h"
#include "foundation/Logger.h"
#include <ifaddrs.h>
#include <net/if.h>

namespace Ordova {

constexpr double PeriodOnline = 5, PeriodAfterFailure = 1; // seconds
constexpr int FailuresUntilOffline = 3;

bool Connectivity::HasNetwork() const {
    if (World().Get<WebConfig>().IsOnThisMachine()) return true;
    ifaddrs *all = nullptr;
    if (getifaddrs(&all)) return true; // can't tell
    bool found = false;
    // An entry can lack an address, so that is tested first. AF_PACKET entries describe the bare
    // link and would count a device that has no IP address yet.
    for (const ifaddrs *one = all; one; one = one->ifa_next)
        found |= one->ifa_addr && (one->ifa_flags & IFF_RUNNING) && !(one->ifa_flags & IFF_LOOPBACK) &&
                 one->ifa_addr->sa_family != AF_PACKET;
    freeifaddrs(all);
    return found;
}

void Connectivity::OnCreate() {
    RootService::OnCreate();
    // The initial value 1 is a delay; adding the clock turns it into a point in time.
    mNext += World().RealTime();
    World().Get<RequestPipeline>().OnException.Add(
        this, [this](const std::string &) { SetRepeatTimerWithCheckInternet(PeriodAfterFailure); });
}

void Connectivity::SetRepeatTimerWithCheckInternet(double seconds) {
    mPeriod = seconds;
    mNext = World().RealTime() + seconds;
}

void Connectivity::OnFrame() {
    if (World().RealTime() < mNext || mIsAsking || World().Get<WebConfig>().CrossDomainHost.empty()) return;
    mNext = World().RealTime() + mPeriod;
    if (World().Get<ServerAtHome>().IsKnown())
        CheckInternet();
    else if (!World().Get<RequestPipeline>().Token.empty())
        Count(false);
}

void Connectivity::CheckInternet() {
    if (!HasNetwork()) return Count(false);
    mIsAsking = true;
    Engine::HttpRequest probe{World().Get<WebConfig>().CrossDomainHost, {}, {}, PeriodOnline};
    probe.MostMoves = 0; // networks that ask for a login send it to their own pages
    World().Get<Engine::HttpClient>().Get(this, std::move(probe), [this](const Engine::HttpAnswer &answer) {
        mIsAsking = false;
        if (answer.Status == 0) World().Get<ServerAtHome>().Start();
        // A login page that answers with success still fails here, as it lacks the word.
        Count(answer.Succeeded() && answer.Body.find("policy") != std::string::npos);
    });
}

void Connectivity::Count(bool isOnline) {
    TotalWebExceptionCount = isOnline ? 0 : TotalWebExceptionCount + 1;
    // One success is enough to go online, while failures one and two leave the flag as it was.
    if (isOnline || TotalWebExceptionCount >= FailuresUntilOffline) IsOffline = !isOnline;
    Logger::Log("Internet is " + std::string(isOnline ? "on" : "off"), LogLevel::Debug_4);
    SetRepeatTimerWithCheckInternet(isOnline ? PeriodOnline : PeriodAfterFailure);
}

} // namespace Ordova
