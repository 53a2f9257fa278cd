/*
 * Lists key and value as the fields of both pair types.
 */
#include "base/key_values.h"

FIELDS(String_Int, FIELD(key), FIELD(value))
FIELDS(Long_Int, FIELD(key), FIELD(value))
