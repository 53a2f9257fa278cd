#pragma once
#include "base/singleton.h"
#include "core/app/universe_parts.h"

// When loaded, deletes what an asset update lists in "XML/DeleteUpdateList.xml". That happens after the
// update was unpacked, so files of the update itself are deleted, too, if they are below such a path. Paths
// are relative to the update folder:
//
//     <list><define path="configs/old.json" type="File"/><define path="hero/12" type="Directory"/></list>
class DeleteUpdateFile : public TDataSingleton<DeleteUpdateFile>, public IReLoad {
public:
    static constexpr const char* DeleteUpdateListPath = "XML/DeleteUpdateList.xml";
    bool NeedLoad() const override { return true; }

protected:
    void OnLoad() override;
};
