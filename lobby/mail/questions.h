#pragma once
#include "base/notifier.h"
#include "core/app/universe_parts.h"
#include "core/assets/table_mgr.h"

// A web page with questions for players, open from startTime until endTime, in seconds since 1970.
struct QuestionData {
    std::int64_t startTime = 0, endTime = 0;
    std::string url;
};

class QuestionMgr : public TDataSingleton<QuestionMgr> {
public:
    TSimpleNotifier<bool> questionnaireBtnState{true};

    void Announce(QuestionData page) { page_ = std::move(page); }   // replaces the previous one
    // Whether it was open when the lobby was entered, by the server's time.
    bool GetOpenTimeState() const;
    bool GetState();   // also updates questionnaireBtnState
    const QuestionData* GetQuestionData() const { return page_ ? &*page_ : nullptr; }   // null: none

protected:
    void OnLoad() override;
    void OnUnload() override { page_.reset(); }

private:
    std::optional<QuestionData> page_;
};

// Receives new questionnaires from the lobby.
class QuestionBusiness final : public BaseSceneBusiness {
    void OnStart() override;
    void OnQuestionnaire(const EventArg& argument);
};

// Not used yet: the lobby names the questionnaire (QuestionMgr).
// A questionnaire that is installed with the client.
struct QuestionItemData {
    std::string startTime, endTime, addr;   // the times in seconds since 1970
    HAS_FIELDS;
};

struct QuestionDataObject {
    std::vector<QuestionItemData> boxItemData;
    HAS_FIELDS;
};

class QuestionDataMgr : public TDataSingleton<QuestionDataMgr> {
public:
    static constexpr const char* path =
        "Assets/EditorResources/configs/Item/Questionnaire/questionnaires.asset";
    const QuestionItemData* GetData(int index) const;   // null if there are fewer, which is logged

protected:
    void OnLoad() override;
    void OnUnload() override { boxItemData_.clear(); }

private:
    std::vector<QuestionItemData> boxItemData_;
};
