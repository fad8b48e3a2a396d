/*
 * Checks that long operator texts fit their labels: each panel is opened, its label is filled, and
 * the printed size is held against a width and height.
 */
#include "engine/widgets/label.h"
#include "tests/kit/playing.h"

namespace {

struct LongWords : Playing {};

TEST_F(LongWords, OfOperatorsStayInTheirPlace)
{
    const struct {
        const char *panel, *label;
        float width, height;
    } places[] = {
        {"mountsoaringpanel", "desp_lbl", 480, 60},
        {"fashionsnatchpanel", "tip_lbl", 440, 50},
        {"godsoldierpanel", "label_innateDes_lbl", 360, 80},
        {"innateskillpanel", "unlockTip", 380, 60},
    };
    Text words;
    // Nine times 17 characters give 153, without a line break.
    for (int i = 0; i < 9; ++i)
        words += "活动期间购买即可获得大量飞升材料，";
    for (const auto& [panel, name, width, height] : places) {
        SCOPED_TRACE(panel);
        const auto label = openPanel(panel)->findBelow(name)->component<Label>();
        label->setText(words);
        EXPECT_LE(label->printedSize().x, width);
        EXPECT_LE(label->printedSize().y, height);
    }
}

}
