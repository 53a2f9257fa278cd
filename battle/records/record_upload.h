#pragma once
#include "core/app/universe_parts.h"
#include "platform/uploads/data_collect_mgr.h"

// Uploads the records of earlier runs to the developers, once per run, and deletes them afterwards.
class RecordUploadFileBusiness final : public BaseGameBusiness {
    void OnStart() override;
    void OnEnd() override;
    void OnAllMsg();   // the player has entered the lobby
    static void RecSaveKey();
    void OnUploadCallBack(CollectTask& task, CollectTaskState state);
    bool hasUploaded_ = false;
};
