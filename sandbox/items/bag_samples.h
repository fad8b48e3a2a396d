#pragma once

#include "sandbox/samples/sample.h"

struct BagSamples : Sample {
    static void equipbagsystem();
    static void equipbag();
    static void equiprole();
    static void equipdepot();
    static void equipshop();
    static void thresholdselector();
    static void equipshopsettingitem();
    static void eqitem();
    static void bagnullitem();

    static void getitemeffect();
    static void getitem();  // shows a draw from a lucky bag
    static void selectitempanel();
    static void selectitempanelitem();
    static void batchuseitempanel();

    static void recyclemainpanel();
    static void itemrecyclepanel();
    static void recyclerankpanel();
    static void recyclerankitem();
    static void recycletargetitem();

    // Makes a character, without a server. His bag has `slots` slots, and items on the first
    // `filled` of them.
    static void enterWithBag(int32_t slots, int32_t filled);
};
