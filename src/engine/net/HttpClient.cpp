#include "engine/net/HttpClient.h"
#include "engine/core/World.h"
#include <algorithm>
#include <boost/asio/ssl.hpp>
#include <boost/beast.hpp>
#include <boost/beast/ssl.hpp>
#include <future>
#include <mutex>
#include <optional>
#include <thread>

namespace Engine {
namespace asio = boost::asio;
namespace beast = boost::beast;
namespace http = beast::http;
using Tcp = asio::ip::tcp;
using ErrorCode = boost::system::error_code;
using PlainStream = beast::tcp_stream;
using SecureStream = beast::ssl_stream<beast::tcp_stream>;

constexpr std::chrono::milliseconds LongestGoodbye(200);

struct HttpClient::Network {
    asio::io_context Context;
    asio::executor_work_guard<asio::io_context::executor_type> Work = asio::make_work_guard(Context);
    std::optional<asio::ssl::context> Tls; // made for the first https address
    std::thread Thread;                    // runs the context
    std::mutex Mutex;
    std::vector<std::pair<uint64_t, HttpAnswer>> Answers;

    asio::ssl::context &Secrets() {
        if (!Tls) {
            Tls.emplace(asio::ssl::context::tls_client);
            Tls->set_default_verify_paths();
            Tls->set_verify_mode(asio::ssl::verify_peer);
        }
        return *Tls;
    }
    void Answer(uint64_t id, HttpAnswer answer) {
        const std::lock_guard lock(Mutex);
        Answers.emplace_back(id, std::move(answer));
    }

    template <class Stream>
    class Exchange;
    void Begin(uint64_t id, bool post, const HttpRequest &request);
};

namespace {
struct Address {
    bool Secure = false;
    std::string Host, Port, Target;
};
// None for what is no address, and for blanks and control characters, which could forge another request.
std::optional<Address> Split(const std::string &url) {
    const auto unsafe = [](unsigned char c) { return c <= ' ' || c == 127; };
    if (std::any_of(url.begin(), url.end(), unsafe)) return {};
    Address address;
    address.Secure = url.starts_with("https://");
    if (!address.Secure && !url.starts_with("http://")) return {};
    const size_t start = address.Secure ? 8 : 7, end = std::min(url.find_first_of("/?#", start), url.size());
    std::string host = url.substr(start, end - start);
    const size_t colon = host.rfind(':');
    const bool hasPort = colon != host.npos && host.find(']', colon) == host.npos;
    address.Port = hasPort ? host.substr(colon + 1) : address.Secure ? "443" : "80";
    address.Host = host.substr(0, hasPort ? colon : host.npos);
    if (address.Host.starts_with('[') && address.Host.ends_with(']'))
        address.Host = address.Host.substr(1, address.Host.size() - 2);
    address.Target = url.substr(end, url.find('#') - end);
    if (!address.Target.starts_with('/')) address.Target.insert(0, "/");
    if (address.Host.empty() || address.Port.empty()) return {};
    return address;
}
bool BreaksLine(const std::string &text) {
    return text.find_first_of("\r\n") != text.npos;
}
} // namespace

// One request and its answer, step by step on the network's thread.
template <class Stream>
class HttpClient::Network::Exchange : public std::enable_shared_from_this<Exchange<Stream>> {
public:
    template <class... A>
    Exchange(Network &network, uint64_t id, Address address, A &&...secrets)
        : mNetwork(network), mId(id), mAddress(std::move(address)), mResolver(network.Context),
          mLimit(network.Context), mStream(network.Context, std::forward<A>(secrets)...) {}

    void Run(bool post, const HttpRequest &request) {
        mRequest.version(11);
        mRequest.method(post ? http::verb::post : http::verb::get);
        mRequest.target(mAddress.Target);
        const bool usualPort = mAddress.Port == "80" || mAddress.Port == "443";
        mRequest.set(http::field::host, usualPort ? mAddress.Host : mAddress.Host + ":" + mAddress.Port);
        mRequest.set(http::field::connection, "close");
        for (const auto &[name, value] : request.Headers) mRequest.set(name, value);
        mRequest.body() = request.Body;
        mRequest.prepare_payload();
        mAnswer.body_limit(request.SizeLimit);

        mLimit.expires_after(std::chrono::microseconds(int64_t(request.TimeLimit * 1e6)));
        mLimit.async_wait([self = this->shared_from_this()](ErrorCode error) {
            if (!error) self->Finish({0, {}, "no answer in time"});
        });
        mResolver.async_resolve(mAddress.Host, mAddress.Port, Next([this](const auto &found) {
                                    beast::get_lowest_layer(mStream).async_connect(
                                        found, Next([this](const auto &...) { Greet(); }));
                                }));
    }

private:
    // The following step, unless this one failed or time is up.
    template <class F>
    auto Next(F step) {
        return [self = this->shared_from_this(), step](ErrorCode error, const auto &...result) {
            if (self->mFinished) return;
            if (error) return self->Finish({0, {}, error.message()});
            step(result...);
        };
    }
    void Greet() {
        if constexpr (std::is_same_v<Stream, SecureStream>) {
            SSL_set_tlsext_host_name(mStream.native_handle(), mAddress.Host.c_str());
            mStream.set_verify_callback(asio::ssl::host_name_verification(mAddress.Host));
            mStream.async_handshake(asio::ssl::stream_base::client, Next([this] { Write(); }));
        } else
            Write();
    }
    void Write() {
        http::async_write(mStream, mRequest, Next([this](size_t) { Read(); }));
    }
    // The head first: the parser forgets the size limit of an answer that it gets all at once.
    void Read() {
        http::async_read_header(mStream, mBuffer, mAnswer, Next([this](size_t) { ReadBody(); }));
    }
    void ReadBody() {
        http::async_read(mStream, mBuffer, mAnswer, Next([this](size_t) {
                             auto &message = mAnswer.get();
                             Finish({int(message.result_int()), std::move(message.body()), {}});
                         }));
    }
    void Finish(HttpAnswer answer) {
        if (std::exchange(mFinished, true)) return;
        mNetwork.Answer(mId, std::move(answer));
        mLimit.cancel();
        mResolver.cancel();
        beast::get_lowest_layer(mStream).close();
    }

    Network &mNetwork;
    const uint64_t mId;
    const Address mAddress;
    Tcp::resolver mResolver;
    asio::steady_timer mLimit;
    Stream mStream;
    http::request<http::string_body> mRequest;
    http::response_parser<http::string_body> mAnswer;
    beast::flat_buffer mBuffer;
    bool mFinished = false;
};

void HttpClient::Network::Begin(uint64_t id, bool post, const HttpRequest &request) {
    const auto address = Split(request.Url);
    if (!address) return Answer(id, {0, {}, "no web address: " + request.Url});
    for (const auto &[name, value] : request.Headers)
        if (BreaksLine(name) || BreaksLine(value)) return Answer(id, {0, {}, "line break in header " + name});
    if (address->Secure)
        std::make_shared<Exchange<SecureStream>>(*this, id, *address, Secrets())->Run(post, request);
    else
        std::make_shared<Exchange<PlainStream>>(*this, id, *address)->Run(post, request);
}

HttpClient::HttpClient() : mNetwork(std::make_unique<Network>()) {
    mNetwork->Thread = std::thread([network = mNetwork.get()] { network->Context.run(); });
}
// A look-up of a name can't be broken off, and the network doesn't go before it ends. The game does.
HttpClient::~HttpClient() {
    mNetwork->Context.stop();
    mNetwork->Thread.join();
    std::promise<void> gone;
    const auto ended = gone.get_future();
    std::thread last([network = std::move(mNetwork), gone = std::move(gone)]() mutable {
        network.reset();
        gone.set_value();
    });
    ended.wait_for(LongestGoodbye) == std::future_status::ready ? last.join() : last.detach();
}
void HttpClient::OnCreate() {
    World().Provide(*this);
}
void HttpClient::OnDestroy() {
    World().Withdraw(*this);
}

void HttpClient::Get(Ref<Component> owner, HttpRequest request, Handler handler) {
    Send(false, owner, std::move(request), std::move(handler));
}
void HttpClient::Post(Ref<Component> owner, HttpRequest request, Handler handler) {
    Send(true, owner, std::move(request), std::move(handler));
}
void HttpClient::Send(bool post, Ref<Component> owner, HttpRequest request, Handler handler) {
    const uint64_t id = ++mLast;
    mPending[id] = {owner, std::move(handler), World().FrameNumber()};
    asio::post(mNetwork->Context, [network = mNetwork.get(), id, post, request = std::move(request)] {
        try {
            network->Begin(id, post, request);
        } catch (const std::exception &error) { // it would end the whole game on this thread
            network->Answer(id, {0, {}, error.what()});
        }
    });
}
void HttpClient::OnFrame() {
    {
        const std::lock_guard lock(mNetwork->Mutex);
        std::move(mNetwork->Answers.begin(), mNetwork->Answers.end(), std::back_inserter(mAnswers));
        mNetwork->Answers.clear();
    }
    for (size_t left = mAnswers.size(); left > 0; --left) { // a handler may throw: the rest comes next frame
        auto arrived = std::move(mAnswers.front());
        mAnswers.pop_front();
        if (mPending.at(arrived.first).Frame == World().FrameNumber()) {
            mAnswers.push_back(std::move(arrived));
            continue;
        }
        const Pending pending = std::move(mPending.extract(arrived.first).mapped());
        if (pending.Owner) pending.Call(arrived.second);
    }
}
} // namespace Engine
