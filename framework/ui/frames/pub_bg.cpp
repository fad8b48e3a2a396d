/*
 * Splits a frame between a component on the scene node and a logic object that does the work.
 * onCreate pairs the two by name, bind puts the logic's methods into the component's callbacks,
 * and Init and onDestroy then only forward to those, so the pairing has to come before Init. The
 * layout goes from sizes and depths to the place in the scene, with the collider last.
 */
#include "ui/frames/pub_bg.h"

#include "core/events/event_bus.h"
#include "core/scene/transform_helpers.h"
#include "engine/base/fault.h"
#include "engine/widgets/panel.h"

void PubBGData::onCreate()
{
    pairWith("PubBGLogic", "PubBG_Awake");
}

void PubBGData::Init(const Value& param)
{
    LogicBQUIInit(param.to<Ref<PubBGParam>>());
}

void PubBGData::onDestroy()
{
    LogicOnDestroy(Ref(this));
}

namespace LogicLibrary {

PubBGLogic::PubBGLogic() : ViewLogic("PubBG_Awake") {}

void PubBGLogic::bind()
{
    Data->LogicBQUIInit = {this, &PubBGLogic::LogicBQUIInit};
    Data->LogicOnDestroy = {this, &PubBGLogic::LogicOnDestroy};
}

// A panel opens even when its frame can't be laid out.
void PubBGLogic::LogicBQUIInit(const Ref<Object>& param)
{
    try {
        const Ref<PubBGParam> frame = param.as<PubBGParam>();
        Data->BG->setSize(frame->Width, frame->Height);
        Data->BG->setDepth(frame->BGDepth);
        Data->TitleBG->setSize(frame->Width, 64);
        Data->TitleBG->setDepth(frame->BGDepth + 1);
        // With the default height of 720 the bar's centre goes to y 328, and its 64 units then end
        // at 360, half the height.
        Data->TitleBG->node()->setLocalPosition({0, float(frame->Height - 64) * 0.5f});

        Data->node()->setParent(frame->Parent);
        Data->node()->setLocalScale(frame->LocalScale);
        Data->node()->setLocalPosition(frame->LocalPostion);
        if (frame->PanelDepth > 0) {
            const auto panel = Data->mObj->component<Panel>();
            (panel ? panel : Data->mObj->add<Panel>())->setDepth(frame->PanelDepth);
        }
        SceneNodeExpand::BQHideShow(Data->mObj);
        Data->BG->fitCollider();
    } catch (const Fault&) {
    }
}

void PubBGLogic::LogicOnDestroy(const Ref<Object>&) {}

}
