/*
 * Carries a tap on a short cut to the panel or action it stands for. The button broadcasts its
 * function name as a BQQuickButton message, and the handler logic, which subscribes on
 * construction, compares that name with two special cases and then with the table.
 */
#include "main_screen/bottom/quick_button.h"

#include "main_screen/bottom/down_controller_data.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"

namespace {

struct ShortCut {
    const char* function;
    int32_t opens;                // a function id
    const char* event = nullptr;  // sent before the panel opens
};
constexpr ShortCut shortCuts[] = {
    {"OnBag", 1041},
    {"OnOffline", 1279},
    {"OnSetting", 1278, "BQQuickButton_ClickSetting"},
    {"OnSheJiao", 1055, "BQQuickButton_ClickSheJiao"},
};

void take(const ShortCut& shortCut)
{
    if (shortCut.event)
        MsgDispatch::SendMsg(shortCut.event, {}, true);
    SystemOpenUtil::OpenPanel(shortCut.opens);
}

}

void BQQuickButton::onClick()
{
    MsgDispatch::SendMsg("BQQuickButton", function, true);
}

void BQQuickButtonHandlerData::onStart()
{
    LoadLogic("BQQuickButtonHandlerLogic");
}

namespace LogicLibrary {

BQQuickButtonHandlerLogic::BQQuickButtonHandlerLogic()
{
    listen("BQQuickButton", &BQQuickButtonHandlerLogic::OnBQQuickButton);
}

void BQQuickButtonHandlerLogic::OnBQQuickButton(const Value& function)
{
    // Neither special name is in shortCuts, so the loop finds nothing for them. An unknown name
    // does nothing at all.
    if (function == Value("SwitchDown"))
        DownControllerData::Instance->SwitchButtons();
    else if (function == Value("OnRecycle"))
        openFeaturePanel("recyclesystempanel");
    for (const ShortCut& shortCut : shortCuts)
        if (function == Value(shortCut.function))
            take(shortCut);
}

}
