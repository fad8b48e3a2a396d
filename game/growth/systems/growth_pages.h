#pragma once

#include "growth/systems/growth_system_data.h"

// The page of each system. What else sets them apart stands in the rows of growth_system.cpp, of
// growth_look.cpp and growth_slots.cpp, and in their layouts.

class WingSystemData : public GrowthSystemData {
public:
    WingSystemData() : GrowthSystemData(100) {}
};

class HorseSystemData : public GrowthSystemData {
public:
    HorseSystemData() : GrowthSystemData(200) {}
};

class FaZhenNewSystemData : public GrowthSystemData {
public:
    FaZhenNewSystemData() : GrowthSystemData(300) {}
};

// The totems, which are magic arrays without skills and equipment.
class FaZhenSystemData : public GrowthSystemData {
public:
    FaZhenSystemData() : GrowthSystemData(400) {}
};

// The step has a stage before its first grade, which a break-through leaves.
class TraceSystemData : public GrowthSystemData {
public:
    TraceSystemData() : GrowthSystemData(401) {}
    bool isBreakDue() const override;

protected:
    Ref<PlayerSystemDef> shownStage() const override;
    Points points() const override;
    bool isFilled() const override;
    int32_t wonStar() const override;
    void showMarks() override;  // also one for the material of an advance
};

class JadeSystemData : public GrowthSystemData {
public:
    JadeSystemData() : GrowthSystemData(407) {}
};

class PifengSystemData : public GrowthSystemData {
public:
    PifengSystemData() : GrowthSystemData(408) {}
};

class TrumpSystemData : public GrowthSystemData {
public:
    TrumpSystemData() : GrowthSystemData(409) {}
};

class HunHuanSystemData : public GrowthSystemData {
public:
    HunHuanSystemData() : GrowthSystemData(410) {}
};

class HuDunSystemData : public GrowthSystemData {
public:
    HuDunSystemData() : GrowthSystemData(411) {}
};
