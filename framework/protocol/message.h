#pragma once

#include "engine/base/object.h"
#include "protocol/optional.h"

namespace protocol {

struct MessageType;

// The base of every message and every table row. The build makes them from the files in schema/.
struct Message : engine::Object {
    engine::List<uint8_t> unknownFields;  // unknown to the schema; written again behind the others
};

}
