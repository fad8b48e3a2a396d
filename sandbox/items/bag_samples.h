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
    static void bagdepotitembg();

    static void getitemeffect();
    static void getitem();  // a draw
    static void selectitempanel();
    static void selectitempanelitem();
    static void batchuseitempanel();

    static void recyclesystempanel();
    static void recyclemainpanel();
    static void itemrecyclepanel();
    static void recyclerankpanel();
    static void recyclerankitem();
    static void recycletargetpanel();
    static void recycletargetitem();

    // A character without a server, with so many slots in his bag and items on the first ones.
    static void enterWithBag(int32_t slots, int32_t filled);
};
