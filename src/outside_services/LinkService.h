#pragma once
#include "backend/RootService.h"
#include "outside_services/StandIn.h"
#include <functional>

namespace Ordova {

// Short links to the game's page, and what led a new player to it. Only OrdovaDynamicLink asks it.
class LinkService {
public:
    virtual ~LinkService() = default;
    std::function<void(const std::string &link)> LinkReceived; // the game was installed by following it
    virtual bool IsAvailable() const = 0;
    virtual void Shorten(const std::string &link,
                         std::function<void(const std::string &)> done) = 0; // later; "": it didn't work
};

// There are no such links in this version.
class NoLinkService : public VantikBehaviour, public LinkService, public StandIn {
public:
    NoLinkService() { Refuses = true; }
    void OnCreate() override { World().Provide<LinkService>(*this); }
    void OnDestroy() override { World().Withdraw<LinkService>(*this); }
    bool IsAvailable() const override { return !Refuses; }
    void Shorten(const std::string &link, std::function<void(const std::string &)> done) override {
        Note(link);
        After(0, [this, link, done = std::move(done)] { done(Refuses ? "" : link); });
    }
};

} // namespace Ordova
