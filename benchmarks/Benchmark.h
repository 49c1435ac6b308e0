#pragma once
#include <functional>
#include <string>
#include <vector>

// Figures that ./bench prints, a line each: name, value, unit. A file in this folder registers its own:
//
//     static const Benchmark sBreak("a hard break until all balls rest", "ms", [] {
//         Table table;                                         // set-up, not measured
//         return 1000 * SecondsPerCall([&] { table.Break(); });
//     });
//
// `./bench WORD` runs those whose name contains the word.
struct Benchmark {
    using Measure = std::function<double()>;
    Benchmark(std::string name, std::string unit, Measure measure) {
        All().push_back({std::move(name), std::move(unit), std::move(measure)});
    }

    struct Entry {
        std::string Name, Unit;
        Measure Run;
    };
    static std::vector<Entry> &All();
};

// Calls the work again and again for about half a second, and answers with the median time of one call.
double SecondsPerCall(const std::function<void()> &work);
