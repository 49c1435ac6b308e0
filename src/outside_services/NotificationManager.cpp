/*
 * Shows queued notifications one after another on a single panel, which is built once and then
 * reused. CheckIfNotificationExist fills it from the front of the queue; it slides in, stands and
 * slides out, each movement starting the next through its callback. The entry leaves the queue
 * only after sliding out, so one that was interrupted is shown again from the start.
 */
#include "outside_services/NotificationManager.h"
#include "engine/ui/Interface.h"
#include "engine/ui/Tween.h"
#include <utility>

namespace Ordova {
inline namespace UI {
constexpr int AboveScreens = 500;                  // canvases
constexpr float BelowButtons = 130, AtCorner = 40; // units from the edge

void NotificationManager::ShowNotification(NotificationData notificationData) {
    mNotificationsToShow.push_back(std::move(notificationData));
    if (!mIsShowing) CheckIfNotificationExist();
}

void NotificationManager::CheckIfNotificationExist() {
    // If the first one must wait, all behind it wait too, even those for the other corner.
    if (mNotificationsToShow.empty() || MustWait()) return;
    const NotificationData &data = mNotificationsToShow.front();
    if (!mView.Root) {
        Engine::Canvas &canvas = World().Get<Engine::Interface>().MakeCanvas("Notifications", AboveScreens);
        canvas.ReceivesTouches = canvas.StartsByKeys = false;
        mView = Views::Notification(canvas.Object());
    }
    mView.Header->SetText(data.Header);
    mView.Description->SetText(data.Description);
    mView.Picture->Picture = data.NotifSprite;
    mView.Picture->Object().SetActive(data.NotifSprite != nullptr);
    mView.Panel->Place.Across = data.ShowAtUpperRight ? Engine::Align::End : Engine::Align::Start;
    mView.Panel->Place.Down = data.ShowAtUpperRight ? Engine::Align::Start : Engine::Align::End;
    mView.Panel->Place.Y = data.ShowAtUpperRight ? BelowButtons : AtCorner;
    mView.Root->Object().SetActive(true);
    mIsShowing = true;
    Slide(true, [this] {
        // A tween that moves nothing serves as the timer. Its id goes into mMovement, so Interrupt
        // can stop this phase like the slides.
        mMovement = Engine::Tween::Run(
            *this, ShowDuration, [](double) {},
            [this] {
                Slide(false, [this] {
                    End();
                    // Must come before the next check, or the same one would be shown again.
                    mNotificationsToShow.pop_front();
                    CheckIfNotificationExist();
                });
            });
    });
}
void NotificationManager::End() {
    mView.Root->Object().SetActive(false);
    mIsShowing = false;
}
void NotificationManager::Interrupt() {
    if (!mIsShowing) return;
    Engine::Tween::Stop(World(), mMovement);
    End();
}
void NotificationManager::DropAll() {
    Interrupt();
    mNotificationsToShow.clear();
    mIsRightCovered = false;
}

bool NotificationManager::MustWait() const {
    // Needs an entry in the queue: callers make sure that it isn't empty or that one is showing,
    // which is still at the front.
    return mIsRightCovered && mNotificationsToShow.front().ShowAtUpperRight;
}
void NotificationManager::SetRightCovered(bool covered) {
    if (covered == std::exchange(mIsRightCovered, covered)) return;
    // Covering the corner cuts off what shows there; uncovering it starts that one afresh through
    // the line below.
    if (mIsShowing && MustWait()) Interrupt();
    if (!mIsShowing) CheckIfNotificationExist();
}

void NotificationManager::Slide(bool in, std::function<void()> done) {
    const bool right = mView.Panel->Place.Across == Engine::Align::End;
    // The panel's width and its margin on both sides: 400 wide with a margin of 20 starts 440 to
    // the right, or -440 at the left, and moves to 0. Sliding out runs from 0 back to there.
    const double outside = (right ? 1 : -1) * double(*mView.Panel->Place.Width + 2 * mView.Panel->Place.X);
    const auto move = [this, in, outside](double t) {
        mView.Panel->Object().Transform.LocalPosition = {outside * (in ? 1 - t : t), 0, 0};
    };
    // Sets the start at once, so the panel doesn't depend on the tween's first step to leave its
    // old position.
    move(0);
    mMovement = Engine::Tween::Run(*this, SlideDuration, move, std::move(done));
}

} // namespace UI
} // namespace Ordova
