#pragma once

#include "core/custom_behavior.h"
#include "ui/panels/view_logic.h"

namespace engine {
class Label;
class Sprite;
}

// A row of the list of lines, the parallel copies of a map. It tells how crowded its line is.
class LineItemData : public BQBaseData {
public:
    void InitData(const ValueMap& param);  // "line" and "people"
    void On_Click();

    Ref<Label> m_lineAndStateLab;
    Ref<Sprite> StateSprite;  // none in the row that only tells where the hero is
    Callback<ValueMap> LogicInitData;
    Callback<> LogicOnClick;

protected:
    void onCreate() override;
};

namespace LogicLibrary {

class LineItemLogic : public ViewLogic<LineItemData> {
public:
    LineItemLogic();
    void InitData(const ValueMap& param);
    void OnClick();

private:
    void bind() override;

    int32_t m_Line = 0;
};

}
