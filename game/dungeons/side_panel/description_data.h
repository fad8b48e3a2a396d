#pragma once

#include "core/global.h"
#include "engine/widgets/label.h"
#include "engine/widgets/list.h"
#include "engine/widgets/scroll.h"

// A line such as "下一波 |10| 秒#首领". The number between the bars counts down, and what follows
// the "#" stands at the right.
class DescriptionLineData : public Component {
public:
    void SetInfo(const Text& line);
    void Tick();
    void Label_Click();  // both clicks follow the link in their label
    void SideLabel_Click();

    Ref<Label> main_lbl, side_lbl;

private:
    void showMain();

    Text line;
};

// The plainest content of the side panel: lines of text.
class DescriptionData : public Component {
public:
    void ShowLines(const Text& description);  // the lines are separated by "@"
    void Tick();                              // a second has passed

    Ref<ScrollView> lines_sv;
    Ref<Table> lines_table;
    Ref<DescriptionLineData> LabelBlueprint;
};
