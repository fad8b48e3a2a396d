/*
 * Declares samples that open one piece of item interface each.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct IconSamples : Sample {
    static void changitemtipspanel();
    static void attributebutton();
    static void itemtipsgotobtn();
};
