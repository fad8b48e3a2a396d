#pragma once

#include "sandbox/samples/sample.h"

struct TaskSamples : Sample {
    static void minitaskcontroller();
    static void minitaskpanel();
    static void taskhelp();
    static void maintaskpanel();
    static void taskselectrewardpanel();

    static void runbusinesstaskrewardpanel();
    static void runbusinesstaskhelppanel();

    static void dialogcontroller();
    // Shows the stall with its buy panel. The road "people" shows it without.
    static void newdialogcontrollerspecial();
    static void npctalkpanel();
};
