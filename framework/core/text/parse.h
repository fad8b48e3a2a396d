#pragma once

#include "engine/names.h"

// Read numbers from texts. A text that is no number, or one that doesn't fit, gives the default.
class BQUtil {
public:
    static int32_t ParseInt(const Text& s, int32_t defaultValue = 0);
    static int64_t ParseInt64(const Text& s, int64_t defaultValue = 0);
    static uint32_t ParseUInt(const Text& s, uint32_t defaultValue = 0);
    static float ParseFloat(const Text& s, float defaultValue = 0);

    static Text ToString(int32_t number);
    static Text ToString(uint32_t number);
    static Text ToString(float number);  // seven digits at most

    static Color BuildColor(float r, float g, float b, float a);  // each part from 0 to 255
};

class StringExpand {
public:
    static int32_t BQToInt(const Text& str, int32_t defaultValue = 0);
    static int64_t BQToInt64(const Text& str, int64_t defaultValue = 0);
    static uint32_t BQToUInt(const Text& str, uint32_t defaultValue = 0);
    static float BQToFloat(const Text& str, float defaultValue = 0);
    static double BQToDouble(const Text& str, double defaultValue = 0);
};

// Writes an id as in file names, with at least six digits.
class ToolsID2String {
public:
    static Text tran(int32_t ID);
};
