/*
 * Offers static methods, one for each sample of the forge pages, which take no arguments and need
 * no fixed order. A sample for a part, such as inlayhole, shares the page of the whole, here
 * gemsystempanel.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct GemSamples : Sample {
    static void gemsystempanel();
    static void equipinlay();
    static void inlayequip();
    static void inlayhole();
    static void inlaygem();
    static void equipgempolishpanel();
    static void equipgempolishpositem();
    static void equipgempolishholeitem();
    static void equipgemenchantpanel();
    static void equipgemenchantpositem();
    static void equipgemenchantholeitem();
    static void equipgemenchantmaterial();
    static void equipgembar();
    static void equipappendspiritpanel();

    static void refinepanel();
    static void refineattritem();
    static void refinecailiaoitem();
    static void lianhuapanel();
    static void equippray();
    static void prayattr();

    static void jewelrysystempanel();
    static void jewelryitem();
    static void jewelryconsumeitem();
};
