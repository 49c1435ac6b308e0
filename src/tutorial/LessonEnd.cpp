#include "tutorial/LessonEnd.h"
#include "backend/WebApiConnection.h"
#include "economy/RookiePackPanel.h"
#include "engine/core/World.h"
#include "foundation/FormatText.h"
#include "foundation/Localization.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/IngameUIManager.h"
#include "protocol/MatchData.h"
#include "protocol/UserData.h"
#include "table/V2CameraUIManager.h"
#include "tutorial/MatchHints.h"

namespace Ordova {

void LessonEnd::Show(IngameUIManager &interface) {
    const Views::LessonDone done(interface.TaskRoot());
    const Views::RookiePack pack(interface.TaskRoot(), false);
    auto &end = done.Root->Object().Add<LessonEnd>([&](LessonEnd &self) {
        self.Done = done;
        self.Pack = pack;
        self.mInterface = interface;
    });
    done.Celebrity->SetFile("people/host-success.png");
    done.Glow->SetFile("glow-green.png");
    done.Info->SetText(FormatText(Say("ID_TutorialCompleted"), Say("ID_CaromVantik")));
    done.Play->Clicked.Add(&end, &LessonEnd::ShowIngameRookiePack);
    pack.Claim->Clicked.Add(&end, &LessonEnd::Claim);
    if (auto *hints = interface.World().FindComponent<MatchHints>()) hints->EndSkipping();
}

void LessonEnd::ShowIngameRookiePack() {
    mInterface->PlaySound(SoundType::ButtonClick, true);
    const bool isTrial = mInterface->GameManager->WebConnection->PlayerData->MatchData->IsTrial;
    if (WebApiConnection::IsOfflineModeEnabled || RookiePackPanel::RookiePackSeen || isTrial)
        return BeginFirstMatch();
    Done.Dialog->Object().SetActive(false);
    Pack.Root->Object().SetActive(true);
    RookiePackPanel::ShowPack(Pack, *mInterface->GameManager->WebConnection);
}

// Whom the backend doesn't hear now gets it at home.
void LessonEnd::Claim() {
    mInterface->PlaySound(SoundType::Info, true);
    Pack.Claim->Interactable = false;
    RookiePackPanel::ClaimPack(*this, [this](bool) { BeginFirstMatch(); });
}

void LessonEnd::BeginFirstMatch() {
    V2VantikGameManager &match = *mInterface->GameManager;
    mInterface->CameraUIMgr->SaveAimCameraPref(); // it goes on as he has learned it
    match.RestartGameAsVersusAI(false);
    auto &next = *match.WebConnection->PlayerData->MatchData;
    next.IsFirstMatch = true;
    next.ComputerElo = 0; // as easy as it gets
}

} // namespace Ordova
