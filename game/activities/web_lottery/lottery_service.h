#pragma once

#include "engine/names.h"

namespace ChouJiang {

// The operator's lottery service: its addresses, and the signature that it asks for.
struct ChouJiangHelper {
    static Text URL_CJ();   // the draw
    static Text URL_NEW();  // what everybody has won lately
    static Text URL_MY();   // what the player has won
    static Text address(const Text& path);

    static Text GetTimeStamp();  // in seconds since 1970
    // Signs the values, in this order, with a key that only the service has too.
    static Text sign(std::initializer_list<Text> values);
    static Text GetMD5(const Text& text);  // in capital letters
};

}
