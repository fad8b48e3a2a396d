#pragma once

#include "engine/base/fault.h"

namespace protocol {

enum class Problem {
    CutShort,        // the data ends inside a field, or a message runs past its length
    BadHeader,       // field number 0, an unknown wire kind, an end without a start
    WrongWireKind,   // a value in a form that its field does not take
    NumberTooLarge,  // doesn't fit into its field, or into 64 bits
    UnknownEnumValue,
    TooDeep,       // more messages in one another than `deepest` allows
    NoMessage,     // there is no message to write
    UnknownClass,  // an object of a class that is no message
    WrongClass,    // an object whose class isn't that of the given key
};

// Thrown for bytes that are no message, and for an object that can't be written.
struct CodecFault : engine::Fault {
    CodecFault(Problem problem, const std::string& text) : Fault(text), problem(problem) {}
    Problem problem;
};

}
