#pragma once

#include "core/custom_behavior.h"

class GrowthSystemData;

// A part of a growth system's page.
class GrowthPart : public BQBaseData {
protected:
    GrowthSystemData& page() const;
};
