#pragma once
#include "base/singleton.h"
#include "core/assets/asset_class.h"
#include "core/ui/actions/ua_nodes.h"

namespace GameUI {
// UI actions as texts, see base/node_text.h:
//
//     UASpan { UAAlphaFrom duration=0.2  UAScaleFrom scale=0.9,0.9,1 duration=0.2 easer=Back_EaseOut }
//
// The editor of older actions stored them as a binary object graph in base64 letters; they are read, too.
struct UAScript {
    // None, with a report, when it can't be read; also of an empty text, without one.
    static Ref<UABase> Read(std::string_view text);
    static std::string Save(const UABase* node);   // as the editor does; nothing, with a report, on failure
};

// assets/configs/UAItems/ID.json
struct UADataObject {
    int ID = 0;
    std::string Desc;   // for people
    std::string Data;
    HAS_FIELDS;
};

// The actions by their numbers, read once.
class UAManager : public TDataSingleton<UAManager> {
public:
    static constexpr const char* SourcesPath = "Assets/EditorResources/configs/UAItems/";
    Ref<UABase>
    GetUaBase(int id);   // new nodes each time; none, with a line in the log: there is no such action

private:
    std::map<int, std::string> texts_;
};
}   // namespace GameUI
