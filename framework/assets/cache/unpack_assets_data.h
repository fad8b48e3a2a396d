#pragma once

#include "engine/names.h"

// One file in a list of resources: that of the package, the expansion file, the download cache or
// the server.
class UnpackAssetsData : public Object {
public:
    Text n;         // its name, for messages
    Text m;         // the digest of its content
    Text p;         // its path below the platform's folder
    Text a;         // the name under which the package has it, if that is another
    int32_t f = 0;  // 1: downloaded at the start; else on first use
    int32_t s = 0;  // its size in bytes

    Text GetCachePath() const;

    static List<Ref<UnpackAssetsData>> ParseList(const Text& json);  // a damaged text is a Fault
};

// A picture or a switch of the channel through which the game is sold.
class ChannelAssetsConfigData : public Object {
public:
    Text name;
    Text path;  // a file in the channel's folder, or a value such as "1"
    Text effect;

    Text GetPath() const;

    // A damaged text is a Fault.
    static List<Ref<ChannelAssetsConfigData>> ParseList(const Text& json);
};
