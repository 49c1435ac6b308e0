#include "engine/ui/DrawList.h"

namespace Engine {

void DrawList::Add(const Record &record, const PicturePtr &picture) {
    const bool isOther = picture && !Runs.empty() && Runs.back().Picture && Runs.back().Picture != picture;
    if (Runs.empty() || isOther) Runs.push_back({int(Records.size()), 0, nullptr});
    if (picture) Runs.back().Picture = picture;
    ++Runs.back().Count;
    Records.push_back(record);
}

} // namespace Engine
