#pragma once

#include "sandbox/samples/sample.h"

struct ForgeSamples : Sample {
    static void equipsystem();
    static void equipupgrade();
    static void equipsystemitem();
    static void equipadvance();
    static void equiptcq();
    static void tcqwashselect();  // in a mode that only scripts choose
    static void tcqwashload();
    static void attrbutetip();

    static void pubplayershow();
    static void roleequip();
    static void dressequiptip();
    static void otherequipsblueprint();
    static void otherequipsitem();
    static void equipitem();
    static void equiptipspanel();
    static void suitaddattritem();

    // A character without a server, who wears seven pieces and has some material.
    static void enterDressed();
};
