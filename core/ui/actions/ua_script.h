#pragma once
#include "base/singleton.h"
#include "core/assets/asset_class.h"
#include "core/ui/actions/ua_nodes.h"
#include <map>

namespace GameUI {
// UI actions as texts, see base/node_text.h:
//
//     UASpan { UAAlphaFrom duration=0.2  UAScaleFrom scale=0.9,0.9,1 duration=0.2 easer=Back_EaseOut }
//
// Older actions, which an editor stored as a binary object graph in base64, can also be read.
struct UAScript {
    // Returns null if the text is empty, or if it can't be read, which is logged.
    static Ref<UABase> Read(std::string_view text);
    // In the editor's format; empty on failure, which is logged.
    static std::string Save(const UABase* node);
};

// assets/configs/UAItems/ID.json
struct UADataObject {
    int ID = 0;
    std::string Desc;   // a note for editors
    std::string Data;
    HAS_FIELDS;
};

// The actions by number. Each file is read once.
class UAManager : public TDataSingleton<UAManager> {
public:
    static constexpr const char* SourcesPath = "Assets/EditorResources/configs/UAItems/";
    Ref<UABase> GetUaBase(int id);   // new nodes each time; null if there is no such action, which is logged

private:
    std::map<int, std::string> texts_;
};
}   // namespace GameUI
