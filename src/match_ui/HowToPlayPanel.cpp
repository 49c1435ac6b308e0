#include "match_ui/HowToPlayPanel.h"
#include "foundation/RulesText.h"
#include "match_ui/IngameUIManager.h"
#include "views/Looks.h"
#include "views/Rule.h"

namespace Ordova {
inline namespace UI {
namespace {

void Write(Engine::SceneObject &column, const std::vector<RulesText::Section> &sections,
           Engine::SceneObject &values) {
    for (const RulesText::Section &section : sections) {
        if (*section.Heading) { // else the section before goes on
            auto &heading = column.Child("Heading").Add<Engine::Text>();
            heading.SetLook(Looks::Chapter);
            heading.SetKey(section.Heading);
        }
        for (const char *rule : section.Rules) Views::Rule(column).Text->SetKey(rule);
        if (section.HasColourValues) {
            values.SetParent(column, Engine::SceneObject::Keep::LocalPlace);
            values.SetActive(true);
        }
    }
}

} // namespace

const char *HowToPlayPanel::GoalOf(GameType discipline) {
    return RulesText::Of(discipline).Goal();
}

void HowToPlayPanel::SetUp(IngameUIManager &interface, GameType discipline) {
    Initialize(interface);
    const RulesText &rules = RulesText::Of(discipline);
    View.Title->SetKey(rules.Title);
    for (const RulesText::Page &page : rules.Pages) { // the second one goes on in the right column
        const bool isFirst = &page == &rules.Pages.front();
        Write((isFirst ? View.Left : View.Right)->Object(), page.Left, View.Values->Object());
        Write(View.Right->Object(), page.Right, View.Values->Object());
    }
    View.Close->Clicked.Add(Engine::Ref<Engine::Component>(this), [this, &interface] {
        interface.PlaySound(SoundType::ButtonClick, true);
        HidePanel();
    });
}

} // namespace UI
} // namespace Ordova
