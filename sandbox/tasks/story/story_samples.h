/*
 * Each static function opens one window of the story, named after it, with sample data that needs
 * no server behind it.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct StorySamples : Sample {
    static void storytalkpanel();
    static void storynarrationpanel();
    static void storyfadepanel();
    static void storybosspicturepanel();
    static void chapterbegin();
    static void letterpanel();
    static void storylinedebrispanel();

    static void storylinepanel();
    static void storylinsectiondetailpanel();
    static void sotrylinesweeppanel();

    static void pubsweeppanel();
};
