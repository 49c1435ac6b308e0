#include "challenges/ChallengeMessageBox.h"
#include "engine/ui/Tween.h"
#include "match_ui/IngameUIManager.h"
#include "views/Looks.h"

namespace Ordova {
inline namespace UI {

void ChallengeMessageBox::SetUp(IngameUIManager &interface) {
    Initialize(interface);
    mInterface = interface;
    for (auto *star : {&View.Star1, &View.Star2, &View.Star3}) (*star)->SetFile("star.png");
    View.Close->Object().SetActive(true);
    View.Close->Clicked.Add(Engine::Ref<Engine::Component>(this), [this] {
        if (!mClose) return View.Ticket->Click(); // Main's
        mInterface->PlaySound(SoundType::ButtonClick, true);
        mClose();
    });
}

void ChallengeMessageBox::Show(const ChallengeMessage &message) {
    using Host = ChallengeMessage::Host;
    View.Title->SetText(message.Title);
    View.Description->SetText(message.Description);
    View.Celebrity->SetFile(message.Shown == Host::Welcome   ? "people/host-welcome.png"
                            : message.Shown == Host::Success ? "people/host-success.png"
                                                             : "people/host-fail.png");
    View.Glow->SetFile(message.Shown == Host::Fail ? "glow-red.png" : "glow-green.png");
    View.TicketIcon->Object().SetActive(message.TakesTicket);
    View.Cancel->Object().SetActive(false);
    Offer(*View.Confirm, message.Quiet);
    Offer(*View.Ticket, message.Main);
    Offer(*View.Video, message.Video, false);
    mClose = message.Close;
    DefaultHighlightedButton = message.Main.Text.empty() ? View.Video : View.Ticket;
    ShowPanel();
    Start(ActivateStars(message.Stars), "stars");
}

void ChallengeMessageBox::Offer(VantikButton &button, const ChallengeMessage::Choice &choice, bool closes) {
    button.Object().SetActive(!choice.Text.empty());
    button.SetButtonProperties(choice.Text, [this, action = choice.Action, closes] {
        mInterface->PlaySound(SoundType::ButtonClick, true);
        if (closes) HidePanel();
        action();
    });
}

// One after the other; those that weren't won stay dark.
Engine::Routine ChallengeMessageBox::ActivateStars(int count) {
    constexpr double before = 0.4, between = 0.25, growing = 0.35; // seconds
    const Engine::Ref<Engine::Image> stars[] = {View.Star1, View.Star2, View.Star3};
    View.Stars->Object().SetActive(count > 0);
    for (const auto &star : stars) {
        star->Grey = true;
        star->Alpha = 0.25;
    }
    co_await Engine::RealSeconds(before);
    for (int i = 0; i < count; ++i) {
        Engine::Image &star = *stars[i];
        star.Grey = false;
        star.Alpha = 1;
        Engine::Tween::Run(
            star, growing,
            [&star](double t) {
                star.Object().Transform.LocalScale = Engine::Vector3(Engine::Lerp(0.3, 1, t));
            },
            {}, Engine::Ease::Back);
        co_await Engine::RealSeconds(between);
    }
}

} // namespace UI
} // namespace Ordova
