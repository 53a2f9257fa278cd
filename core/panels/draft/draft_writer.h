#pragma once
#include "base/format.h"
#include "base/vector.h"
#include "core/panels/draft/control_names.h"

namespace Draft {
// Writes the lines of a layout; each stands within the one that is open.
class Writer {
public:
    std::string text;

    void Add(std::string_view element, std::string_view name, std::string_view settings = {}) {
        text +=
            Format("{0}{1} {2} {3}\n", std::string(std::size_t(depth_) * 4, ' '), element, name, settings);
    }
    void Add(const CtlBase& control, std::string_view settings) {
        Add(Element(control), control.Name(), settings);
    }
    bool Has(const CtlBase& control) const { return text.find(" " + control.Name() + " ") != text.npos; }
    // What is added while the result lives stands within this one.
    class Inside {
    public:
        explicit Inside(int& depth) : depth_(&++depth) {}
        Inside(const Inside&) = delete;
        ~Inside() { --*depth_; }

    private:
        int* depth_;
    };
    template <class... Line> [[nodiscard]] Inside In(const Line&... line) {
        Add(line...);
        return Inside(depth_);
    }

private:
    int depth_ = 0;
};

// A place in what it stands in, from that one's upper left corner, y down.
inline std::string At(const Rect& r) {
    return Format("anchor=topleft at={0},{1} size={2},{3}", int(r.x), -int(r.y), int(r.w), int(r.h));
}
// The place of one of several side by side that share the whole width.
inline std::string Share(std::size_t index, std::size_t count, int gap = 6) {
    return Format("anchor={0:F3},0,{1:F3},1 margin={2},0,{3},0", double(index) / double(count),
                  double(index + 1) / double(count), index ? gap : 0, index + 1 < count ? gap : 0);
}
inline std::string Centered(int size) {
    return Format(" alignment=MiddleCenter bestFit minSize=16 maxSize={0} fontSize={0}", size);
}
inline std::string Fitting(int size) { return Format(" bestFit minSize=16 maxSize={0} fontSize={0}", size); }
constexpr float gap = 12;

// What has found no place, as it shows nothing by itself.
void AddRest(Writer& to, const std::vector<CtlBase*>& controls);

// Drafts of what several screens have alike.
void AddButton(Writer& to, const CtlBase& button, const CtlBase* caption, std::string_view place,
               std::string_view look);
// Lists side by side, each with its view and what says that it is empty, if the screen declares them. About
// so wide.
void AddLists(Writer& to, const Controls& lists, const Controls& empty, float width);
void AddSlot(Writer& to, int number, const Controls& controls, std::string_view place);
}   // namespace Draft
