#pragma once

#include "sandbox/samples/sample.h"

struct PremiumSamples : Sample {
    static void gmshoppanel();
    static void tokengoods();
    static void gmmoneybuypanel();
    static void tokenpack();
    static void gmbuyshoptipspanel();
    static void gmfirstchargepanel();
    static void gmprivilegedpanel();
    static void partnerpanel();
};
