/*
 * Fills two ports with calls to DataCollectMgr, so that code which knows just the ports can pause
 * and resume uploads.
 */
#include "platform/uploads/uploads_module.h"
#include "core/app/ports.h"
#include "platform/uploads/data_collect_mgr.h"

void RegisterUploads() {
    Ports::DataCollectMgr::ResumeUpload = [](UploadToolType kind) {
        DataCollectMgr::Instance().ResumeUpload(kind);
    };
    Ports::DataCollectMgr::PauseUpload = [](UploadToolType kind, bool cancelTask) {
        DataCollectMgr::Instance().PauseUpload(kind, cancelTask);
    };
}
