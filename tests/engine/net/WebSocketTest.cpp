#include "engine/net/WebSocket.h"
#include "engine/net/Line.h"
#include "support/Await.h"
#include "support/TestWorld.h"
#include <boost/beast/ssl.hpp>
#include <filesystem>
#include <gmock/gmock.h>
#include <openssl/pem.h>
#include <openssl/x509v3.h>
using namespace Engine;
using namespace std::chrono_literals;
using testing::ElementsAre;
using testing::HasSubstr;

namespace {
// Says back what it is told, on a thread of its own, to one client after the other. Some words have a
// meaning.
class EchoServer {
public:
    explicit EchoServer(asio::ssl::context *secrets = nullptr) : mSecrets(secrets) {
        Port = std::to_string(mDoor.local_endpoint().port());
        mThread = std::thread([this] {
            for (ErrorCode gone; !gone;) {
                Tcp::socket line(mContext);
                mDoor.accept(line, gone);
                if (!gone) Greet(std::move(line));
            }
        });
    }
    ~EchoServer() {
        shutdown(mDoor.native_handle(), SHUT_RDWR);
        mThread.join();
    }
    std::string Port;

private:
    void Greet(Tcp::socket line) {
        if (!mSecrets) return Serve(line);
        ErrorCode error;
        asio::ssl::stream<Tcp::socket> secret(std::move(line), *mSecrets);
        secret.handshake(asio::ssl::stream_base::server, error);
        if (!error) Serve(secret);
    }
    template <class Line>
    static void Serve(Line &line) {
        ErrorCode error;
        beast::flat_buffer buffer;
        http::request<http::string_body> request;
        http::read(line, buffer, request, error);
        if (request["Token"] != "right") {
            http::write(line, http::response<http::empty_body>(http::status::unauthorized, 11), error);
            return;
        }
        beast::websocket::stream<Line &> socket(line);
        socket.accept(request, error);
        while (!error) {
            buffer.clear();
            socket.read(buffer, error);
            const std::string text = beast::buffers_to_string(buffer.data());
            if (text == "bye") return socket.close({beast::websocket::close_code(4001), "moved"}, error);
            if (text == "hang up") return;
            if (text == "sleep") std::this_thread::sleep_for(300ms);
            socket.write(asio::buffer(text == "much" ? std::string(5000, 'x') : text), error);
        }
    }

    asio::ssl::context *mSecrets;
    asio::io_context mContext;
    Tcp::acceptor mDoor{mContext, {asio::ip::address_v4::loopback(), 0}};
    std::thread mThread;
};

struct Client {
    TestWorld World;
    WebSocket &Socket = World.Root().Child("socket").Add<WebSocket>();
    std::vector<std::string> Texts;
    std::vector<WebSocketEnd> Ends;
    int Openings = 0;

    Client() {
        Socket.Opened.Add([this] { ++Openings; });
        Socket.Received.Add([this](const std::string &text) { Texts.push_back(text); });
        Socket.Closed.Add([this](const WebSocketEnd &end) { Ends.push_back(end); });
    }
    template <class F>
    void WaitUntil(F done) {
        Await(done, [this] { World.RunFrames(1); });
    }
    // What a line comes to on which this is said.
    WebSocketEnd Try(const std::string &url, const std::string &text, const char *token = "right") {
        WebSocketRequest request{url, {{"Token", token}}};
        request.SizeLimit = 1000;
        request.SilenceLimit = 0.1;
        Socket.Open(request);
        Socket.Send(text);
        Ends.clear();
        WaitUntil([this] { return !Ends.empty(); });
        return Ends[0];
    }
};

// A certificate for "localhost" that signs itself, and its key, in one file.
std::string WriteCertificate() {
    EVP_PKEY *key = EVP_EC_gen("P-256");
    X509 *certificate = X509_new();
    X509_set_version(certificate, 2);
    X509_gmtime_adj(X509_getm_notBefore(certificate), -60);
    X509_gmtime_adj(X509_getm_notAfter(certificate), 3600);
    X509_set_pubkey(certificate, key);
    X509_NAME *name = X509_get_subject_name(certificate);
    X509_NAME_add_entry_by_txt(name, "CN", MBSTRING_ASC, reinterpret_cast<const uint8_t *>("localhost"), -1,
                               -1, 0);
    X509_set_issuer_name(certificate, name);
    X509_EXTENSION *alias = X509V3_EXT_conf_nid(nullptr, nullptr, NID_subject_alt_name, "DNS:localhost");
    X509_add_ext(certificate, alias, -1);
    X509_sign(certificate, key, EVP_sha256());
    const std::string path =
        std::filesystem::temp_directory_path() / ("certificate" + std::to_string(getpid()));
    FILE *file = std::fopen(path.c_str(), "w");
    PEM_write_PrivateKey(file, key, nullptr, nullptr, 0, nullptr, nullptr);
    PEM_write_X509(file, certificate);
    std::fclose(file);
    X509_EXTENSION_free(alias);
    X509_free(certificate);
    EVP_PKEY_free(key);
    return path;
}
} // namespace

TEST(WebSocketTest, SaysAndHearsInOrder) {
    EchoServer server;
    Client client;
    client.Socket.Open({"ws://127.0.0.1:" + server.Port, {{"Token", "right"}}});
    for (const char *text : {"one", "Zwei ü", "three"}) client.Socket.Send(text);
    EXPECT_EQ(client.Openings, 0);
    client.WaitUntil([&] { return client.Texts.size() == 3; });
    EXPECT_EQ(client.Openings, 1);
    EXPECT_THAT(client.Texts, ElementsAre("one", "Zwei ü", "three"));

    client.Socket.Received.Add([&](auto &) { client.Socket.Close(); });
    for (const char *text : {"last", "unheard"}) client.Socket.Send(text);
    client.WaitUntil([&] { return client.Texts.size() > 3; });
    client.World.RunFrames(5);
    EXPECT_EQ(client.Texts.size(), 4u);
    EXPECT_TRUE(client.Ends.empty());
}

TEST(WebSocketTest, TellsWhyItEnded) {
    EchoServer server;
    Client client;
    const std::string url = "ws://127.0.0.1:" + server.Port;
    EXPECT_EQ(client.Try(url, "", "wrong").Refusal, 401);
    const WebSocketEnd bye = client.Try(url, "bye");
    EXPECT_EQ(bye.Code, 4001);
    EXPECT_EQ(bye.Reason, "moved");
    EXPECT_THAT(client.Try(url, "much").Reason, HasSubstr("limit"));
    EXPECT_THAT(client.Try(url, "sleep").Reason, HasSubstr("time"));
    EXPECT_EQ(client.Try(url, "hang up").Code, 0);
    EXPECT_THAT(client.Try("ws://127.0.0.1:1", "").Reason, HasSubstr("refused"));
    EXPECT_THAT(client.Try("http://127.0.0.1", "").Reason, HasSubstr("address"));
    EXPECT_TRUE(client.Texts.empty());
}

TEST(WebSocketTest, TrustsOnlyTheServerOfThatName) {
    const std::string certificate = WriteCertificate();
    asio::ssl::context secrets(asio::ssl::context::tls_server);
    secrets.use_certificate_chain_file(certificate);
    secrets.use_private_key_file(certificate, asio::ssl::context::pem);
    EchoServer server(&secrets);
    const std::string named = "wss://localhost:" + server.Port, numbered = "wss://127.0.0.1:" + server.Port;
    EXPECT_THAT(Client().Try(named, "bye").Reason, HasSubstr("certificate")); // signed by nobody known

    setenv("SSL_CERT_FILE", certificate.c_str(), 1);
    EXPECT_EQ(Client().Try(named, "bye").Code, 4001);
    EXPECT_THAT(Client().Try(numbered, "bye").Reason, HasSubstr("certificate"));
    unsetenv("SSL_CERT_FILE");
    std::filesystem::remove(certificate);
}
