#include "lobby/SettingsPanel.h"
#include "backend/HelperManager.h"
#include "backend/VantikUrlManager.h"
#include "backend/WebApiConnection.h"
#include "engine/core/World.h"
#include "engine/platform/Clipboard.h"
#include "foundation/Localization.h"
#include "foundation/ODClientConstants.h"
#include "foundation/Phrases.h"
#include "foundation/SettingsManager.h"
#include "foundation/ui/ButtonTabManager.h"
#include "lobby/AccountLinks.h"
#include "lobby/LanguageList.h"
#include "protocol/ObjectiveType.h"
#include "protocol/UserData.h"

namespace Ordova {
inline namespace UI {

Ordova::SettingsManager &SettingsPanel::Settings() const {
    return *mWebConnection->SettingsManager;
}

void SettingsPanel::OnCreate() {
    mTabs = View.Tabs->Object().Add<ButtonTabManager>();
    mTabs->TabContainerObj = View.Contents->Object();
    mTabs->Initialize(*mOwner);
    mTabs->SetSelectedIndex(0);
    mLanguages = View.Languages->Object().Add<LanguageList>();
    mLanguages->Init();
    Listen();
    ListenToSound();
    ListenToRows();
}

void SettingsPanel::Listen(Engine::Toggle &toggle, std::function<void(bool)> apply) {
    toggle.Changed.Add(Engine::Ref<Engine::Component>(this), [this, apply = std::move(apply)](bool on) {
        if (mReading) return;
        mOwner->PlaySound(SoundType::ButtonClick, true);
        apply(on);
    });
}
void SettingsPanel::Listen(Engine::Slider &slider, Engine::Text &percent, std::function<void(double)> apply) {
    const Engine::Ref<Engine::Component> self = this;
    slider.Changed.Add(self, [&percent](double value) { percent.SetText(std::to_string(int(value * 100))); });
    slider.Released.Add(self, [&slider, apply = std::move(apply)] { apply(slider.Value()); });
}

void SettingsPanel::Listen() {
    using S = Ordova::SettingsManager;
    S &settings = Settings();
    Listen(*View.PowerNumber, [&settings](bool on) { settings.ApplyPowerBarIndicatorActive(on); });
    Listen(*View.CloseSpin, [&settings](bool on) { settings.ApplyAutoSpinActive(on); });
    Listen(*View.Camera, *View.PercentCamera, [&settings](double v) { settings.ApplyCameraSensitivity(v); });
    Listen(*View.Aim, *View.PercentAim, [&settings](double v) { settings.ApplyAimSensitivity(v); });
    Engine::Ref<Engine::Toggle> qualities[] = {View.Low, View.Medium, View.High};
    for (int level = 0; level < 3; ++level) {
        qualities[level]->Group = View.Quality;
        Listen(*qualities[level], [&settings, level](bool on) {
            if (!on) return;
            settings.SaveAndApplyVideoSetting(level);
            settings.ApplyVideoSettings(level);
        });
    }
    mLanguages->Chosen.Add(Engine::Ref<Engine::Component>(this), [this](LanguageSetting language) {
        mOwner->PlaySound(SoundType::ButtonClick, true);
        if (Settings().Language() == language) return;
        Settings().ApplyLanguage(language);
        mLanguages->Show(language);
        if (!WebApiConnection::IsOfflineModeEnabled)
            mWebConnection->Post(OrdovaService::Calls::SetLanguage, language);
    });
}

void SettingsPanel::ListenToSound() {
    Ordova::SettingsManager &settings = Settings();
    Listen(*View.MasterSound, [this, &settings](bool on) {
        settings.ApplyMasterSoundActive(on);
        ReadSettings();
    });
    Listen(*View.Sound, [&settings](bool on) { settings.ApplySFXActive(on); });
    Listen(*View.SpecialSound, [&settings](bool on) { settings.ApplySpecialSoundEffectsActive(on); });
    Listen(*View.Music, *View.PercentMusic, [&settings](double v) { settings.ApplyMusicVolume(v); });
    View.Music->Changed.Add(Engine::Ref<Engine::Component>(this), [this, &settings](double volume) {
        if (!mReading) settings.MusicVolumeChange(volume);
    });
}

// ---- The account, and what others ask for when the player needs help ----

void SettingsPanel::ListenToRows() {
    Listen(*View.ShowFlag, [](bool) {}); // told when the screen closes
    OfferCopy(*View.CopyPlayerId, *View.PlayerId);
    OfferCopy(*View.CopyVersion, *View.Version);
    OfferCopy(*View.CopyDeviceId, *View.DeviceId);
    View.Version->SetText(ODClientConstants::Version());
    View.DeviceId->SetText(HelperManager::GetDeviceId());
    View.PlayOffline->Clicked.Add(this, &SettingsPanel::AskToPlayOffline);

    OfferAccount(*View.RowGoogle, *View.Google, LoginProvider::Google);
    OfferAccount(*View.RowFacebook, *View.Facebook, LoginProvider::Facebook);
    OfferAccount(*View.RowGuest, *View.Guest, LoginProvider::Guest);

    const auto &pages = mWebConnection->Config.Pages;
    View.Social->Object().SetActive(false); // until one is offered
    OfferPage(*View.RowFollowUs, *View.FollowUs, pages.Facebook);
    OfferPage(*View.RowWatch, *View.Watch, pages.YouTube);
    OfferPage(*View.RowWebSite, *View.WebSite, pages.WebSite);
    OfferPage(*View.RowInstagram, *View.Instagram, pages.Instagram);
    OfferPage(*View.RowContact, *View.Contact, pages.Contact);
}

void SettingsPanel::OfferCopy(Engine::Button &button, const Engine::Text &value) {
    button.Clicked.Add(Engine::Ref<Engine::Component>(this), [this, &button, &value] {
        constexpr double confirmed = 1.5; // seconds
        mOwner->PlaySound(SoundType::ButtonClick, true);
        World().Get<Engine::Clipboard>().SetText(value.Shown());
        auto &sign = *button.Object().FindBelow<Engine::Icon>();
        sign.SetSign("check");
        After(confirmed, [&sign] { sign.SetSign("content-copy"); });
    });
}
void SettingsPanel::OfferPage(Engine::Widget &row, Engine::Button &button, const std::string &address) {
    row.Object().SetActive(!address.empty());
    if (address.empty()) return;
    View.Social->Object().SetActive(true);
    button.Clicked.Add(Engine::Ref<Engine::Component>(this), [this, address] {
        mOwner->PlaySound(SoundType::MenuClick, true);
        World().Get<VantikUrlManager>().OpenUrl(address);
    });
}

void SettingsPanel::OfferAccount(Engine::Widget &row, Engine::Button &button, LoginProvider provider) {
    auto &accounts = World().Get<AccountLinks>();
    row.Object().SetActive(accounts.IsOffered(provider));
    if (accounts.IsLinked(provider)) button.Object().FindBelow<Engine::Text>()->SetKey("ID_LogOut");
    button.Clicked.Add(Engine::Ref<Engine::Component>(this), [this, &accounts, provider] {
        mOwner->PlaySound(SoundType::MenuClick, true);
        accounts.AccountAction(provider);
    });
}

void SettingsPanel::AskToPlayOffline() {
    const auto say = [](const char *key) { return Localization::Localize(key); };
    mOwner->PlaySound(SoundType::Info, true);
    mOwner->ShowMessageBox(
        {.Title = Asked(say("ID_PlayOffline")),
         .Description = say("ID_DoYouWantToGoOffline"),
         .Buttons = {{say("ID_PlayOffline"), [connection = mWebConnection] { connection->LogOut(true); }},
                     {say("ID_StayOnline"), {}, MessageBoxButtonData::Yellow}}});
}

void SettingsPanel::UpdateFlagShown() {
    if (!mWebConnection || WebApiConnection::IsOfflineModeEnabled || !FirstTimeShown) return;
    bool &shown = mWebConnection->PlayerData->UserData->FlagShown;
    if (std::exchange(shown, View.ShowFlag->On) != View.ShowFlag->On)
        mWebConnection->Post(OrdovaService::Calls::UpdateFlagShown, View.ShowFlag->On);
}

// ---- Showing ----

void SettingsPanel::ReadSettings() {
    mReading = true;
    const Ordova::SettingsManager &settings = Settings();
    const auto show = [](Engine::Slider &slider, double value) {
        slider.SetValue(value);
        slider.Changed(value); // also when it was there already
    };
    show(*View.Camera, settings.CameraSensitivity());
    show(*View.Aim, settings.AimSensitivity());
    show(*View.Music, settings.MusicVolume());
    View.PowerNumber->SetOn(settings.IsPowerBarIndicatorActive());
    View.CloseSpin->SetOn(settings.IsAutoCloseSpinActive());
    View.MasterSound->SetOn(settings.IsMasterSoundActive());
    View.Sound->SetOn(settings.IsSfxActive());
    View.SpecialSound->SetOn(settings.IsSpecialSoundActive());
    Engine::Ref<Engine::Toggle> qualities[] = {View.Low, View.Medium, View.High};
    qualities[settings.VideoSettings()]->SetOn(true);
    mLanguages->Show(settings.Language().value_or(LanguageSetting::English));
    mReading = false;
}

void SettingsPanel::ShowPanel() {
    const OrdovaService::UserData &user = *mWebConnection->PlayerData->UserData;
    const bool isOnline = !WebApiConnection::IsOfflineModeEnabled;
    VantikPanel::ShowPanel();
    ReadSettings();
    mReading = true;
    View.ShowFlag->SetOn(user.FlagShown);
    mReading = false;
    View.PlayerId->SetText(user.ShortId);
    mTabs->Buttons[3]->Object().SetActive(isOnline); // without a connection there is no account
    mTabs->ResetContainerPositions();
    mTabs->ButtonPressed(0, false);
}
void SettingsPanel::OnShown(bool visibleAtBackground) {
    VantikPanel::OnShown(OrdovaService::ObjectiveType::VisitSettings, visibleAtBackground);
}
void SettingsPanel::OnHide() {
    VantikPanel::OnHide();
    UpdateFlagShown();
}

} // namespace UI
} // namespace Ordova
