#pragma once

#include "sandbox/samples/sample.h"

struct TaskSamples : Sample {
    static void minitaskcontroller();
    static void minitaskpanel();
    static void taskhelp();
    static void maintaskpanel();
    static void taskselectrewardpanel();
    static void guildtaskpanel();

    static void commercialtaskpanel();
    static void runbusinesstaskpanel();
    static void runbusinesstaskrewardpanel();
    static void runbusinesstaskhelppanel();

    static void dialogcontroller();
    static void
    newdialogcontrollerspecial();  // with its buy panel; the road "people" shows it without
    static void npctalkpanel();
};
