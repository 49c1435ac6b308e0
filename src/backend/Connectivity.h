#pragma once
#include "backend/RootService.h"

namespace Ordova {

// Finds out again and again whether the player is online, by a small text that can always be had. Once he is
// logged in, a server at home that doesn't start counts as one that doesn't answer.
class Connectivity : public RootService<Connectivity> {
public:
    bool IsOffline = false;         // three attempts in a row failed, and none has worked since
    int TotalWebExceptionCount = 0; // attempts that failed since the last that worked

    bool HasNetwork() const; // a way to the backend, as far as this device itself can tell

    // In so many seconds, and then always after as many: 5 while all is well, 1 after any failure.
    void SetRepeatTimerWithCheckInternet(double seconds);

    void OnCreate() override;
    void OnFrame() override;

private:
    void CheckInternet();
    void Count(bool isOnline);

    double mNext = 1, mPeriod = 5; // seconds of real time
    bool mIsAsking = false;
};

} // namespace Ordova
