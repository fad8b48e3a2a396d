#pragma once

#include "engine/names.h"

// Which family of compressed textures the graphics chip reads.
class GUIInfo : public Object {
public:
    enum class Support { RGB16, ETC2, DXT, ASTC, ATC, PVRTC };

    Support getSupportType() const;
    Text GetGPUInfo() const;  // the driver's list of extensions, as the device has stored it
    bool IsSupport(const Text& extension, const List<Text>& candidate) const;  // in any case

    List<Text> DXT5_STRING = {"s3tc"};
    List<Text> PVRTC4_STRING = {"pvrtc"};
    List<Text> ATC8_STRING = {"ATC", "atitc"};
    List<Text> ETC28_string = {"ETC2"};
    List<Text> ASTC8X8_STRING = {"astc"};
};
