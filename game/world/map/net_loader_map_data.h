#pragma once

#include "engine/names.h"

namespace InterSource {

struct DisplayMapData;

// Fetches and decodes the cells of the map that the player enters, and then posts VDMLOADOK.
class NetLoaderMapData : public Object {
public:
    void Load(const Text& file);  // the map's file name, without an ending
    void DestroyTheEnd();

    static inline Ref<DisplayMapData> mapdata;

private:
    void LoadLocalVmdComplete(const Value& retVal, const Value& param);
    bool CheckNeedParseVdm(const Text& fileName);
    bool processComplete(const Value& retVal, const Value& param);
};

}
