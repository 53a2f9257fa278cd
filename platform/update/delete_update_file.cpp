/*
 * Works through the deletion list that an update can leave in the update folder. Each usable entry
 * must lie inside the updates and exist as the listed kind before it is deleted, and the list
 * itself goes last.
 */
#include "platform/update/delete_update_file.h"
#include "base/game_logging.h"
#include "core/assets/pugi_xml_parser.h"
#include "native/packages/file_manager.h"
#include "native/packages/package_file.h"

void DeleteUpdateFile::OnLoad() {
    FileManager& files = FileManager::Instance();
    const std::string list = files.GetIFSUpdatePath(DeleteUpdateListPath);
    if (!files.IsFileExist(list)) return;
    PugiXmlParser xml;
    if (xml.Load(files.ReadFile(list)))
        for (NodeElement node = xml.FirstNode().FirstNode(); node.IsValid(); node = node.NextSibling()) {
            const std::string path = node.Attribute("path"), type = node.Attribute("type"),
                              old = files.GetIFSUpdatePath(path);
            if (node.GetName() != "define" || (type != "File" && type != "Directory")) continue;
            if (!StaysInside(path))
                GameLogging::Error("{0} lists a path outside the updates; not deleted: {1}",
                                   DeleteUpdateListPath, path);
            else if (type == "File" && files.IsFileExist(old))   // often, no update has installed it
                files.DeleteFile(old);
            else if (type == "Directory" && files.IsDirectoryExist(old))
                files.DeleteDirectory(old, false);
        }
    // Goes even if it couldn't be parsed, so that the next load doesn't repeat it. After an
    // interruption it is still there, and entries already gone are passed over.
    files.DeleteFile(list);
}
