#include "challenges/ChallengeStanding.h"
#include "protocol/UserData.h"
#include <algorithm>
#include <numeric>

namespace Ordova {
inline namespace UI {

ChallengeStanding::ChallengeStanding(const OrdovaService::UserData &user, const ChallengeItemData &challenge)
    : mStars(challenge.Steps.size()) {
    for (const OrdovaService::ChallengeProgress &entry : user.ChallengeProgress) {
        const bool isOfIt = int(entry.ChallengeItemType) == challenge.ChallengeIndex &&
                            entry.ChallengeStep >= 0 && entry.ChallengeStep < int(mStars.size());
        if (!isOfIt) continue;
        int &stars = mStars[size_t(entry.ChallengeStep)];
        stars = std::max(stars, std::min(int(entry.StepScore), MostStars));
    }
}

int ChallengeStanding::BestStep() const {
    const auto last = std::find_if(mStars.rbegin(), mStars.rend(), [](int stars) { return stars > 0; });
    return int(mStars.rend() - last) - 1;
}
int ChallengeStanding::CurrentStep() const {
    const auto first = std::ranges::find(mStars, 0);
    return std::min(int(first - mStars.begin()), int(mStars.size()) - 1);
}
int ChallengeStanding::CollectedStars() const {
    return std::accumulate(mStars.begin(), mStars.end(), 0);
}
double ChallengeStanding::Progress() const {
    return mStars.size() < 2 ? IsFinished(0) : double(CurrentStep()) / double(mStars.size() - 1);
}

} // namespace UI
} // namespace Ordova
