#pragma once

#include "engine/names.h"

namespace InterMsg {
class ByteArray;
}

// What `client --messages` writes into the log: a line for each request, and for each reply a line
// with the classes that hear it. It writes only names, never what a message says.
struct MessageWatch {
    static inline bool isOn = false;

    static void tellRequest(const InterMsg::ByteArray& request);  // "> arena 100"
    static void tellReply(int32_t id);                            // "< cNotifyBagChange: BagPanel"
    static void tellReply(int32_t window, int32_t talk);          // "< 39/1: ArenaPanelData"
};
