/*
 * Shows the common frames of panels. Both methods go through one template, in which the component
 * type and the name tell the two kinds of frame apart.
 */
#include "core/diagnostics/log.h"
#include "ui/frames/pub_bg_blueprint.h"
#include "ui/frames/pub_yy_bg_blueprint.h"
#include "main_screen/controller/ui_msg_receive.h"

// A panel has one frame of each kind: the one that it has already, or a copy of the blueprint.
template<class Frame, class Param>
static void showFrame(const Ref<Param>& param, const Ref<Node>& blueprint, const char* name)
{
    if (!param)
        return LoggerHelper::Error("加载通用框出错，参数param有误！");
    if (param->Parent)
        for (const Ref<Node>& child : param->Parent->children())
            if (child->name().find(name) != Text::npos)
                if (const auto frame = child->component<Frame>())
                    return frame->Init(param);
    // Without a parent nothing was searched, so each call makes a new copy.
    const Ref<Node> copy = instantiate(blueprint, param->Parent);
    // The next call finds the copy by this name. Under another one, every call would add a further
    // frame.
    copy->setName(name);
    copy->component<Frame>()->Init(param);
}

void UIMsgReceive::ShowPubBgBlueprint(const Ref<PubBgBlueprintParam>& param)
{
    showFrame<PubBgBlueprintData>(param, PubBgBlueprint, "PubBgBlueprint(clone)");
}

void UIMsgReceive::ShowPubYYBgBlueprint(const Ref<PubYYbgParam>& param)
{
    showFrame<PubYYbgBlueprintData>(param, PubYYBgBlueprint, "PubYYBgBlueprint(clone)");
}
