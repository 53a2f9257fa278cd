/*
 * Compares a write through TSimpleNotifier to eight listeners with eight direct calls. Both sides
 * run the same method on the same panels in each benchmark iteration, so their summed times can be
 * divided to give the ratio.
 */
#include "base/notifier.h"
#include "base/subscriptions.h"
#include <benchmark/benchmark.h>
#include <chrono>

namespace {
struct Panel : Object {
    long shown = 0;
    int changes = 0;
    Subscriptions listening;

    // Not inlined, so that the direct loop pays for real calls as well.
    [[gnu::noinline]] void OnLevel(int now, int last) {
        shown += now;
        changes += now != last;
    }
};

template <class Step> double nanoseconds(int times, Step step) {
    const auto start = std::chrono::steady_clock::now();
    for (int i = 0; i < times; ++i) step(i);
    return std::chrono::duration<double, std::nano>(std::chrono::steady_clock::now() - start).count() / times;
}

// One write with 8 listeners, compared with calling the 8 directly. The ratio must stay below 1.5.
void WriteAgainstDirectCalls(benchmark::State& state) {
    std::vector<Ref<Panel>> panels;
    // Starts below the first written 0, and each later batch of 1000 begins after a 999, so every
    // write is a change and notifies.
    const auto level = std::make_unique<TSimpleNotifier<int>>(-1);
    for (int i = 0; i < 8; ++i) {
        panels.push_back(make<Panel>());
        level->AddListener(panels[i]->listening.bind<&Panel::OnLevel>(panels[i].get()));
    }
    double direct = 0, write = 0;
    for (auto _ : state) {
        direct += nanoseconds(1000, [&](int i) {
            for (const auto& panel : panels) panel->OnLevel(i, i - 1);
        });
        write += nanoseconds(1000, [&](int i) { level->SetValue(i); });
    }
    using benchmark::Counter;
    state.counters["direct_ns"] = Counter(direct, Counter::kAvgIterations);
    state.counters["write_ns"] = Counter(write, Counter::kAvgIterations);
    // A quotient of two sums, so unlike the times it isn't averaged over the iterations.
    state.counters["ratio"] = write / direct;
}

BENCHMARK(WriteAgainstDirectCalls)->Repetitions(9)->ReportAggregatesOnly();
}   // namespace
