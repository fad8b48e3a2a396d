/*
 * Declares the samples of single widgets. Sample::show() finds them by name at run time, so each
 * method must be called exactly like its template; after a renaming, the veteran would open the
 * template instead.
 */
#pragma once

#include "sandbox/samples/sample.h"
#include "ui/widgets/infinite_scroll.h"

struct WidgetSamples : Sample {
    static void numkeyboard();
    static void selectnumberpanel();
    static void dropdownmenu();
    static void dropdownentry();
    static void infinitescroll();
    static void onekeyresult();
    static void makenumber();
    static void slidershower();
    static void sdtbutton();
    static void sdtdragobj();
    static void emailcontroller();

    static void rewarditem();
    static void pubpower();
    static void pubpercentage();
    static void commonsingleattritem();
    static void commonattritem();
};

// A row in the sample of a list with thousands of goods.
class SampleGoodsRow : public QuillScrollItemBase {
public:
    // Works from the index alone, so a row can be used again for any other index.
    void DataConfig(int32_t index) override;
};
