#pragma once
#include "backend/RootService.h"
#include "outside_services/StandIn.h"
#include <map>
#include <string>

namespace Ordova {

// Statistics of what players do, for whoever develops the game. Nobody waits for it, and it fails in silence.
class OrdovaAnalytics {
public:
    virtual ~OrdovaAnalytics() = default;
    virtual void SendEvent(const std::string &category, const std::string &action, const std::string &label,
                           int64_t value) = 0;
    virtual void SendScreen(const std::string &title) = 0; // he sees it now
    // What only the developers' own product statistics take.
    virtual void SendCustomEvent(const std::string &name,
                                 const std::map<std::string, std::string> &attributes) = 0;
    // To whoever counts what becomes of those that an advertisement has brought.
    virtual void TrackSimpleEvent(const std::string &name) = 0;
    virtual void SendRevenueEvent(const std::string &productId, const std::string &price,
                                  const std::string &currency,
                                  const std::string &transactionId) = 0; // counts once
    void SendEvents(const std::string &name) {                           // "PLAY_AGAINST_AI", to all three
        TrackSimpleEvent(name);
        SendCustomEvent(name, {});
        SendEvent(name, name, name, 1);
    }
};

// There is no such service in this version: nothing leaves the device.
class NoAnalytics : public VantikBehaviour, public OrdovaAnalytics, public StandIn {
public:
    void OnCreate() override { World().Provide<OrdovaAnalytics>(*this); }
    void OnDestroy() override { World().Withdraw<OrdovaAnalytics>(*this); }
    void SendEvent(const std::string &category, const std::string &action, const std::string &label,
                   int64_t) override {
        if (!Refuses) Note(category + "/" + action + "/" + label);
    }
    void SendScreen(const std::string &title) override {
        if (!Refuses) Note("screen/" + title);
    }
    void SendCustomEvent(const std::string &name,
                         const std::map<std::string, std::string> &attributes) override {
        std::string note = name;
        for (const auto &[attribute, value] : attributes) note += "/" + attribute + "=" + value;
        if (!Refuses) Note(note);
    }
    void TrackSimpleEvent(const std::string &name) override {
        if (!Refuses) Note("track/" + name);
    }
    void SendRevenueEvent(const std::string &productId, const std::string &price, const std::string &currency,
                          const std::string &transactionId) override {
        if (!Refuses) Note(productId + "/" + price + "/" + currency + "/" + transactionId);
    }
};

} // namespace Ordova
