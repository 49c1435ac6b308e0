#pragma once
#include "foundation/MatchKinds.h"
#include <string>
#include <vector>

namespace Ordova {

// The rules of a discipline, as keys of texts. Each page has two columns.
struct RulesText {
    struct Section {
        const char *Heading;
        std::vector<const char *> Rules;
        bool HasColourValues = false; // followed by what snooker's colours count
    };
    struct Page {
        std::vector<Section> Left, Right;
    };
    const char *Title;
    std::vector<std::string> Balls; // of the picture beside the title
    std::vector<Page> Pages;

    static const RulesText &Of(GameType discipline);
    const char *Goal() const { return Pages.front().Left.front().Rules.front(); } // what to do, in one line
};

} // namespace Ordova
