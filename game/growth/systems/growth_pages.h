#pragma once

#include "growth/systems/growth_system_data.h"

// The pages of the growth systems. The other differences between the systems stand in the rows of
// growth_system.cpp, growth_look.cpp and growth_slots.cpp, and in the layouts.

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

// The step begins at a stage before its first grade. A break-through leads from there to the grade.
class TraceSystemData : public GrowthSystemData {
public:
    TraceSystemData() : GrowthSystemData(401) {}
    bool isBreakDue() const override;

    // Scripts may replace these two, so the page's TraceBreak is used through them.
    void OnBreakClick();
    void ShowBreakItem();

protected:
    Ref<PlayerSystemDef> shownStage() const override;
    Points points() const override;
    bool isFilled() const override;
    int32_t wonStar() const override;
    // Here the red point of advancing depends on the material. For other systems the server tells
    // it.
    void showMarks() override;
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
