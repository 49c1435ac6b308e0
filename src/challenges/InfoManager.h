#pragma once
#include "engine/ui/Text.h"
#include "foundation/VantikBehaviour.h"
#include <string>
#include <vector>

namespace Ordova {
inline namespace UI {

// Captions on the cards of a screen, by their number: "Resume:" and, below it, where.
class InfoManager : public VantikBehaviour {
public:
    struct Info {
        Engine::Ref<Engine::Widget> InfoContainer;
        Engine::Ref<Engine::Text> ResumeInfoText, InfoText;
    };
    std::vector<Info> Infos;

    void ShowInfo(int infoIndex, const std::string &resume, const std::string &info) {
        Infos[size_t(infoIndex)].ResumeInfoText->SetText(resume);
        Infos[size_t(infoIndex)].InfoText->SetText(info);
        Infos[size_t(infoIndex)].InfoContainer->Object().SetActive(true);
    }
    void CloseInfo(int infoIndex) { Infos[size_t(infoIndex)].InfoContainer->Object().SetActive(false); }
};

} // namespace UI
} // namespace Ordova
