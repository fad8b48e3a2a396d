#pragma once

#include "engine/names.h"
#include "engine/widgets/list.h"

// A column whose rows slide from its top to their places, each with its own position tween.
class UITableAdapter : public Table {
public:
    void Reposition();
    virtual void CustomReposition();  // to be called after the rows were filled anew
    void ResetZero();                 // folds the rows away

protected:
    void place(const List<Ref<Node>>& cells) override;
};
