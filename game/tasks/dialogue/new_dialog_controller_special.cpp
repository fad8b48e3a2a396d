/*
 * Builds a dialogue window from a JSON layout and acts on the links the player taps in it. Init
 * hands the text to StartLoad, which clears the present layout and calls StartInsertData; from
 * there buildWidget turns each entry into a copy of a blueprint node. The copies are collected in
 * CopyList, so that the next StartLoad can destroy them. Taps come back through handle, which may
 * run a function by its name, open the buying panel or pass the link to XmlDataParse.
 */
#include "tasks/dialogue/new_dialog_controller_special.h"

#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/text/json.h"
#include "engine/base/clock.h"
#include "engine/widgets/panel.h"
#include "net/inter_client.h"
#include "tasks/control/link.h"
#include "tasks/dialogue/json_fields.h"
#include "tasks/xml_data_parse.h"
#include "ui/help/pub_help.h"
#include "world/map/display_map.h"

static constexpr int32_t usualContentWidth = 810, usualContentHeight = 325;

void NewDialogControllerSpecial::Init(const Value& param)
{
    if (param)
        StartLoad(param.to<Text>());
}

void NewDialogControllerSpecial::StartLoad(const Text& xml)
{
    iScroll = -1;
    mBuyPanel->setActive(false);
    // An ItemInit that still waits for its description would otherwise add a picture of the old
    // layout to the new one.
    stopRoutines();
    for (const Ref<Node>& copy : CopyList)
        destroy(copy);
    CopyList.clear();
    // A layout without a "content" entry keeps this size.
    ChangeContent(usualContentWidth, usualContentHeight);
    StartInsertData(xml);
}

void NewDialogControllerSpecial::StartInsertData(const Text& xml)
{
    // After StartLoad an empty text thus leaves a window without widgets.
    if (xml.empty())
        return;
    const JsonFields window = JsonFields(parseJsonObject(xml))["window"];
    buildWidget(window["widgets"]);
    if (const Text help = window.text("helptip"); !help.empty()) {
        helpTip = addCopy(helpTipBlueprint, node(), {});
        helpTip->component<HelpTip>()->SetHelpTips(help);
    }
    mNpcName->setText(XmlDataParse::mInstance->mTalkNPCName);
    mContent->resetPosition();
}

void NewDialogControllerSpecial::handle(const Text& event_link)
{
    // HandleFunction doesn't tell whether it ran anything, so a function link also goes on to the
    // branches below.
    HandleFunction(event_link);
    if (holds(event_link, "showbuy"))
        ShowBuyPanel(event_link);
    else
        XmlDataParse::mInstance->ParseLinkText(event_link);
}

void NewDialogControllerSpecial::CloseDialog()
{
    closeDialogue();
}

void NewDialogControllerSpecial::onFrame()
{
    CheckNpcDistance();
}

void NewDialogControllerSpecial::buildWidget(const JsonFields& widgets)
{
    const DialogEventHandler window = {this, &NewDialogControllerSpecial::handle};
    for (const JsonFields& entry : widgets.all("label"))
        addCopy(mLabel, LabelParent, entry.place())
            ->component<DialogLabel>()
            ->init(entry, window, iScroll >= 1);
    // Buttons come before the check boxes, because each check box is given ChangeButton. If
    // several buttons have "isChange" 1, the last one counts.
    for (const JsonFields& entry : widgets.all("button")) {
        const auto button =
            addCopy(buttonOrigin, DiaLogSpecial, entry.place())->component<NewDialogButton>();
        button->init(entry, window);
        if (entry.number("isChange") == 1)
            ChangeButton = button;
    }
    for (const JsonFields& entry : widgets.all("checkbox"))
        addCopy(CheckboXGroup, DiaLogSpecial, entry.place())
            ->component<DialogCheckBox>()
            ->init(entry, ChangeButton);
    for (const char* spelling : {"spite", "spirte"})
        for (const JsonFields& entry : widgets.all(spelling))
            addCopy(mSpite, DiaLogSpecial, entry.place())
                ->component<DialogSpite>()
                ->init(entry, window);
    // In this entry "h" is the width, and "w" the height.
    for (const JsonFields& entry : widgets.all("content")) {
        // For example, "h" 600 and "w" 200 give an area 600 wide and 200 high. A missing member
        // falls back to the usual 810 or 325.
        ChangeContent(entry.pixels("h", usualContentWidth), entry.pixels("w", usualContentHeight));
        iScroll = entry.number("scroll", -1);
    }
    for (const JsonFields& entry : widgets.all("item"))
        if (const int32_t type = entry.number("typeid", -1); type != -1)
            startRoutine(ItemInit(type, entry.place(), entry.number("depth")));
}

// Layout nodes have to be made here: a copy that isn't in CopyList would outlive its layout.
Ref<Node> NewDialogControllerSpecial::addCopy(const Ref<Node>& blueprint, const Ref<Node>& parent,
                                              Vec3 place)
{
    const Ref<Node> copy = Global::AddWidget(parent, blueprint);
    copy->setLayerBelow(parent->layer());
    copy->setLocalPosition(place);
    CopyList.add(copy);
    return copy;
}

void NewDialogControllerSpecial::ChangeContent(int32_t width, int32_t height)
{
    mContent->node()->component<Panel>()->setBaseClipRegion(
        {400, -171, float(width), float(height)});
}

// Asks for the item's description every half second until mItemDesp2 has it, and adds the picture
// only then. If the description is already there, the picture comes after a single frame.
Routine NewDialogControllerSpecial::ItemInit(int32_t typeId, Vec3 place, int32_t depth)
{
    co_await nextFrame();
    while (!InterClient::mItemDesp2.has(typeId)) {
        Global::mInterClient->GetItemDesp(typeId, "");
        co_await seconds(0.5);
    }
    addCopy(mTexture, DiaLogSpecial, place)->component<DialogTexture>()->init(typeId, depth);
}

void NewDialogControllerSpecial::HandleFunction(const Text& link_text)
{
    using Window = NewDialogControllerSpecial;
    constexpr std::pair<std::string_view, void (Window::*)()> functions[] = {
        {"buylabelchange", &Window::buylabelchange},
        {"CheckNpcDistance", &Window::CheckNpcDistance},
        {"Minus", &Window::Minus},
        {"Plus", &Window::Plus},
        {"ShowHelpTips", &Window::ShowHelpTips},
    };
    const ParsedLink link = ParsedLink::of(link_text);
    // Expects exactly two parts: "event:function_Plus" passes, with "Plus" as the name to look up
    // in the table.
    if (!link_text.starts_with("event:function_") || link.size() != 2)
        return;
    for (const auto& [name, function] : functions)
        if (name == link[1])
            return (this->*function)();
    LoggerHelper::Debug("NewDialogControllerSpecial中找不到名为 " + link[1] + " 的方法");
}

void NewDialogControllerSpecial::ShowHelpTips()
{
    if (helpTip)
        helpTip->setActive(true);
}

// Closes the warehouse when the player walks away from its keeper.
void NewDialogControllerSpecial::CheckNpcDistance()
{
    const XmlDataParse& talk = *XmlDataParse::mInstance;
    // The time adds up only while the player talks to the keeper, because the name is tested
    // first. With frames of 0.04 seconds the distance is checked about every 25th frame.
    if (talk.mTalkNPCName != Global::GetTip("E_warehouse") ||
        (checkNpcDistanceTime += Clock::frameTime()) < 1)
        return;
    checkNpcDistanceTime = 0;
    // With the id 0 there is nobody to measure the distance to, so the window stays open.
    if (talk.mCurNpcID != 0 && DisplayMap::IsTooFar(talk.mCurNpcID))
        CloseDialog();
}
