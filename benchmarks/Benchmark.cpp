#include "Benchmark.h"
#include "engine/core/Log.h"
#include <algorithm>
#include <chrono>
#include <cstdio>
#include <exception>

std::vector<Benchmark::Entry> &Benchmark::All() {
    static std::vector<Entry> all;
    return all;
}

double SecondsPerCall(const std::function<void()> &work) {
    using Clock = std::chrono::steady_clock;
    const auto seconds = [&](int calls) {
        const auto start = Clock::now();
        for (int i = 0; i < calls; ++i) work();
        return std::chrono::duration<double>(Clock::now() - start).count();
    };
    work(); // warms up
    int calls = 1;
    while (seconds(calls) < 0.005 && calls < 1 << 24) calls *= 2;
    std::vector<double> samples;
    for (double total = 0; total < 0.5 || samples.size() < 5; total += samples.back() * calls)
        samples.push_back(seconds(calls) / calls);
    std::nth_element(samples.begin(), samples.begin() + samples.size() / 2, samples.end());
    return samples[samples.size() / 2];
}

int main(int argc, char **argv) {
    Engine::SetLogSink([](Engine::LogKind kind, std::string_view message) { // the figures stand alone
        if (kind != Engine::LogKind::Normal)
            std::fprintf(stderr, "%.*s\n", int(message.size()), message.data());
    });
    auto &all = Benchmark::All();
    std::sort(all.begin(), all.end(), [](auto &a, auto &b) { return a.Name < b.Name; });
    int failed = 0;
    for (const auto &benchmark : all) {
        if (argc > 1 && benchmark.Name.find(argv[1]) == std::string::npos) continue;
        try {
            std::printf("%-60s %10.4g %s\n", benchmark.Name.c_str(), benchmark.Run(), benchmark.Unit.c_str());
        } catch (const std::exception &error) {
            std::printf("%-60s failed: %s\n", benchmark.Name.c_str(), error.what());
            ++failed;
        }
        std::fflush(stdout);
    }
    return failed;
}
