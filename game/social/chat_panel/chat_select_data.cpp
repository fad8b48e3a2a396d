#include "social/chat_panel/chat_select_data.h"

#include "engine/platform/device.h"
#include "engine/widgets/events.h"
#include "social/chat/chat_channels.h"
#include "social/chat/chat_message.h"
#include "ui/panels/ui_manager.h"

void ChatSelectData::onCreate()
{
    pairWith("ChatSelectLogic", "ChatSelectData_Awake");
    for (const auto& tick : ticks()) {
        tick.value->setActive(chat::isShownInBox(tick.key));
        tick.value->parent()->events().click = {
            this, [this, channel = tick.key] { OnCheck(chat::channel(channel).check); }};
    }
    Save();
}

Map<int32_t, Ref<Node>> ChatSelectData::ticks() const
{
    return {{ChatType::WORLD, objGouWorld}, {ChatType::GUILD, objGouGuild},
            {ChatType::TEAM, objGouTeam},   {ChatType::FUJIN, objGouNear},
            {ChatType::ZHUBO, objGouZhuBo}, {ChatType::SYSTEM, objGouSystem}};
}

void ChatSelectData::Show()
{
    objContent->active() ? ObjContentHide() : ObjContentShow();
}

void ChatSelectData::OnCheck(const Text& name)
{
    for (const auto& tick : ticks())
        if (name == chat::channel(tick.key).check)
            tick.value->setActive(!tick.value->active());
}

void ChatSelectData::OnOk()
{
    Save();
    Close();
}

void ChatSelectData::Save()
{
    for (const auto& tick : ticks())
        Settings::set(chat::channel(tick.key).setting, tick.value->active() ? 1 : 0);
}

void ChatSelectData::OnCancel()
{
    Close();
}

void ChatSelectData::Close()
{
    ObjContentHide();
}

void ChatSelectData::ObjContentShow()
{
    UIManager::AddOtherPanelLayer(objContent, false, 1000);
    objContent->setActive(true);
}

void ChatSelectData::ObjContentHide()
{
    UIManager::RemoveOtherPanelLayer(objContent);
    objContent->setActive(false);
}

void ChatSelectData::onDisable()
{
    ObjContentHide();
}
