#include "Benchmark.h"
#include "support/TestAccount.h"
#include <algorithm>
#include <chrono>

// A game and the server at home, over the net as they are on a player's machine.
namespace {
struct Pair {
    ServerAtTest Server;
    TestWorld World;
    TestAccount Account{World, Server};

    template <class Request, class Answer>
    double Milliseconds(const OrdovaService::Call<Request, Answer> &call, const Request &request) {
        const auto start = std::chrono::steady_clock::now();
        bool isThere = false;
        Account.Connection.Post(call, request, &Account.Connection, [&](const auto &) { isThere = true; });
        while (!isThere) World.Frame(0);
        return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
    }
};
} // namespace

static const std::vector<double> &TimesOfThousandCalls() {
    static const std::vector<double> times = [] {
        Pair pair;
        std::vector<double> all;
        for (int i = 0; i < 1000; ++i)
            all.push_back(pair.Milliseconds(OrdovaService::Calls::GetUserData, std::string("getuserdata")));
        std::ranges::sort(all);
        return all;
    }();
    return times;
}
static const Benchmark sMedian("server: the player's record, from the call to the answer, median of 1,000",
                               "ms", [] { return TimesOfThousandCalls()[500]; });
static const Benchmark sWorst("server: the player's record, from the call to the answer, worst of 1,000",
                              "ms", [] { return TimesOfThousandCalls().back(); });

static OrdovaService::LoginRequest SomeLogin() {
    OrdovaService::LoginRequest request;
    request.GuestLoginData = OrdovaService::GuestLoginData{"somebody"};
    request.MainVersion = 1;
    request.SubVersion = 37;
    return request;
}
static const Benchmark sLogin("server: a login, from the call to the answer", "ms", [] {
    Pair pair;
    std::vector<double> times;
    for (int i = 0; i < 100; ++i)
        times.push_back(pair.Milliseconds(OrdovaService::Calls::Login, SomeLogin()));
    std::ranges::nth_element(times, times.begin() + 50);
    return times[50];
});
static const Benchmark sLoginSize("server: the answer to a login", "KB", [] {
    OrdovaServer::World world;
    const auto answer =
        world.Answer({OrdovaService::Calls::Login.Path, "", "", Engine::WriteJson(SomeLogin())});
    return double(answer.Body.size()) / 1024;
});
