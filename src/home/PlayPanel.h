#pragma once
#include "foundation/MatchKinds.h"
#include "foundation/ui/VantikPanel.h"
#include "views/Play.h"

namespace Ordova {
inline namespace UI {

// Asks which discipline to play. What follows depends on how: the ranked road, or a match at once.
class PlayPanel : public VantikPanel {
public:
    enum class PlayPanelType { Ranked = 0, Practice = 1, VersusBot = 2, HotSeat = 3 };

    Views::Play View;
    std::function<bool(GameType)> TakeGame; // true: somebody else goes on with the ranked game that he chose

    void OnCreate() override;
    void SetShowOption(PlayPanelType type); // before it opens
    bool IsRanked() const { return mPlayPanelType == PlayPanelType::Ranked; }
    void ShowPanel() override;
    void OnShown(bool visibleAtBackground) override;
    void CountClick() const; // for the statistics: he wants to play, with this screen or past it

    void ProcessGameTypeSelection(GameType gameType);
    // Whose arena goes on: the one that he played last, if he is in one there. None: no arena is paid.
    std::optional<GameType> GameToGoOnWith() const;
    std::string WhereHeStands(GameType gameType) const; // "Harbour Arena\nRound 2"; empty: in no arena
    bool IsPlayerInTournament(GameType gameType) const; // with a round to play

protected:
    void SetLocalizations() override;

private:
    struct Card {
        GameType Type;
        Engine::Ref<Engine::Button> Views::Play::*Button;
        Engine::Ref<Engine::Image> Views::Play::*Art;
        Engine::Ref<Engine::Button> Views::Play::*Info;
        Engine::Ref<Engine::Widget> Views::Play::*Resume;
        Engine::Ref<Engine::Text> Views::Play::*ResumeInfo, Views::Play::*RoundInfo;
    };
    static const std::vector<Card> &Cards();
    void SetResumeInfos(); // where he stands in the arenas

    PlayPanelType mPlayPanelType = PlayPanelType::Ranked;
};

} // namespace UI
} // namespace Ordova
