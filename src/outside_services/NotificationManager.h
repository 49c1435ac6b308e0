#pragma once
#include "backend/RootService.h"
#include "engine/ui/Picture.h"
#include "views/Notification.h"
#include <deque>

namespace Ordova {
inline namespace UI {

// Texts are shown as they are given: localize them before.
struct NotificationData {
    std::string Header, Description;
    Engine::PicturePtr NotifSprite = nullptr;
    bool ShowAtUpperRight = false; // else at the lower left
};

// Tells something in passing, in the lobby and in matches: a small panel comes in from the side, stays a
// moment and goes. It takes no touches. One at a time; others wait, and each keeps its own corner.
//
//     World().Get<NotificationManager>().ShowNotification({header, description, picture});
class NotificationManager : public RootService<NotificationManager> {
public:
    static constexpr double ShowDuration = 3, SlideDuration = 0.25; // seconds of real time

    void ShowNotification(NotificationData notificationData);
    void DropAll();                     // the one that shows, too: what they tell of is over
    void SetRightCovered(bool covered); // something to answer lies there: what belongs there waits for it
    const Views::Notification *Shown() const { return mIsShowing ? &mView : nullptr; }

private:
    void CheckIfNotificationExist();
    bool MustWait() const; // the first one
    void End();
    void Interrupt();
    void Slide(bool in, std::function<void()> done);

    Views::Notification mView;                         // made with the first one
    std::deque<NotificationData> mNotificationsToShow; // the first one may show
    bool mIsShowing = false, mIsRightCovered = false;
    uint64_t mMovement = 0;
};

} // namespace UI
} // namespace Ordova
