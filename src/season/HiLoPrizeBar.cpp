#include "season/HiLoPrizeBar.h"
#include "engine/core/World.h"
#include "engine/math/Math.h"
#include "engine/ui/Tween.h"
#include "views/HiLoMark.h"
#include "views/HiLoStep.h"
#include "views/Looks.h"
#include <cmath>

namespace Ordova {
inline namespace UI {

static std::string Short(int chips) {
    return chips > 999 ? std::to_string(chips / 1000) + "K" : std::to_string(chips);
}

void HiLoPrizeBar::SetPrizes(const OrdovaService::HighLowPacketData &packet, int cashOutInterval) {
    for (Engine::SceneObject *step : gameObject().Children()) {
        step->SetActive(false);
        step->Destroy();
    }
    mPlaces.clear();
    mMarked = 0;
    const auto &steps = packet.HighLowPacketSteps;
    for (size_t i = steps.size(); i-- > 0;) {
        const Views::HiLoStep view(gameObject());
        const bool isTop = i + 1 == steps.size();
        view.Prize->SetLook(Looks::PrizeTop, isTop);
        view.Jackpot->Object().SetActive(isTop);
        view.Amount->SetText(Short(steps[i].ItemDetailData.ChipAmount));
        mPlaces.insert(mPlaces.begin(), view.Prize);
        for (int mark = 1; mark < cashOutInterval; ++mark)
            mPlaces.insert(mPlaces.begin(), Views::HiLoMark(view.Marks->Object()).Root);
    }
}

void HiLoPrizeBar::SetProgress(int rightGuesses, bool success) {
    for (size_t i = 0; i < mPlaces.size(); ++i) {
        mPlaces[i]->On = int(i) < rightGuesses;
        mPlaces[i]->SetLook(Looks::Alert, int(i) == rightGuesses && !success);
    }
    const int last = rightGuesses + !success; // what is new swells for a moment
    if (last > mMarked && last <= int(mPlaces.size()))
        Engine::Tween::Run(*this, 0.4, [place = mPlaces[size_t(last) - 1]](double t) {
            if (place)
                place->Object().Transform.LocalScale = Engine::Vector3(1 + 0.25 * std::sin(t * Engine::Pi));
        });
    mMarked = rightGuesses;
}

} // namespace UI
} // namespace Ordova
