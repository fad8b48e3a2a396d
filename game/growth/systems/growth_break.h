#pragma once

#include "growth/systems/growth_part.h"
#include "tables/DBVector2.h"

namespace engine {
class Label;
}

// The part of a page that leads from a grade's last star to the next grade. The break-through takes
// a number of layers won in a trial, and an item.
class GrowthBreak : public GrowthPart {
public:
    void show(bool isDue);
    virtual void OnBreakClick();

    Ref<Label> breakCondition_label;
    Ref<Node> breakItem_transform;

protected:
    struct Trial {
        const char* words;
        // The function that opens the trial, and how many of its layers must be won.
        int32_t function, layers;
    };

    void onCreate() override;

    virtual void ShowBreakCondition();
    virtual Trial trial() const;
    virtual bool hasLayers() const;
    virtual DBVector2 breakItem() const;
    int32_t progress() const;  // the layers won so far, as the server counts them
    void request(int32_t msgid);

private:
    void showAgain();
};

class WingBreak : public GrowthBreak {
protected:
    Trial trial() const override;
    bool hasLayers() const override;
};

// The break-through of the step takes items only, which fill the page's bar. A player who holds 50
// or more can use all of them at once.
class TraceBreak : public GrowthBreak {
public:
    void OnBreakClick() override;
    void useItems();
    void showItem();

protected:
    void ShowBreakCondition() override;
    DBVector2 breakItem() const override;
};
