/*
 * Lists the fields of the table and its rows by name.
 */
#include "base/unused/array_of_arrays.h"

FIELDS(ArrayOfArrays::CustomArray, FIELD(array))
FIELDS(ArrayOfArrays, FIELD_AS("x", x_), FIELD_AS("y", y_), FIELD(array))
