#pragma once

#include "engine/base/fault.h"

namespace protocol {

enum class Problem {
    CutShort,        // the data ends inside a field, or a message runs past its length
    BadHeader,       // field number 0, an unknown wire kind, an end without a start
    WrongWireKind,   // a value in a form that its field does not take
    NumberTooLarge,  // for its field, or for any
    UnknownEnumValue,
    TooDeep,       // messages in messages in messages
    NoMessage,     // nothing to write
    UnknownClass,  // an object of a class that is no message
    WrongClass,    // an object of another class than its key says
};

// Bytes that are no message, or an object that can't be written.
struct CodecFault : engine::Fault {
    CodecFault(Problem problem, const std::string& text) : Fault(text), problem(problem) {}
    Problem problem;
};

}
