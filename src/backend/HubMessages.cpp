/*
 * Keeps handlers under pairs of object and method name and calls those that match a pushed
 * message. Handlers of owners that are gone are removed at the next message, not when the owner
 * goes.
 */
#include "backend/HubMessages.h"
#include "foundation/Logger.h"

namespace Ordova {

void HubMessages::Register(const std::string &object, const std::string &method,
                           Engine::Ref<Engine::Component> owner, std::function<void()> handler) {
    mHandlers.insert({{object, method}, {owner, [handler](const std::string &) {
                                             handler();
                                             // Without a record to read, no argument can be wrong,
                                             // so the warning never comes for these.
                                             return true;
                                         }}});
}

void HubMessages::MessageEngine(const std::string &object, const std::string &method,
                                const std::string &argument) {
    std::erase_if(mHandlers, [](const auto &entry) { return !entry.second.Owner; });
    const auto [begin, end] = mHandlers.equal_range({object, method});
    std::vector<Handler> handlers; // one may register more
    for (auto entry = begin; entry != end; ++entry) handlers.push_back(entry->second);
    for (const Handler &handler : handlers)
        World().Guard("a push", [&] {
            // The owner is tested again because an earlier handler of the same message may have
            // removed it.
            if (handler.Owner && !handler.Call(argument))
                Logger::LogWarning("The backend pushed an argument that can't be read, for " + method);
        });
}

} // namespace Ordova
