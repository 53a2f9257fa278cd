#pragma once
#include "core/app/universe_parts.h"
#include "platform/uploads/data_collect_mgr.h"

// Sends the records of earlier runs to the developers, once in a run, and deletes what has arrived.
class RecordUploadFileBusiness final : public BaseGameBusiness {
    void OnStart() override;
    void OnEnd() override;
    void OnAllMsg();   // the player has come into the lobby
    static void RecSaveKey();
    void OnUploadCallBack(CollectTask& task, CollectTaskState state, int);
    bool isUpload_ = false;
};
