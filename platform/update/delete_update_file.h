#pragma once
#include "base/singleton.h"
#include "core/app/universe_parts.h"

// Deletes what an asset update names in "XML/DeleteUpdateList.xml", when it is loaded. That is after all of
// it was unpacked: what the update itself brings below such a path goes, too. Paths are relative to the
// update folder:
//
//     <list><define path="configs/old.json" type="File"/><define path="hero/12" type="Directory"/></list>
class DeleteUpdateFile : public TDataSingleton<DeleteUpdateFile>, public IReLoad {
public:
    static constexpr const char* DeleteUpdateListPath = "XML/DeleteUpdateList.xml";
    bool NeedLoad() const override { return true; }

protected:
    void OnLoad() override;
};
