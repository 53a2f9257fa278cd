#pragma once
#include "platform/update/unpackage_thread.h"
#include "platform/update/update_panel.h"

// The first scene: unpacks the archives that came with the application package, after its installation. What
// a killed program left half unpacked is wiped first.
class UnZipPackagePanel final : public UpdatePanel {
    void Begin() override;
    void Step(float seconds) override;
    void Unpack();
    bool AddArchives();   // false: there is nothing to unpack
    void OnUnpackageProgress(float progress) { progressVal_ = progress; }

    const Ref<UnPackageThread> unpackage_ = make<UnPackageThread>();
    bool unpacking_ = false;
    float progressVal_ = 0;
};
