#pragma once
#include <boost/asio.hpp>
#include <boost/asio/ssl.hpp>
#include <map>
#include <memory>
#include <mutex>
#include <optional>
#include <thread>
#include <utility> // which the next one forgets

namespace Engine {
namespace asio = boost::asio;
using Tcp = asio::ip::tcp;
using ErrorCode = boost::system::error_code;

// The thread on which all that this folder does with servers happens, and what it needs there. For this
// folder's bodies alone: what it includes takes long to compile.
class Network {
public:
    static std::shared_ptr<Network> Shared(); // made for the first who asks, gone with the last who holds it
    ~Network();                               // gives up what is under way
    Network(const Network &) = delete;

    asio::io_context Context;

    // The following only on the network's thread.
    asio::ssl::context &Secrets(); // checks certificates by the system's list
    // Servers of names, which may take long or never answer, hold up nobody but who asks for the same name.
    using Addresses = Tcp::resolver::results_type;
    using Found = std::function<void(ErrorCode, const Addresses &)>;
    void LookUp(const std::string &host, const std::string &port, Found found);

private:
    using Place = std::pair<std::string, std::string>;
    struct Door { // look-ups can't be broken off: they may end after the network is gone
        std::mutex Mutex;
        Network *Behind;
    };
    Network();
    void Run();
    void Tell(const Place &place, ErrorCode error, const Addresses &addresses);

    asio::executor_work_guard<asio::io_context::executor_type> mWork = asio::make_work_guard(Context);
    std::optional<asio::ssl::context> mSecrets;
    std::map<Place, std::vector<Found>> mLookUps;
    const std::shared_ptr<Door> mDoor = std::make_shared<Door>();
    std::thread mThread;
};

// Carries values from the network's thread to the game's.
template <class T>
class Inbox {
public:
    void Add(T value) {
        const std::lock_guard lock(mMutex);
        mValues.push_back(std::move(value));
    }
    std::vector<T> Take() {
        const std::lock_guard lock(mMutex);
        return std::exchange(mValues, {});
    }

private:
    std::mutex mMutex;
    std::vector<T> mValues;
};

} // namespace Engine
