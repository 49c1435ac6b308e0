#pragma once
#include "challenges/ChallengeData.h"

namespace OrdovaService {
struct UserData;
}
namespace Ordova {
inline namespace UI {

// How far somebody has come in a challenge, by his record.
class ChallengeStanding {
public:
    ChallengeStanding(const OrdovaService::UserData &user, const ChallengeItemData &challenge);

    int StarsOf(int step) const { return mStars[size_t(step)]; } // 0: not finished
    bool IsFinished(int step) const { return StarsOf(step) > 0; }
    int BestStep() const;    // the last finished one; -1: none
    int CurrentStep() const; // the first unfinished one, or the last of all
    // Steps can be chosen up to the one after the best.
    bool IsLocked(int step) const { return step > BestStep() + 1; }

    int CollectedStars() const;
    int MaxStars() const { return MostStars * int(mStars.size()); }
    double Progress() const; // 0 at the first step, 1 at the last

    static constexpr int MostStars = 3; // of a step

private:
    std::vector<int> mStars; // by step
};

} // namespace UI
} // namespace Ordova
