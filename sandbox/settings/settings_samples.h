/*
 * Declares one static sample for each settings or function window, or for an item inside such a
 * window, so that they can be called without an object.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct SettingsSamples : Sample {
    static void setting3deffect();
    static void setting3doffline();
    static void setting3dnotifyitem();
    static void playmovieobj();

    static void bignewtippanel();
    static void newfunctionpreview();
    static void functionpreviewpanel();
    static void functionpreviewitem();
    static void changestrongertypeitem();
    static void changestrongeritem();
    static void changestrongersubitem();
};
