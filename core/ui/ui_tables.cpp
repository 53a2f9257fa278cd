/*
 * Names the fields through which the rows of the effect and skip tables are read.
 */
#include "core/ui/ui_tables.h"

FIELDS(UIFXData, FIELD(Id), FIELD(Path), FIELD(Size), FIELD(Pivot), FIELD(Scale), FIELD(IsLoop),
       FIELD(IsShare), FIELD(renderMode), FIELD(PlaySoundEvent))
FIELDS(UIFXDataObject, FIELD(fxData))
FIELDS(UISkipData, FIELD(SkipId), FIELD(Behavior))
FIELDS(UISkipDataObj, FIELD(datas))
