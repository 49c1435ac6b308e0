#pragma once
#include <arpa/inet.h>
#include <atomic>
#include <functional>
#include <poll.h>
#include <stdexcept>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <utility>
#include <vector>

// An HTTP server on this machine. Answers each request, which ends with its body, by the given function, on a
// thread of its own. An empty answer keeps the asker waiting. A connection stays open for the next request if
// the answer says how long it is and not "Connection: close".
class LocalServer {
public:
    explicit LocalServer(std::function<std::string(const std::string &request)> answer)
        : mAnswer(std::move(answer)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        if (bind(mDoor, reinterpret_cast<sockaddr *>(&address), size) || listen(mDoor, 64) ||
            getsockname(mDoor, reinterpret_cast<sockaddr *>(&address), &size))
            throw std::runtime_error("no local server");
        Url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        mThread = std::thread([this] { Serve(); });
    }
    ~LocalServer() {
        shutdown(mDoor, SHUT_RDWR);
        mThread.join();
        for (const Client &client : mClients) close(client.Socket);
        close(mDoor);
    }
    std::string Url;
    std::atomic<int> Connections = 0; // so far

    static std::string Ok(const std::string &body) {
        return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
    }
    static inline const std::string HangUp = "Connection: close"; // an answer of nothing

private:
    struct Client {
        int Socket;
        std::string Request{};
    };
    static bool Complete(const std::string &request) {
        const size_t head = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
        return head != request.npos && (length == request.npos ||
                                        request.size() >= head + 4 + std::stoul(request.substr(length + 16)));
    }
    void Serve() {
        for (;;) {
            std::vector<pollfd> lines{{mDoor, POLLIN, 0}};
            for (const Client &client : mClients) lines.push_back({client.Socket, POLLIN, 0});
            poll(lines.data(), lines.size(), -1);
            for (size_t i = mClients.size(); i > 0; --i)
                if (lines[i].revents && !Read(mClients[i - 1])) {
                    close(mClients[i - 1].Socket);
                    mClients.erase(mClients.begin() + ptrdiff_t(i) - 1);
                }
            if (!lines[0].revents) continue;
            const int client = accept(mDoor, nullptr, nullptr);
            if (client < 0) return;
            mClients.push_back({client});
            ++Connections;
        }
    }
    bool Read(Client &client) { // answers whether the connection stays open
        char buffer[4096];
        const ssize_t count = recv(client.Socket, buffer, sizeof buffer, 0);
        if (count <= 0) return false;
        client.Request.append(buffer, size_t(count));
        if (!Complete(client.Request)) return true;
        const std::string answer = mAnswer(std::exchange(client.Request, {}));
        if (answer.empty()) return true;
        if (answer != HangUp) send(client.Socket, answer.data(), answer.size(), MSG_NOSIGNAL);
        return answer.find("Content-Length: ") != answer.npos && answer.find(HangUp) == answer.npos;
    }
    const std::function<std::string(const std::string &)> mAnswer;
    const int mDoor = socket(AF_INET, SOCK_STREAM, 0);
    std::vector<Client> mClients;
    std::thread mThread;
};
