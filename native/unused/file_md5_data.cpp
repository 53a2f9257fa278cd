/*
 * Lists the members that belong to each type's saved form.
 */
#include "native/unused/file_md5_data.h"

FIELDS(FileMD5Data::PathMd5, FIELD(path), FIELD(md5))
FIELDS(FileMD5Data, FIELD(pathMd5))
