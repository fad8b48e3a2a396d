/*
 * Declares samples that open the pages of spirit equipment with made-up pieces, named after the
 * page or item.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct SpiritSamples : Sample {
    static void spiritequippanel();
    static void spiritequipitem();
    static void spiritequipattritem();
    static void spiritequipskillitem();
    static void spiritequipskilltippanel();
    static void spiritequiprefinepanel();
    static void spiritequipleftitem();
};
