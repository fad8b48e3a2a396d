#pragma once

#include "sandbox/samples/sample.h"

struct ArtifactSamples : Sample {
    static void buildartifactpanel();
    static void godsoldierpanel();
    static void holydevicepanel();
    static void recastartifactpanel();
    static void godsoldierupgradepanel();
    static void treasureboxpanel();
};
