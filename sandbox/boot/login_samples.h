/*
 * Declares the samples of the login screens, as static functions that need no object and can call
 * one another.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct LoginSamples : Sample {
    static void logincontroller();
    static void login();
    static void serverlistpanel();
    static void bullentinpanel();
    static void characterpanel();
    static void connectfailtippanel();
    static void netstatetip();
    static void tasktipspanel();
    static void netloading();
};
