/*
 * Runs one thread for an io_context and looks up names on short-lived threads beside it. The map
 * of look-ups needs no lock, as LookUp and Tell run on the network's thread; the other threads
 * reach the network through mDoor alone.
 */
#include "engine/net/Network.h"

namespace Engine {

std::shared_ptr<Network> Network::Shared() {
    static std::weak_ptr<Network> current;
    auto network = current.lock();
    if (!network) current = network = std::shared_ptr<Network>(new Network);
    return network;
}

Network::Network() {
    mDoor->Behind = this;
    mThread = std::thread([this] { Run(); });
}
Network::~Network() {
    {
        const std::lock_guard lock(mDoor->Mutex);
        // A look-up that ends from now on finds null and posts nothing to a Context that is going
        // away.
        mDoor->Behind = nullptr;
    }
    Context.stop();
    mThread.join();
}
// An exception, such as for memory that ran out, would end the game. What threw it runs into its time limit.
void Network::Run() {
    while (!Context.stopped()) try {
            Context.run();
        } catch (const std::exception &) {
        }
}

asio::ssl::context &Network::Secrets() {
    if (!mSecrets) {
        mSecrets.emplace(asio::ssl::context::tls_client);
        mSecrets->set_default_verify_paths();
        mSecrets->set_verify_mode(asio::ssl::verify_peer);
    }
    return *mSecrets;
}

void Network::LookUp(const std::string &host, const std::string &port, Found found) {
    const Place place(host, port);
    const auto ask = [place, door = mDoor] {
        asio::io_context own;
        ErrorCode error;
        const Addresses addresses = Tcp::resolver(own).resolve(place.first, place.second, error);
        const std::lock_guard lock(door->Mutex);
        if (Network *network = door->Behind)
            asio::post(network->Context, [=] { network->Tell(place, error, addresses); });
    };
    // Only the first to ask for a place starts a thread; later ones join its list.
    if (!mLookUps.contains(place)) std::thread(ask).detach();
    mLookUps[place].push_back(std::move(found));
}
void Network::Tell(const Place &place, ErrorCode error, const Addresses &addresses) {
    // Taken out of the map first, so a handler that asks for the same place starts a new look-up
    // and doesn't change the list being walked.
    const auto waiting = mLookUps.extract(place);
    for (const Found &found : waiting.mapped()) found(error, addresses);
}

} // namespace Engine
