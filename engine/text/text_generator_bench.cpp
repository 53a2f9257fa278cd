/*
 * Measures how long it takes to lay out text. Two benchmarks give the same long chat to a
 * TextGenerator, one through Populate and one through PreferredHeight, and a third just writes
 * vertices, as a floor to compare them with. The first two count units of text as items, the third
 * counts groups of four vertices.
 */
#include "engine/text/text_generator.h"
#include <benchmark/benchmark.h>

namespace {
TextSettings ChatBox() {
    TextSettings s;
    s.font = Font::Find("Default");
    s.fontSize = 24;
    s.extents = {600, 0};
    s.verticalOverflow = VerticalWrapMode::Overflow;
    return s;
}

std::string Chat() {
    std::string chat;
    for (int i = 0; i < 100; ++i)
        chat += "<color=#ffd24a>[World] Player " + std::to_string(i) +
                ":</color> 大家好，有人一起打排位吗？ Looking for a jungler, we start at 20:30!\n";
    return chat;
}

// A long chat that changes every time, with all letters already in the texture.
void LayOutChat(benchmark::State& state) {
    const TextSettings settings = ChatBox();
    std::string chat = Chat();
    TextGenerator generator;
    for (auto _ : state) {
        // Populate does nothing for the text that it was given last, so the final character
        // alternates. The first pass replaces the line end with '.'.
        chat.back() = chat.back() == '.' ? '!' : '.';
        generator.Populate(chat, settings);
        benchmark::DoNotOptimize(generator.Vertices().data());
    }
    state.SetItemsProcessed(state.iterations() * generator.VisibleCount());
}

BENCHMARK(LayOutChat);

void MeasureChat(benchmark::State& state) {
    const TextSettings settings = ChatBox();
    std::string chat = Chat();
    TextGenerator generator;
    for (auto _ : state) {
        chat.back() = chat.back() == '.' ? '!' : '.';
        benchmark::DoNotOptimize(generator.PreferredHeight(chat, settings));
    }
    // PreferredHeight doesn't populate, so VisibleCount would be 0 without this call. It stays
    // outside the measured loop.
    generator.Populate(chat, settings);
    state.SetItemsProcessed(state.iterations() * generator.VisibleCount());
}

BENCHMARK(MeasureChat);

// The minimum: only writing the vertices.
void WriteVertices(benchmark::State& state) {
    std::vector<Vertex> vertices(4 * 10000);
    for (auto _ : state) {
        for (Vertex& v : vertices) {
            v.position = {1, 2, 0};
            v.color = {};
            v.uv0 = {0, 1};
        }
        benchmark::DoNotOptimize(vertices.data());
        benchmark::ClobberMemory();
    }
    state.SetItemsProcessed(state.iterations() * 10000);
}

BENCHMARK(WriteVertices);
}   // namespace
