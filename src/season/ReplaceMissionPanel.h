#pragma once
#include "foundation/ui/PopupPanel.h"
#include "views/ReplaceMission.h"

namespace Ordova {
inline namespace UI {

// Asks whether a mission shall be changed for another one, which can be done once a day.
class ReplaceMissionPanel : public PopupPanel<Views::ReplaceMission> {
public:
    void GetReplaceMissionId(const std::string &id); // before it is opened: which one

    void OnCreate() override;
    void ShowSample() override;

private:
    void GetReplaceMissionRequest();

    std::string mReplaceMissionId;
};

} // namespace UI
} // namespace Ordova
