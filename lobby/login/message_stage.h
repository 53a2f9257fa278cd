#pragma once
#include "core/events/ui_event_manager.h"
#include "core/panels/panel_stage.h"
#include "core/panels/windows/window.h"
#include "lobby/items/events.h"
#include "net/simulate_message.h"

// A client that receives one message after another. For tests: they check what it says and does, word by
// word.
//
//     EXPECT_EQ(ReactionTo("RoomChatResponse", R"({"code":5})"), "!5 ");   // an alert
//     EXPECT_EQ(ReactionTo("RoomChatResponse", R"({"code":0})"),
//               Words(LobbyEvent::LOBBY_ROOMCHAT_ADDCHATDATA));
struct MessageStage : GameUI::PanelStage {
    // `describe` puts into words what the test needs to know about an event's argument, besides numbers and
    // texts.
    explicit MessageStage(std::string (*describe)(const EventArg&) = nullptr) {
        Ear::describe = describe;
        for (int event = LobbyEvent::RESULT_CODE; event < LobbyEvent::RESULT_CODE + 1000; ++event)
            Listen({event});
        GameUI::Window::player = [](const auto& window) { AddWord("!" + window.content); };
        GameUI::Window::reader = AddWord;
    }

    ~MessageStage() {
        ears_.clear();
        Ear::said.clear();
        GameUI::Window::player = nullptr;
        GameUI::Window::reader = nullptr;
    }

    void Listen(std::initializer_list<int> events) {
        for (const int event : events)
            UIEventManager::Instance().AddEventListener(event, bind<&Ear::Hear>(AddEar(event)));
    }

    // Listens to an event of a room, or of GameEventManager.
    template <class Bus> void Listen(Bus& bus, int event) {
        bus.AddEventListener(event, bind<&Ear::Hear>(AddEar(event)));
    }

    static void AddWord(const std::string& word) { Ear::said += word + ' '; }
    static std::string TakeWords() { return std::exchange(Ear::said, {}); }

    template <class T> static const T& Plain(const T& word) { return word; }
    template <class T, class Bus> static int Plain(EventWith<T, Bus> event) { return event; }

    template <class... T> static std::string Words(const T&... words) {
        std::string all;
        ((all += Format("{0} ", Plain(words))), ...);
        return all;
    }

    std::string ReactionTo(const char* message, std::string_view json) {
        SimulateMessage(message, json);
        return TakeWords();
    }

private:
    // Says the number of each event, and what it carries.
    struct Ear : Object {
        void Hear(const EventArg& argument) {
            std::string word = std::to_string(event);
            if (const int* const number = argument.As<int>()) word += '=' + std::to_string(*number);
            if (const auto* const text = argument.As<std::string>()) word += '=' + *text;
            if (const bool* const on = argument.As<bool>()) word += *on ? "=on" : "=off";
            if (const std::string more = describe ? describe(argument) : ""; !more.empty())
                word += '=' + more;
            AddWord(word);
        }

        int event = 0;
        static inline std::string said;
        static inline std::string (*describe)(const EventArg&);
    };

    Ear* AddEar(int event) {
        ears_.push_back(make<Ear>());
        ears_.back()->event = event;
        return ears_.back().get();
    }

    std::vector<Ref<Ear>> ears_;
};
