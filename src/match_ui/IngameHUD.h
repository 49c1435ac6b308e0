#pragma once
#include "foundation/VantikBehaviour.h"
#include "match/Forward.h"
#include "views/Controls.h"

namespace Ordova {
inline namespace UI {

// The buttons round the table, and what the thumbs reach. Shows what is of use now: the controls of a shot to
// whoever aims here; smaller mirrors of them while the other player aims; nothing while balls roll or while
// one is placed or chosen.
class IngameHUD : public VantikBehaviour {
public:
    Views::Controls View;

    void Initialize(IngameUIManager &interface);
    void SetMenuButtonInteraction(bool enabled) { View.Menu->Interactable = enabled; }
    void ShowBallTraceButton(); // in carom
    void SetSkipOffer(bool shown);
    void SetConcedeOffer(bool shown);
    void EndPreciseAim();
    void SetLeftCovered(bool covered) { mIsLeftCovered = covered; } // what the left thumb reaches gives way

    void OnFrame() override;

private:
    enum class Hands { Nothing, Aim, Watch };
    Hands Wanted() const;
    void ShowHands(Hands hands);
    void GrowSpinBall();
    void ExplainPowerLimit();
    void ShowCameraIcon();

    Engine::Ref<IngameUIManager> mInterface;
    Hands mHands = Hands::Nothing;
    bool mIsLeftCovered = false;
    double mLarge = 0; // share of its size that the large spin ball has
    std::string mCameraIcon;
};

} // namespace UI
} // namespace Ordova
