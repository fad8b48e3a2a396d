/*
 * Declares a component that keeps a public sum, starting at 0.
 */
#pragma once

#include "engine/names.h"

class Sum : public Component {
public:
    int total = 0;

    void Add(int number);
};
