#include "base/fields.h"

const Field* Record::Find(std::string_view key) const {
    for (const Record* record = this; record; record = record->base)
        for (const Field& field : record->fields)
            if (key == std::string_view(field.key, field.keyLength)) return &field;
    return nullptr;
}
