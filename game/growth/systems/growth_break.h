#pragma once

#include "growth/systems/growth_part.h"
#include "tables/DBVector2.h"

namespace engine {
class Label;
}

// What leads on when the last star of a grade is full: so many layers of a trial, and an item.
class GrowthBreak : public GrowthPart {
public:
    void show(bool isDue);
    virtual void OnBreakClick();

    Ref<Label> breakCondition_label;
    Ref<Node> breakItem_transform;

protected:
    struct Trial {
        const char* words;
        int32_t function, layers;  // where layers are won, and how many it takes
    };

    void onCreate() override;

    virtual void ShowBreakCondition();
    virtual Trial trial() const;
    virtual bool hasLayers() const;
    virtual DBVector2 breakItem() const;
    int32_t progress() const;  // as the server counts it
    void request(int32_t msgid);

private:
    void showAgain();
};

class WingBreak : public GrowthBreak {
protected:
    Trial trial() const override;
    bool hasLayers() const override;
};

// The step's takes items only, up to 50 and more at once, and fills a bar of its own.
class TraceBreak : public GrowthBreak {
public:
    void OnBreakClick() override;

protected:
    void ShowBreakCondition() override;
    DBVector2 breakItem() const override;
};
