#pragma once

#include "engine/names.h"

// Tells which family of compressed textures the graphics chip reads.
class GUIInfo : public Object {
public:
    enum class Support { RGB16, ETC2, DXT, ASTC, ATC, PVRTC };

    Support getSupportType() const;
    Text GetGPUInfo() const;  // the driver's list of extensions, as the device has stored it
    // Whether a candidate is in the list of extensions. Upper and lower case are the same.
    bool IsSupport(const Text& extension, const List<Text>& candidate) const;

    List<Text> DXT5_STRING = {"s3tc"};
    List<Text> PVRTC4_STRING = {"pvrtc"};
    List<Text> ATC8_STRING = {"ATC", "atitc"};
    List<Text> ETC28_string = {"ETC2"};
    List<Text> ASTC8X8_STRING = {"astc"};
};
