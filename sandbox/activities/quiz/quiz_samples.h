/*
 * Declares samples for the panels and rows of the quiz.
 */
#pragma once

#include "sandbox/samples/sample.h"

struct QuizSamples : Sample {
    static void answerpanel();
    static void answerselectitem();
    static void answerrankitem();
    static void quanmindatipanel();
};
