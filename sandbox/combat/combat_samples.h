/*
 * Declares the samples of the combat windows, static functions without arguments that can each be
 * called alone, as each sets up what its window needs.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct CombatSamples : Sample {
    static void skillpanelitem3d();
    static void skilltips();
    static void commonskilldescpanel();
    static void activatetipspanel();
    static void buffmanager();
    static void targetbuffmanager();
    static void buffwordmanager();
    static void fuhuopanel();
    static void deadhelppanel();
    static void offlinehookpanel();
    static void counterattackpanel();
    static void killrecordpanel();
    static void continuouskillpanel();
};
