#include "base/format.h"
#include <benchmark/benchmark.h>
#include <fmt/format.h>

// The formatter runs for almost every label and log line; the standard C++ one serves as the yardstick.
template <class Make> static void Run(benchmark::State& state, Make make) {
    int seconds = 0;
    for (auto _ : state) benchmark::DoNotOptimize(make(++seconds));
}

BENCHMARK_CAPTURE(Run, Clock, [](int s) { return Format("{0:D2}:{1:D2}", s / 60 % 60, s % 60); });
BENCHMARK_CAPTURE(Run, ClockYardstick, [](int s) { return fmt::format("{:02}:{:02}", s / 60 % 60, s % 60); });
BENCHMARK_CAPTURE(Run, LogLine, [](int s) { return Format("room {0} of {1} is gone", s, "MobaRoom"); });
BENCHMARK_CAPTURE(Run, LogLineYardstick,
                  [](int s) { return fmt::format("room {} of {} is gone", s, "MobaRoom"); });
BENCHMARK_CAPTURE(Run, OneDecimal, [](int s) { return Format("{0:F1}", float(s) / 7); });
BENCHMARK_CAPTURE(Run, OneDecimalYardstick, [](int s) { return fmt::format("{:.1f}", float(s) / 7); });
