#pragma once
#include "backend/RootService.h"
#include "startup/services/StandIn.h"
#include <map>
#include <string>

namespace Ordova {

// Statistics of what players do, for whoever develops the game. Nobody waits for it, and it fails in silence.
class OrdovaAnalytics {
public:
    virtual ~OrdovaAnalytics() = default;
    virtual void SendEvent(const std::string &category, const std::string &action, const std::string &label,
                           int64_t value) = 0;
    // What only the developers' own product statistics take.
    virtual void SendCustomEvent(const std::string &name,
                                 const std::map<std::string, std::string> &attributes) = 0;
    virtual void SendRevenueEvent(const std::string &productId, const std::string &price,
                                  const std::string &currency) = 0;
    void SendEvents(const std::string &name) { SendEvent(name, name, name, 1); } // "PLAY_AGAINST_AI"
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
    void SendCustomEvent(const std::string &name,
                         const std::map<std::string, std::string> &attributes) override {
        std::string note = name;
        for (const auto &[attribute, value] : attributes) note += "/" + attribute + "=" + value;
        if (!Refuses) Note(note);
    }
    void SendRevenueEvent(const std::string &productId, const std::string &price,
                          const std::string &currency) override {
        if (!Refuses) Note(productId + "/" + price + "/" + currency);
    }
};

} // namespace Ordova
