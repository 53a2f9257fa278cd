#pragma once
#include "base/date_time.h"
#include "base/notifier.h"
#include "base/text.h"
#include "base/timer.h"
#include "protocol/messages/room_types.h"

enum class EModuleLimitType : std::int32_t { Close, Open, Date, Week, DateClose };

enum class EModuleType : std::int32_t {
    Unknown = 0,
    FiveRank = 3,
    Single = int(MobaRoom::RoomType::MatchSingle),
    Rank = int(MobaRoom::RoomType::MatchRank),
    Match1V1 = int(MobaRoom::RoomType::Match1V1),
    FireMatch5V5 = int(MobaRoom::RoomType::FireMatch5V5)
};

// A daily time window, in seconds since midnight; both ends are included.
struct DayPart {
    int begin = 0, end = 0;
    bool Contains(int second) const { return begin <= second && second <= end; }
};

// When a game mode is open, by the lobby's clock and the server's rules. Lobby screens check IsOpen() before
// they create a room, and listen for changes to gray out their buttons. It updates itself, more often the
// closer the next change is.
class ModuleOpenData : public Object {
public:
    // Whether it is open now, and whether it was before the last change.
    using Listener = Callback<void(bool, bool)>;

    explicit ModuleOpenData(EModuleType type) : type_(type) {}

    EModuleType ModuleType() const { return type_; }
    EModuleLimitType LimitType() const { return limitType_; }
    bool IsOpen() const { return isOpen_; }
    bool IsMsgResponse() const { return isMsgResponse_; }     // the server's rule has arrived
    void SetIsMsgResponse(bool response);                     // calls all listeners when the rule arrives
    const std::string& OpenTip() const { return openTip_; }   // shown to players while the mode is closed

    void SetOpenTip(const std::string& tip) {
        if (!tip.empty()) openTip_ = tip;
    }

    void AddListener(const Listener& listener);   // also calls it at once
    void RemoveListener(const Listener& listener) { listeners_.Remove(listener); }
    void RemoveAllListener() { listeners_.Clear(); }

    int GetDayPartCount() const { return int(dayParts_.size()); }
    std::optional<DayPart> GetDayPart(int index) const;
    std::string GetWeekOpenStr() const;   // the names of the days when it is open

    void Clear();   // doesn't notify listeners; keeps the kind of rule, its dates and days

    // For a date rule, `param` holds two days like 20260131;20260228; for a weekly rule, days of the week
    // like 1;3;5 (0 is Sunday). The server sends the time windows with Begin and End as texts like 08:30:00.
    template <class DayParts>
    void ParseLimitData(EModuleLimitType limitType, const std::string& param, const DayParts& dayParts) {
        ParseParam(limitType, param);
        const auto seconds = [](const MaybeText& time) { return GetSeconds(*time); };
        for (const auto& part : dayParts) AddDayPart({seconds(part.Begin), seconds(part.End)});
    }

    void StartCheckTimer();   // checks now, and again as the next change gets closer

private:
    void ParseParam(EModuleLimitType limitType, const std::string& param);
    void AddDayPart(DayPart part);
    static int GetSeconds(const std::string& time);
    bool CalculateOpen() const;
    int CalculateCheckExpire() const;   // milliseconds; 0 if nothing will change
    bool InDayPart(int second) const;
    void NotifyListeners();

    const EModuleType type_;
    EModuleLimitType limitType_ = EModuleLimitType::Close;
    DateTime dateBegin_{1970, 1, 1}, dateEnd_{1970, 1, 1};
    std::vector<int> weekDays_;
    std::vector<DayPart> dayParts_;   // sorted by their beginning
    std::string openTip_ = "ModuleOpen.TimeLimit";
    bool isOpen_ = false, wasOpen_ = false, isMsgResponse_ = false;
    Listeners<Listener> listeners_;
    Ref<ITimer> checkTimer_;
};
