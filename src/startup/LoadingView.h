#pragma once
#include "foundation/ui/VantikPanel.h"
#include "views/Loading.h"

namespace Ordova {
inline namespace UI {

// What is seen while the game starts: its name, a tip, and what is going on.
class LoadingView : public VantikPanel {
public:
    Views::Loading View;

    void OnCreate() override;
    void OnFrame() override;
    void SetStatus(const char *key); // of its text; "": nothing is waited for
    void SetProgress(double share);
    void ShowLogins(bool shown); // the ways to log in, in place of what is going on

private:
    double mSince = 0; // real time
    bool mIsWaiting = true;
};

} // namespace UI
} // namespace Ordova
