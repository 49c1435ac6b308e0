#pragma once
#include "foundation/ui/GuiPanel.h"
#include "match/Forward.h"
#include "views/MessageBox.h"

namespace Ordova {
inline namespace UI {

// The one dialog of a match: a question or a notice with up to two buttons. Each of them closes it. So does
// the back key, and a question has a button for that too; neither calls anything. Without a button of its
// own, or after Insist, it stays until code hides it or fills it anew.
class IngameMessageBox : public GuiPanel {
public:
    enum class ButtonType { Blue = 0, Yellow = 1 }; // Blue: what is suggested; Yellow: quiet
    struct Choice {
        std::string Text;
        std::function<void()> Callback;
        ButtonType Type = ButtonType::Blue;
    };
    Views::MessageBox View;
    bool WaitsUntilHidden = false; // a button's callback comes once the box has gone

    void SetUp(IngameUIManager &interface);
    // It goes by itself once makesSense says no.
    void ShowMessageBox(const std::string &title, const std::string &description, std::vector<Choice> choices,
                        std::function<bool()> makesSense = {});
    void Insist(); // the question that shows must be answered
    void HidePanel() override;
    void BackInput() override;
    void OnFrame() override;

protected:
    void ShowHideAnimation_HideAnimationCompleted() override;

private:
    void OnClicked(size_t choice);

    Engine::Ref<IngameUIManager> mInterface;
    std::vector<Choice> mChoices;
    std::function<void()> mWaiting;
    std::function<bool()> mMakesSense;
    bool mCanBeClosed = true; // without an answer
};

} // namespace UI
} // namespace Ordova
