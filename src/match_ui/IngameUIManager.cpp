#include "match_ui/IngameUIManager.h"
#include "backend/WebApiConnection.h"
#include "engine/audio/AudioSource.h"
#include "engine/core/World.h"
#include "engine/input/Input.h"
#include "engine/platform/Screen.h"
#include "engine/storage/PreferenceStore.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Selectable.h"
#include "foundation/CrossPlatformInput.h"
#include "foundation/Extensions.h"
#include "foundation/FormatText.h"
#include "foundation/HoldingHand.h"
#include "foundation/Localization.h"
#include "foundation/SettingsManager.h"
#include "foundation/ui/Avatar.h"
#include "foundation/ui/RemotePictures.h"
#include "foundation/ui/VantikInputManager.h"
#include "foundation/ui/VantikPanel.h"
#include "match/V2MultiSessionClient.h"
#include "match/V2PlayerInfo.h"
#include "match/V2PracticeMode.h"
#include "match/V2VantikGameManager.h"
#include "match_ui/BesideTable.h"
#include "match_ui/CaromMatchPanel.h"
#include "match_ui/EnergyInfoPanel.h"
#include "match_ui/HowToPlayPanel.h"
#include "match_ui/IngameHUD.h"
#include "match_ui/IngameMenu.h"
#include "match_ui/IngameMessageBox.h"
#include "match_ui/IngameTutorialManager.h"
#include "match_ui/MatchResultPanel.h"
#include "match_ui/PlayerDetailsPanel.h"
#include "match_ui/SceneTransitionPanel.h"
#include "match_ui/Scoreboard.h"
#include "match_ui/TurnIndicator.h"
#include "match_ui/V2CenterMessage.h"
#include "match_ui/V2ChatController.h"
#include "match_ui/V2PracticeController.h"
#include "outside_services/NotificationManager.h"
#include "player_ui/Money.h"
#include "player_ui/ProfileTagPanel.h"
#include "player_ui/V2DivisionManager.h"
#include "protocol/GameData.h"
#include "protocol/PlayerDetailData.h"
#include "protocol/UserData.h"
#include "protocol/live/GameConstants.h"
#include "table/SynchronizedAimLine.h"
#include "table/V2AimHelper.h"
#include "table/V2CameraManager.h"
#include "table/V2CameraUIManager.h"
#include "table/V2Cue.h"
#include "table/V2PowerController.h"
#include "table/V2SpinController.h"
#include "views/Spin.h"
#include <algorithm>

namespace Ordova {
inline namespace UI {
namespace {
constexpr int RookieBelowLevel = 5;
constexpr double RookieTurnMessage = 10, NormalTurnMessage = 5; // seconds
constexpr double SheetGap = 12;                                 // units between what lies below the board
} // namespace

void IngameUIManager::Initialize() {
    WebConnection = World().FindComponent<WebApiConnection>();
    GameManager->GameCameraManager->Initialize();
    BuildWidgets();
    PowerController->Initialize(*GameManager->Cue);
    PowerController->HitTheBall.Add(IngameTutorialManager.Get(),
                                    &Ordova::IngameTutorialManager::OnHitTheBall);
    SpinController->Initialize(*GameManager->Cue);
    GameManager->Cue->CueDisabled.Add(Engine::Ref<Engine::Component>(this),
                                      [this] { SetHitPanelInteraction(false); });

    GameManager->GameAudioManager->RegisterAudioSource(AudioSourceType::UI, *audio());
    SettingsManager::SoundMuted = audio()->Mute = !GameManager->GameSettingsManager().IsSfxActive();
}

void IngameUIManager::BuildWidgets() {
    Engine::SceneObject &canvas = gameObject();
    canvas.Add<Engine::Canvas>();
    canvas.Add<RemotePictures>();
    const Views::Spin spin(canvas, false); // below the buttons, so that one can shoot at once
    SpinController->LargeBall = spin.Ball;
    SpinController->Overlay = spin.Root->Object();
    mHud = canvas.Child("Hud").Add<Engine::Widget>();
    const auto show = [](auto &part) -> auto & {
        part.gameObject().SetActive(true);
        return part;
    };
    Hud = show(MakePanel<IngameHUD>(mHud->Object()));
    PracticeController = MakePanel<V2PracticeController>(mHud->Object());
    CenterMessage = show(MakePanel<V2CenterMessage>(canvas));
    CenterMessage->View.Strip->Object().Add<BesideTable>();
    mTask = canvas.Child("Task").Add<Engine::Widget>();
    Menu = MakePanel<IngameMenu>(canvas);
    HowToPlay = MakePanel<HowToPlayPanel>(canvas);
    HowToPlay->SetUp(*this, GameManager->ClientConnection->MatchData().GameType);
    MatchResultPanel = MakePanel<Ordova::MatchResultPanel>(canvas);
    CaromMatchPanel = MakePanel<Ordova::CaromMatchPanel>(canvas);
    CaromMatchPanel->EnergyInfo = show(MakePanel<EnergyInfoPanel>(mHud->Object()));
    Chat = MakePanel<V2ChatController>(canvas);
    PlayerDetailsPanel = MakePanel<Ordova::PlayerDetailsPanel>(canvas);
    MessageBox = MakePanel<IngameMessageBox>(canvas);
    TransitionPanel = MakePanel<SceneTransitionPanel>(canvas);
    TransitionPanel->ShowPanel();

    Hud->Initialize(*this);
    PracticeController->Initialize(*this);
    Menu->SetUp(*this);
    MessageBox->SetUp(*this);
    CaromMatchPanel->SetUp(*this);
    CaromMatchPanel->EnergyInfo->SetUp(*this);
    Chat->SetUp(*this);
    PlayerDetailsPanel->SetUp(*this);
    MatchResultPanel->SetUp(*this);
    mLeftIndicator = GameManager->LeftPlayerInfo->Object().Add<TurnIndicator>();
    mRightIndicator = GameManager->RightPlayerInfo->Object().Add<TurnIndicator>();
    mLeftIndicator->Initialize(*this);
    mRightIndicator->Initialize(*this);
    CountPresses(mHud->Object());

    auto &keys = canvas.Add<VantikInputManager>();
    keys.PlayMouseOver = [this] { PlaySound(SoundType::MouseOver, false); };
    keys.OnBack = [this] {
        if (GoBackInPanelList() || CloseSheet()) return true;
        SpinController->Overlay->ActiveSelf() ? SpinController->Hide() : ShowQuitMessageBox();
        return true;
    };
}

void IngameUIManager::AddSheetBelowBoard(Engine::Widget &sheet, Engine::Button &close) {
    mSheets.push_back({sheet, close});
    sheet.Object().Add<BesideTable>();
}
bool IngameUIManager::CloseSheet() {
    const auto open = std::ranges::find_if(
        mSheets, [](const Sheet &sheet) { return sheet.Shown && sheet.Shown->Object().Active(); });
    if (open == mSheets.end()) return false;
    open->Close->Click();
    return true;
}

const ControlLesson &IngameUIManager::Lesson() const {
    return *IngameTutorialManager;
}

void IngameUIManager::InitGui() {
    SetItemModifiers();
    PracticeController->gameObject().SetActive(GameManager->IsPractice);
    Chat->Begin();
    Hud->View.Chat->Object().SetActive(Chat->IsActive());
    if (IsPocketless(GameManager->TheGameType)) Hud->ShowBallTraceButton();
    CameraUIMgr->Initialize(*GameManager);
}

void IngameUIManager::OnDestroy() {
    if (auto *toasts = World().Try<NotificationManager>()) toasts->DropAll(); // they were about this match
}

void IngameUIManager::OnFrame() {
    const bool isOpen = !OpenPanels.empty();
    if (isOpen != std::exchange(mWasPanelOpen, isOpen)) CrossPlatformInput::SetGameplayInput(!isOpen);
    SetHitPanelInteraction(GameManager->Cue->IsReady());
    const V2CameraManager &cameras = *GameManager->GameCameraManager;
    GameManager->GameCameraManager->CursorLock = GameManager->Cue->MouseAimEnabled = MayAim();
    const auto fade = [this](Engine::Widget &widget, double goal, double seconds) {
        widget.Alpha = Engine::MoveTowards(widget.Alpha, goal, World().FrameTime() / seconds);
    };
    constexpr double dimmed = 0.4;
    fade(*mHud, GameManager->IsGameOver ? 0 : cameras.IsViewDragged() ? dimmed : 1, 0.8);
    mHud->BlocksTouches = !GameManager->IsGameOver;
    if (mScoreboard) fade(*mScoreboard->canvasGroup(), cameras.IsViewDragged() ? 0 : 1, 0.4);
    KeepWordsClear();
}

// How far a box may go to the right; below 0: it has to give way to what begins there.
static double RoomTo(double edge, const Engine::Rect &box) {
    return edge - SheetGap - box.Right();
}

// Each lies below the one before, and left of what the rules offer. Answers what they cover.
std::vector<Engine::Rect> IngameUIManager::StackSheets() {
    std::vector<Engine::Rect> covered;
    double below = 0;
    for (const auto &[sheet, close] : mSheets) {
        if (sheet && GameManager->IsGameOver) sheet->Object().SetActive(false);
        if (!sheet || !sheet->Object().Active()) continue;
        Engine::Rect place = sheet->Bounds();
        const double shift = std::min(0., RoomTo(Hud->View.Offers->Bounds().X, place));
        sheet->Object().Transform.LocalPosition = {shift, -below, 0};
        below += place.Height + SheetGap;
        place.X += shift;
        covered.push_back(place);
    }
    return covered;
}

// Before its first picture a control has no place yet, and nothing reaches it.
static Engine::Rect PlaceOf(const Engine::Widget &control) {
    const Engine::Rect &place = control.Bounds();
    return place.Height > 0 ? place : Engine::Rect{0, 1e6, 0, 0};
}

// The words lie below all sheets, and whose turn it is beside them, if it can. A notification would hide a
// sheet's buttons, and waits. The page that explains the game would cut the words.
void IngameUIManager::KeepWordsClear() {
    const bool isBeside = BesideTable::IsThere(World()), raises = CaromMatchPanel->IsVisible;
    std::vector<Engine::Rect> sheets = StackSheets();
    if (auto *toasts = World().Try<NotificationManager>()) toasts->SetRightCovered(raises || !sheets.empty());
    if (raises && !isBeside) sheets.push_back(CaromMatchPanel->View.Sheet->Bounds());
    double below = 0;
    for (const Engine::Rect &sheet : sheets) below += sheet.Height + SheetGap;
    CenterMessage->View.Root->Alpha = !HowToPlay->IsVisible;
    CenterMessage->SetSaidBeside(mLeftIndicator->Says() + mRightIndicator->Says()); // one is on turn

    Hud->View.Offers->Place.Flow = isBeside ? Engine::Flow::Column : Engine::Flow::Row;
    Hud->SetLeftCovered(isBeside && BesideTable::SheetTop + below > PlaceOf(*Hud->View.Precise).Y);
    isBeside ? PlaceWordsBesideTable(below) : PlaceWordsBelowBoard(sheets, below);
}

// All have places of their own there. The open spin ball leaves less room: words take that of whose turn it
// is, and stand over the table if they need more.
void IngameUIManager::PlaceWordsBesideTable(double below) {
    const bool isAlone = below == 0;
    Engine::Widget &strip = *CenterMessage->View.Strip;
    const Engine::Rect words = strip.Bounds(), thumb = ReachOfLeftThumb();
    const auto reaches = [&thumb](double top, double height) { return top + height > thumb.Y; };
    const float usual = !isAlone      ? float(BesideTable::SheetTop + below)
                        : mScoreboard ? BesideTable::WordsTop
                                      : BesideTable::TurnTop;
    const bool isHigher = reaches(usual, words.Height),
               isOver = isHigher && (!isAlone || reaches(BesideTable::TableTop, words.Height));
    const double beside = std::max(words.Right(), thumb.Right()) + SheetGap - words.X;
    strip.Object().Transform.LocalPosition = {isOver ? beside : 0, 0, 0};
    strip.Place.Y = isHigher ? BesideTable::TableTop : usual;
    const bool isTurnCovered = !isAlone || (isHigher && !isOver && strip.Alpha > 0);
    for (TurnIndicator *turn : {mLeftIndicator.Get(), mRightIndicator.Get()}) {
        const Engine::Widget *box = turn->Box();
        if (box) box->Object().Transform.LocalPosition = BesideTable::Way(*box, BesideTable::TurnTop);
        turn->SetCovered(isTurnCovered || (box && reaches(BesideTable::TurnTop, box->Bounds().Height)));
    }
}

Engine::Rect IngameUIManager::ReachOfLeftThumb() const {
    const Engine::Rect ball = SpinController->LargeBall->Bounds(); // none before it has been seen
    return SpinController->IsShown() && ball.Height > 0 ? ball : PlaceOf(*Hud->View.Precise);
}

// The strip makes room for what the rules offer on its right, for the menu on its left, and for the box that
// says whose turn it is.
void IngameUIManager::PlaceWordsBelowBoard(const std::vector<Engine::Rect> &sheets, double below) {
    const bool isAlone = sheets.empty();
    const double offers = Hud->View.Offers->Bounds().X;
    const auto left = PlaceTurn(*mLeftIndicator, offers), right = PlaceTurn(*mRightIndicator, offers);
    Engine::Widget &strip = *CenterMessage->View.Strip;
    Engine::Rect words = strip.Bounds();
    const double from = Menu->IsVisible   ? Menu->View.Sheet->Bounds().Right() + SheetGap
                        : left && isAlone ? left->Right() + SheetGap
                                          : 0;
    double room = Menu->IsVisible || !isAlone ? 1e6 : RoomTo(offers, words);
    if (right && isAlone) // that box gives way if there is too little
        room = std::min(room, std::max(RoomTo(right->X, words), SheetGap - words.X));
    const double shift = std::min(std::max(0., from - words.X), room);
    strip.Object().Transform.LocalPosition = {shift, -below, 0};
    words.X += shift;

    const auto isCovered = [&](const std::optional<Engine::Rect> &box) {
        const auto covers = [&](const Engine::Rect &other) {
            return box && other.X < box->Right() && other.Right() > box->X;
        };
        return std::ranges::any_of(sheets, covers) || (isAlone && strip.Alpha > 0 && covers(words));
    };
    mLeftIndicator->SetCovered(isCovered(left));
    mRightIndicator->SetCovered(isCovered(right));
}

// Where the box with whose turn it is stands, left of what the rules offer.
std::optional<Engine::Rect> IngameUIManager::PlaceTurn(const TurnIndicator &turn, double offers) const {
    Engine::Widget *box = turn.Box();
    if (!box) return {};
    Engine::Vector3 &way = box->Object().Transform.LocalPosition;
    const double width = box->Bounds().Width, // it beats
        middle = CenterMessage->View.Root->ToInside(box->ScreenRect().Center()).x - way.x;
    Engine::Rect place{middle - width / 2, 0, width, 0};
    way = {std::min(0., RoomTo(offers, place)), 0, 0};
    place.X += way.x;
    return place;
}

// ---- Words ----

void IngameUIManager::SetInfoMessage(const std::string &header, const std::string &message, double seconds) {
    CenterMessage->ShowMessage({header, message, seconds});
}
void IngameUIManager::SetInfoMessageNoWait(const std::string &header, const std::string &message,
                                           double seconds, bool) {
    CenterMessage->ShowMessageNoWait({header, message, seconds});
}
void IngameUIManager::SetFoulMessage(const std::string &header, const std::string &message, double seconds) {
    CenterMessage->ShowMessageNoWait({header, message, seconds, true});
}
void IngameUIManager::SetPassingMessage(const std::string &message, double seconds) {
    CenterMessage->ShowPassing({"", message, seconds});
}
void IngameUIManager::TellOfRecharge(const OrdovaService::RechargedItemInformation &item,
                                     const char *header) {
    const auto say = [](const std::string &key) { return Localization::Localize(key); };
    if (auto *toasts = World().Try<NotificationManager>())
        toasts->ShowNotification({say(header),
                                  FormatText(say("ID_AutoRechargeNotification"), say(item.Description),
                                             Money::InWords(item.RechargeAmount, item.RechargeType), ""),
                                  nullptr, true}); // clear of what thumbs reach
    PlaySound(SoundType::IngameOtherNotif, true);
}
void IngameUIManager::HideInfoMessage() {
    CenterMessage->HideMessage();
}
void IngameUIManager::DropWaitingMessages() {
    CenterMessage->DropWaiting();
}
double IngameUIManager::SecondsToNextMessage() const {
    return CenterMessage->SecondsToNext();
}

std::string IngameUIManager::GetGoodLuckMessage() const {
    return Localization::Localize("ID_GoodLuck");
}

std::string IngameUIManager::NameOf(const V2VantikPlayer &player) const {
    constexpr int longest = 16; // letters
    const std::string name = GameManager->GamePlayerManager->NameOf(player);
    return name.empty() ? Localization::Localize("ID_You") : OtherExtensions::Truncate(name, longest, ".");
}
void IngameUIManager::ShowFace(Avatar &face, const V2VantikPlayer &player) {
    const bool isHotseat = GameManager->IsHotseat;
    face.Initials =
        isHotseat ? std::to_string(int(player.PlayerType)) : OtherExtensions::Truncate(NameOf(player), 1);
    const bool isComputer = player.Type == V2VantikPlayer::PlayerControllerType::AI;
    if (!isHotseat)
        ProfileTagPanel::ShowFace(face, ProfileTagPanel::DetailOf(*player.VantikUserData),
                                  isComputer ? ProfileTagPanel::Computer : nullptr);
}
void IngameUIManager::ShowOrigin(Engine::Image &flag, Engine::Image &division, const V2VantikPlayer &player) {
    const OrdovaService::UserData &user = *player.VantikUserData;
    const bool isPerson = player.Type != V2VantikPlayer::PlayerControllerType::AI;
    flag.Object().SetActive(isPerson);
    const WebApiConnection &connection = *GameManager->WebConnection;
    if (isPerson) ProfileTagPanel::ShowFlag(flag, ProfileTagPanel::DetailOf(user));
    const auto *league =
        V2DivisionManager::GetNearestDivision(connection.PlayerData->GameData->Divisions, user.Elo);
    division.Object().SetActive(isPerson && league);
    if (isPerson && league)
        division.Picture =
            V2DivisionManager::GetDivisionSprite(World(), GameManager->IsHotseat ? 1 : league->DivisionId);
}

// ---- Turns ----

bool IngameUIManager::IsRookie() const {
    return GameManager->GamePlayerManager->ThisPlayer()->Level < RookieBelowLevel;
}

double IngameUIManager::TurnMessageDuration() const {
    return IsRookie() ? RookieTurnMessage : NormalTurnMessage;
}

void IngameUIManager::NotifyTurnStart() {
    mExplained = false; // whoever didn't shoot in his turn may not know how
    const V2PlayerManager &players = *GameManager->GamePlayerManager;
    const bool isMyTurn = players.IsItMyTurn();
    SetCameraStates(players.IsSomebodyHereToPlay());
    (isMyTurn ? mRightIndicator : mLeftIndicator)->TurnEnd();
    (isMyTurn ? mLeftIndicator : mRightIndicator)->TurnStart(players.IsSomebodyHereToPlay());
    if (GameManager->IsFirstTurn() && players.IsSomebodyHereToPlay()) TellFirstRoundBonus();
    SpinController->SetDotToCenter();
    UpdateItemStats();
    Hud->SetConcedeOffer(mCanConcede && players.IsSomebodyHereToPlay());
    CaromMatchPanel->BeginTurn(isMyTurn);
    GameManager->Cue->ResetFirstTouchMade();
}

void IngameUIManager::NotifyPracticeTurnStart() {
    SetCameraStates(true);
    PracticeController->SetInteractionReposition(true);
    if (!mReplayPressed) SpinController->SetDotToCenter();
    mReplayPressed = false;
    GameManager->Cue->ResetFirstTouchMade();
}

void IngameUIManager::SetCameraStates(bool isMyTurn) {
    GameManager->GameCameraManager->SwitchState(isMyTurn ? V2CamManagerState::Aim
                                                         : V2CamManagerState::Spectate);
}

void IngameUIManager::TellFirstRoundBonus() {
    constexpr double seconds = 2;
    After(0, [this] { // the match says first who breaks, and last what he is to do
        CenterMessage->ShowMessageNext({Localization::Localize("ID_ExtraTime"),
                                        FormatText(Localization::Localize("ID_FirstRoundBonus"),
                                                   OrdovaNetwork::GameConstants::FirstBreakBonus),
                                        seconds});
    });
}

void IngameUIManager::SetPanic(bool leftPlayer, bool panic) {
    if (panic && leftPlayer) HowToPlay->HidePanel(); // it is time to play
    (leftPlayer ? mLeftIndicator : mRightIndicator)->TurnAboutToEnd(panic);
    PowerController->SetPanic(panic && mHasInteraction);
}

void IngameUIManager::SetEnableSnookerSkip(bool enabled) {
    constexpr double soundAfter = 0.5; // seconds
    Hud->SetSkipOffer(enabled);
    if (enabled) After(soundAfter, [this] { PlaySound(SoundType::IngameMatchNotif, true); });
}

void IngameUIManager::EnableConcede() {
    if (!std::exchange(mCanConcede, true)) PlaySound(SoundType::IngameMatchNotif, true);
    Hud->SetConcedeOffer(GameManager->GamePlayerManager->IsSomebodyHereToPlay());
}
void IngameUIManager::DisableConcede() {
    mCanConcede = false;
    Hud->SetConcedeOffer(false);
}
void IngameUIManager::AskToConcede() {
    using Type = IngameMessageBox::ButtonType;
    MessageBox->ShowMessageBox(
        "", Localization::Localize("ID_ConcedeSnookerMessage"),
        {{Localization::Localize("ID_Confirm"), [this] { GameManager->SendConcede(); }, Type::Blue},
         {Localization::Localize("ID_Cancel"), {}, Type::Yellow}},
        [this] { return Hud->View.Concede->Object().ActiveSelf(); });
}

// ---- The controls of a shot ----

void IngameUIManager::SetHitPanelInteraction(bool interaction) {
    if (interaction == mHasInteraction) return;
    mHasInteraction = interaction;
    SpinController->SetInteraction(interaction);
    PowerController->SetInteraction(interaction);
    if (interaction) return ExplainFirstShot();
    Hud->EndPreciseAim();
}

// Who is new to the game reads what to do, until he has made a shot in that discipline.
std::string IngameUIManager::ExplainedKey() const {
    return "ExplainedDiscipline_" + std::to_string(int(GameManager->TheGameType));
}
void IngameUIManager::ExplainFirstShot() {
    if (GameManager->IsTutorial || std::exchange(mExplained, true) || !IsRookie()) return;
    if (World().Get<Engine::PreferenceStore>().Bool(ExplainedKey())) return;
    if (!GameManager->IsSinglePlayer())
        SetInfoMessage(Localization::Localize("ID_HowToPlay"),
                       Localization::Localize(HowToPlayPanel::GoalOf(GameManager->TheGameType)),
                       RookieTurnMessage);
    SetInfoMessage(Localization::Localize("ID_DragToAim"), Localization::Localize("ID_TutorialHit"),
                   -1); // until he shoots
}

// A hand that holds the device may lie on a button.
bool IngameUIManager::IsPressing() const {
    constexpr double longestPress = 0.5; // seconds
    const auto presses = [this](const Engine::Touch &touch) {
        return std::ranges::count(mPressing, touch.Finger) &&
               (World().RealTime() - touch.Since < longestPress ||
                !IsHolding(touch, World().Get<Engine::Screen>()));
    };
    return std::ranges::any_of(World().Get<Engine::Input>().Touches(), presses);
}
bool IngameUIManager::MayAim() const {
    const bool places = GameManager->GameCameraManager->ManagerState() == V2CamManagerState::Reposition;
    return !IsPressing() && OpenPanels.empty() && !places && !PowerController->IsPulled() &&
           !SpinController->IsShown();
}

// An engine's press always ends, also on a button that was hidden meanwhile.
void IngameUIManager::CountPresses(Engine::SceneObject &controls) {
    std::vector<Engine::Selectable *> found;
    controls.FindAll(found);
    const Engine::Ref<Engine::Component> self = this;
    for (Engine::Selectable *control : found) {
        control->Events().Down.Add(
            self, [this](const Engine::Pointer &pointer) { mPressing.push_back(pointer.Finger); });
        control->Events().Up.Add(
            self, [this](const Engine::Pointer &pointer) { std::erase(mPressing, pointer.Finger); });
    }
}

void IngameUIManager::NotifyShot() {
    auto &store = World().Get<Engine::PreferenceStore>();
    store.SetBool(ExplainedKey(), true);
    store.Save();
    DropWaitingMessages(); // they were about this shot
    HideInfoMessage();
    SpinController->SaveLastSpin();
    PracticeController->SetCanReplay();
    PracticeController->SetInteractionReposition(false);
}

void IngameUIManager::SetItemModifiers() {
    const V2ItemStatData &own = GameManager->GamePlayerManager->ThisPlayer()->PlayerItemStatData;
    PowerController->UpdatePowerStat(own.Power);
    SpinController->SetItemModifier(own.Spin);
    GameManager->Cue->AimHelperLine->AimLine->UpdateHelperStat(own.Helper);
}

void IngameUIManager::UpdateItemStats() {
    const V2ItemStatData &stats = GameManager->GamePlayerManager->CurrentPlayer()->PlayerItemStatData;
    PowerController->UpdatePowerStat(stats.Power);
    SpinController->UpdateSpinStat(stats.Spin);
    GameManager->Cue->AimHelperLine->AimLine->UpdateHelperStat(stats.Helper);
}

// ---- Practice ----

void IngameUIManager::LoadLastSpin() {
    SpinController->LoadLastSpin();
    mReplayPressed = true;
}

void IngameUIManager::PracticeResetTable() {
    GameManager->GamePracticeMode->ResetTable();
    SpinController->SetDotToCenter();
}

void IngameUIManager::SetPracticeReplayResetInteraction(bool enabled) {
    PracticeController->SetInteractionReplayReset(enabled);
}
void IngameUIManager::ShowPracticeTooltip() {
    PracticeController->ShowTooltip();
}

// ---- Services ----

void IngameUIManager::ShowMessageBox(const MessageBoxData &data) {
    std::vector<IngameMessageBox::Choice> choices;
    for (const MessageBoxButtonData &button : data.Buttons)
        choices.push_back({button.Name, button.ClickEvent, IngameMessageBox::ButtonType(button.ColorType)});
    if (choices.empty()) choices.push_back({Localization::Localize("ID_Ok"), data.CloseAction});
    MessageBox->ShowMessageBox(data.Title, data.Description, std::move(choices));
}
void IngameUIManager::PlaySound(SoundType sound, bool normalSoundVolume) {
    GameManager->GameAudioManager->PlaySound(sound, normalSoundVolume);
}
void IngameUIManager::SetMenuButtonInteraction(bool enabled) {
    Hud->SetMenuButtonInteraction(enabled);
    TransitionPanel->HidePanel(); // the room stands, or is long in coming
}

} // namespace UI
} // namespace Ordova
