#pragma once
#include "backend/RootService.h"
#include "engine/storage/Record.h"
#include <map>

namespace Ordova {

// Hands what the backend pushes to those who registered for it, by the names of an object and a method. What
// nobody registered for reaches nobody, and neither does an argument that isn't the record they expect.
class HubMessages : public RootService<HubMessages> {
public:
    // The owner is the component that handles it: when it is gone, so is the handler. Of several handlers for
    // the same names each is called.
    template <class T>
    void Register(const std::string &object, const std::string &method, Engine::Ref<Engine::Component> owner,
                  std::function<void(const T &)> handler) {
        mHandlers.insert({{object, method}, {owner, [handler](const std::string &argument) {
                                                 const auto record = Engine::ReadJson<T>(argument);
                                                 if (record) handler(*record);
                                                 return record.has_value();
                                             }}});
    }
    void Register(const std::string &object, const std::string &method, Engine::Ref<Engine::Component> owner,
                  std::function<void()> handler); // whatever the argument

    void MessageEngine(const std::string &object, const std::string &method, const std::string &argument);

private:
    struct Handler {
        Engine::Ref<Engine::Component> Owner;
        std::function<bool(const std::string &argument)> Call; // false: not what it expects
    };
    std::multimap<std::pair<std::string, std::string>, Handler> mHandlers;
};

} // namespace Ordova
