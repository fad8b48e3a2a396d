#pragma once

#include "sandbox/samples/sample.h"

struct PetSamples : Sample {
    static void petsystempanel();
    static void petequippanel();
    static void petfetterpanel();
    static void soulskillpanel();
    static void petequipupphasepanel();
    static void pettraintippanel();
    static void slaveminepanel();
    static void slavemineopenpanel();
};
