#include "match_ui/V2CenterMessage.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "views/Looks.h"
#include <algorithm>
#include <limits>
#include <utility>

namespace Ordova {
inline namespace UI {

void V2CenterMessage::ShowMessage(MessageData message) {
    if (mShown && mShown->Message == message.Header && message.Message.empty()) return; // is being read
    mShown ? mMessageQueue.push_back(std::move(message)) : Begin(std::move(message));
}
void V2CenterMessage::ShowMessageNext(MessageData message) {
    mShown ? mMessageQueue.push_front(std::move(message)) : Begin(std::move(message));
}
void V2CenterMessage::ShowMessageNoWait(MessageData message) {
    mMessageQueue.clear();
    mShown.reset();
    if (!message.Header.empty() || !message.Message.empty()) Begin(std::move(message));
}
void V2CenterMessage::ShowPassing(MessageData message) {
    if (mShown && !mShown->IsPassing) mMessageQueue.push_front(std::move(*mShown));
    message.IsPassing = true;
    Begin(std::move(message));
}
void V2CenterMessage::Begin(MessageData message) {
    mShown = std::move(message);
    mTimePassed = 0;
    Display(*mShown);
}
void V2CenterMessage::HideMessage() {
    if (mShown && !mShown->IsWarning) mShown.reset();
}

double V2CenterMessage::Stay() const {
    const bool awaited = !mMessageQueue.empty();
    double seconds = mShown->Delay;
    if (awaited && seconds <= 0) return 0;
    if (seconds <= 0) return std::numeric_limits<double>::infinity();
    if (awaited) seconds = std::min(seconds, std::max(LeastSeconds, seconds * ShareIfAwaited));
    const auto isLetter = [](char byte) { return (byte & 0xC0) != 0x80; }; // the first byte of one
    const auto letters =
        std::ranges::count_if(mShown->Header, isLetter) + std::ranges::count_if(mShown->Message, isLetter);
    return std::max(seconds, double(letters) / LettersASecond);
}

double V2CenterMessage::SecondsToNext() const {
    return mShown && !mMessageQueue.empty() ? std::max(0., Stay() - mTimePassed) : 0;
}

void V2CenterMessage::OnFrame() {
    Engine::Widget &strip = *View.Strip;
    constexpr double longest = 0.1; // while the device slept, nobody read
    mTimePassed += std::min(World().FrameTime(), longest);
    if (mShown && mTimePassed >= Stay()) mShown.reset();
    if (!mShown && !mMessageQueue.empty()) {
        Begin(std::move(mMessageQueue.front()));
        mMessageQueue.pop_front();
    }
    if (!mShown) {
        strip.Alpha = Engine::MoveTowards(strip.Alpha, 0, World().FrameTime() / OutSeconds);
        return;
    }
    strip.Alpha = Engine::Clamp01(std::min(mTimePassed / InSeconds, (Stay() - mTimePassed) / OutSeconds));
    if (mShown->Message == "...") View.Detail->SetText(std::string(size_t(mTimePassed) % 4, '.'));
}

void V2CenterMessage::SetSaidBeside(const std::string &words) {
    if (std::exchange(mSaidBeside, words) != words && mShown) Display(*mShown);
}

void V2CenterMessage::Display(const MessageData &message) {
    const auto isNew = [this](const std::string &line, const std::string &other) {
        return !line.empty() && (line != mSaidBeside || other.empty());
    };
    View.Header->SetText(message.Header);
    View.Detail->SetText(message.Message);
    View.Header->Object().SetActive(isNew(message.Header, message.Message));
    View.Detail->Object().SetActive(isNew(message.Message, message.Header));
    View.Strip->SetLook(Looks::Alert, message.IsWarning);
}

} // namespace UI
} // namespace Ordova
