#include "backend/WebConfig.h"
#include "backend/Calls.h"
#include "backend/HelperManager.h"
#include "engine/net/WebAddress.h"
#include "engine/storage/Files.h"
#include "foundation/Logger.h"
#include "foundation/QuickConfig.h"
#include <sstream>
#include <stdexcept>

namespace Ordova {

// Names of VantikApplication, with blanks between them.
static int ReadProducts(const std::string &names) {
    std::istringstream words(names);
    int products = 0;
    for (std::string name; words >> name;) products |= int(HelperManager::ParseEnum<VantikApplication>(name));
    return products;
}

WebConfig WebConfig::Read(const std::filesystem::path &file) {
    const auto text = Engine::ReadFile(file);
    if (!text) throw std::runtime_error("can't read " + file.string());
    QuickConfig lines;
    lines.ReadConfigFromText(*text, file.string());

    WebConfig config;
    const std::pair<const char *, std::string &> values[] = {{"Host", config.Host},
                                                             {"ContentHost", config.ContentHost},
                                                             {"CrossDomainHost", config.CrossDomainHost},
                                                             {"BuildName", config.BuildName},
                                                             {"AppId", config.AppId},
                                                             {"AppLink", config.AppLink},
                                                             {"StoreLink", config.StoreLink},
                                                             {"AppName", config.AppName},
                                                             {"BundleName", config.BundleName},
                                                             {"WebTrackingId", config.WebTrackingId},
                                                             {"MobileTrackingId", config.MobileTrackingId},
                                                             {"SessionTimeout", config.SessionTimeout},
                                                             {"OneSignalAppId", config.OneSignalAppId},
                                                             {"GoogleProjectId", config.GoogleProjectId},
                                                             {"TokenSalt", config.TokenSalt},
                                                             {"VipWeekly", config.VipWeekly},
                                                             {"VipMonthly", config.VipMonthly},
                                                             {"PrivacyPage", config.PrivacyPage},
                                                             {"TermsPage", config.TermsPage},
                                                             {"ChallengeSecret", config.ChallengeSecret},
                                                             {"ChallengeStepPath", config.Paths.Step},
                                                             {"TicketPath", config.Paths.Ticket},
                                                             {"VideoRewardPath", config.Paths.VideoReward},
                                                             {"GameServerToken", config.GameServerToken},
                                                             {"FacebookPage", config.Pages.Facebook},
                                                             {"YouTubePage", config.Pages.YouTube},
                                                             {"WebSite", config.Pages.WebSite},
                                                             {"InstagramPage", config.Pages.Instagram},
                                                             {"ContactPage", config.Pages.Contact},
                                                             {"SnookerAppName", config.Snooker.Name},
                                                             {"SnookerAppLink", config.Snooker.AppLink},
                                                             {"SnookerStoreLink", config.Snooker.StoreLink},
                                                             {"CaromAppName", config.Carom.Name},
                                                             {"CaromAppLink", config.Carom.AppLink},
                                                             {"CaromStoreLink", config.Carom.StoreLink}};
    for (const auto &[key, value] : values)
        if (const std::string *known = lines.GetConfig(key)) value = *known;
    constexpr int everyGame = -1;
    const std::string *games = lines.GetConfig("Products");
    config.Products = games ? ReadProducts(*games) : everyGame;
    if (!lines.GetConfig("Host")) {
        Logger::LogError(file.string() + " names no Host: the game can only be played offline.");
        return config;
    }
    const auto host = Engine::WebAddress::Read(config.Host, "http");
    if (!host || !(host->Secure || config.IsOnThisMachine()))
        throw std::runtime_error(file.string() + ": Host must begin with https://");
    if (config.Host.find(":PORT/") != config.Host.npos)
        config.mWritten = {config.Host, config.ContentHost, config.CrossDomainHost};
    return config;
}

std::string WebConfig::ApiAddress(const std::string &path) const {
    using namespace OrdovaService;
    const std::pair<std::string_view, const std::string &> chosen[] = {
        {Calls::CompleteChallengeStep.Path, Paths.Step},
        {Calls::ConsumeTicket.Path, Paths.Ticket},
        {Calls::RewardVideoAd.Path, Paths.VideoReward}};
    for (const auto &[usual, own] : chosen)
        if (path == usual && !own.empty()) return Host + "api/" + own;
    return Host + "api/" + path;
}

void WebConfig::SetBackend(const std::string &address) {
    Host = address;
    ContentHost = address + "content/";
    CrossDomainHost = address + "crossdomain.xml";
    mWritten = {};
}

bool WebConfig::IsOnThisMachine() const {
    const auto host = Engine::WebAddress::Read(Host, "http");
    return host && (host->Host == "127.0.0.1" || host->Host == "::1" || host->Host == "localhost");
}

void WebConfig::SetPort(int port) {
    std::string *const addresses[] = {&Host, &ContentHost, &CrossDomainHost};
    for (size_t i = 0; i < mWritten.size(); ++i) {
        *addresses[i] = mWritten[i];
        if (const size_t at = mWritten[i].find(":PORT/"); at != std::string::npos)
            addresses[i]->replace(at, 6, ":" + std::to_string(port) + "/");
    }
}

} // namespace Ordova
