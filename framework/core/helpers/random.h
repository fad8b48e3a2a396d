#pragma once

#include "engine/names.h"

// Draws one of several items, each as often as its weight says.
class BQRandom : public Object {
public:
    void Add(int32_t probability, Value item);
    void Clear();
    Value MakeResult() const;  // None without items

private:
    List<int32_t> probabilityList;
    ValueList itemList;
};
