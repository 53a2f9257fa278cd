/*
 * Finds the data of portraits and frames by id, loading each from its own asset file on first use
 * and keeping it. Photos have no such file: GenerateId gives them an id and an entry, after which
 * GetUserHeadData finds them like any other portrait. Callers therefore turn the server's value
 * into an id first and can ignore the difference afterwards.
 */
#include "lobby/profile/heads.h"
#include "core/app/user_info_manager.h"
#include "core/assets/http_asset_loader.h"
#include "core/assets/resources_mgr.h"
#include "engine/text/localization.h"
#include "native/packages/file_manager.h"

FIELDS(UserHeadData, FIELD(id), FIELD(headPath), FIELD(type), FIELD(sex), FIELD(des), FIELD(hintName),
       FIELD(sortId), FIELD(isCustom))
FIELDS(UserHeadDataObject, FIELD(staticData))
FIELDS(UserHeadBoxData, FIELD(id), FIELD(headBoxPath), FIELD(type), FIELD(des), FIELD(name), FIELD(sortId),
       FIELD(timeLimit), FIELD(propName))
FIELDS(UserHeadBoxDataObject, FIELD(staticData))

std::string UserHeadData::Des() const { return LocalTextOr(des); }
// The text is looked up at each call, so the stored field itself is never replaced by a
// translation.
std::string UserHeadData::HintName() const { return LocalTextOr(hintName); }
std::string UserHeadBoxData::Des() const { return LocalTextOr(des); }
std::string UserHeadBoxData::Name() const { return LocalTextOr(name); }
std::string UserHeadBoxData::TimeLimit() const { return LocalTextOr(timeLimit); }
std::string UserHeadBoxData::PropName() const { return LocalTextOr(propName); }

int UserHeadGenerateMgr::GenerateId(int defId, const std::string& path, const std::string& signUrl) {
    // Portraits of the table already have a usable id, and path and address don't matter for them.
    if (defId != CustomId) return defId;
    if (path.empty()) {
        GameLogging::Error("A custom portrait has no file");
        // GetUserHeadData answers 0 with null and logs nothing further.
        return 0;
    }
    // Has to come before the hash: that includes the time, so the same photo would otherwise get
    // another id at each call.
    if (const auto id = FindGenerated(path)) return *id;
    // Depends on the moment at which the photo was first seen, so the id means something only
    // while this client runs.
    const int id = JavaHashCodeIgnoreCase(FileManager::ToFileTimeUtc() + path);
    CreateGenerateHead(id, path);
    if (!signUrl.empty()) HttpURLManifest::Instance().AddHttpURL(path, signUrl);
    return id;
}

int HeadId(int lookFace, const MaybeText& photo, const MaybeText& signedUrl) {
    return UserHeadGenerateMgr::Instance().GenerateId(lookFace, *photo, *signedUrl);
}

UserHeadData* UserHeadGenerateMgr::GetGenerateHead(int id) {
    // Entries of a map don't move when others are added, so the pointer stays valid while more
    // photos become known.
    const auto head = generated_.find(id);
    return head == generated_.end() ? nullptr : &head->second;
}

void UserHeadGenerateMgr::CreateGenerateHead(int id, const std::string& path) {
    UserHeadData& head = generated_[id];
    head.id = id;
    head.headPath = path;
    head.isCustom = true;
}

std::optional<int> UserHeadGenerateMgr::FindGenerated(std::string_view path) const {
    // The map is ordered by id, so a path can only be found by going through the entries.
    for (const auto& [id, head] : generated_)
        if (head.headPath == path) return id;
    return std::nullopt;
}

UserHeadData* UserHeadDataMgr::GetUserHeadData(int id) {
    if (const auto found = heads_.find(id); found != heads_.end()) return &found->second;
    // Asked before the files, because a photo's id has no asset and would be reported as missing.
    if (UserHeadData* const photo = UserHeadGenerateMgr::Instance().GetGenerateHead(id)) return photo;
    if (id == 0) return nullptr;   // not known yet
    const std::string path = Format("Assets/EditorResources/configs/Item/UserHead/item_{0}.asset", id);
    // Id 12 is read from item_12.asset. Only a portrait that was found is kept, so a missing one
    // is searched for and logged again the next time.
    if (const auto file = ResourcesMgr::Instance().GetRes<UserHeadDataObject>(path))
        return &heads_.emplace(id, file->staticData).first->second;
    GameLogging::Error("Portrait {0} is missing", id);
    return nullptr;
}

UserHeadData* UserHeadDataMgr::GetPlayerHeadData() {
    return GetUserHeadData(UserInfoManager::Instance().LookFace.Value());
}

UserHeadBoxData* UserHeadBoxDataMgr::GetUserHeadBoxData(int id) {
    auto found = frames_.find(id);
    if (found == frames_.end()) {
        const std::string path = Format("Assets/EditorResources/configs/Item/HeadBox/item_{0}.asset", id);
        // The empty entry is made before the file is read. If there is no file it stays, and later
        // requests for this id return null without another attempt to load it.
        found = frames_.emplace(id, std::nullopt).first;
        if (const auto file = ResourcesMgr::Instance().GetRes<UserHeadBoxDataObject>(path))
            found->second = file->staticData;
    }
    return found->second ? &*found->second : nullptr;
}
