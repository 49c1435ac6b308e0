#pragma once
#include <arpa/inet.h>
#include <functional>
#include <stdexcept>
#include <string>
#include <sys/socket.h>
#include <thread>
#include <unistd.h>
#include <vector>

// An HTTP server on this machine. Answers each request, which ends with its body, by the given function, on a
// thread of its own. An empty answer keeps the asker waiting.
class LocalServer {
public:
    explicit LocalServer(std::function<std::string(const std::string &request)> answer)
        : mAnswer(std::move(answer)) {
        sockaddr_in address{};
        address.sin_family = AF_INET;
        address.sin_addr.s_addr = htonl(INADDR_LOOPBACK);
        socklen_t size = sizeof address;
        if (bind(mSocket, reinterpret_cast<sockaddr *>(&address), size) || listen(mSocket, 64) ||
            getsockname(mSocket, reinterpret_cast<sockaddr *>(&address), &size))
            throw std::runtime_error("no local server");
        Url = "http://127.0.0.1:" + std::to_string(ntohs(address.sin_port));
        mThread = std::thread([this] {
            for (int client; (client = accept(mSocket, nullptr, nullptr)) >= 0;) Serve(client);
        });
    }
    ~LocalServer() {
        shutdown(mSocket, SHUT_RDWR);
        mThread.join();
        for (int client : mSilent) close(client);
        close(mSocket);
    }
    std::string Url;

    static std::string Ok(const std::string &body) {
        return "HTTP/1.1 200 OK\r\nContent-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
    }

private:
    static bool Complete(const std::string &request) {
        const size_t head = request.find("\r\n\r\n"), length = request.find("Content-Length: ");
        return head != request.npos && (length == request.npos ||
                                        request.size() >= head + 4 + std::stoul(request.substr(length + 16)));
    }
    void Serve(int client) {
        std::string request;
        char buffer[4096];
        while (!Complete(request)) {
            const ssize_t count = recv(client, buffer, sizeof buffer, 0);
            if (count <= 0) break;
            request.append(buffer, size_t(count));
        }
        const std::string answer = mAnswer(request);
        if (answer.empty()) return mSilent.push_back(client);
        send(client, answer.data(), answer.size(), MSG_NOSIGNAL);
        close(client);
    }
    const std::function<std::string(const std::string &)> mAnswer;
    const int mSocket = socket(AF_INET, SOCK_STREAM, 0);
    std::vector<int> mSilent;
    std::thread mThread;
};
