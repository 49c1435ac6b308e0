#include "engine/ui/DrawList.h"
#include <algorithm>

namespace Engine {

void DrawList::Add(const Record &record, const PicturePtr &picture) {
    if (Runs.empty()) Runs.emplace_back();
    Records.push_back(record);
    if (picture) {
        auto *pictures = &Runs.back().Pictures;
        auto known = std::find(pictures->begin(), pictures->end(), picture);
        if (known == pictures->end()) {
            if (pictures->size() == Run::MostPictures) {
                Runs.push_back({int(Records.size()) - 1, 0, {}});
                pictures = &Runs.back().Pictures;
            }
            pictures->push_back(picture);
            known = pictures->end() - 1;
        }
        Records.back().Kind += 8 * float(known - pictures->begin());
    }
    ++Runs.back().Count;
}

} // namespace Engine
