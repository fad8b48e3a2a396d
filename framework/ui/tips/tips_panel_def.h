#pragma once

#include "engine/names.h"

struct Tips_PanelDB;

// The buttons of a dialog that the server can ask for: their captions, and the links that they run.
struct TipsPanelDef : Object {
    TipsPanelDef(int32_t key, const Ref<Tips_PanelDB>& jd);

    Text GetLeftButton() const;
    Text GetRightButton() const;
    Text GetLeftEvent() const;
    Text GetRightEvent() const;
    bool hasBothButtons() const;  // false for a faulty row, whose missing texts are empty

    int32_t key;
    Ref<Tips_PanelDB> DB;
};
