#pragma once

// Of the border fight, so far only whether its panel is open: meanwhile no task goes on by itself.
class BorderFightPanelData {
public:
    static inline bool isOpen = false;
};
