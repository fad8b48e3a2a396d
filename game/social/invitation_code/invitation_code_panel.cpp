/*
 * Runs the page for invitation codes: three tabs, the player's code and its copying to the
 * clipboard. The start and each tap on a tab lead to Button_Click, which makes a tab's content
 * when first needed and keeps it in m_CachePanel. The row classes at the end only format the
 * values they are given.
 */
#include "social/invitation_code/invitation_code_panel.h"

#include "boot/sdk/game_sdk_manager.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "engine/platform/device.h"
#include "ui/kit/tabs.h"
#include "ui/panels/ui_manager.h"

void InvitationCodePanelData::onStart()
{
    Button_Click("0");
    SetCode(inviteCode);
}

void InvitationCodePanelData::tabClick(const Ref<Node>& button)
{
    // The button's place among its siblings is the tab number, so the buttons must stand in the
    // order of the blueprints in Button_Click.
    Button_Click(std::to_string(button->index()));
}

void InvitationCodePanelData::Button_Click(const Text& tab)
{
    const int32_t chosen = BQUtil::ParseInt(tab);
    // Remembers the new tab and stops if it was open already.
    if (std::exchange(m_ShowType, chosen) == chosen)
        return;
    // Hides the other contents and shows the chosen one if it has been made before. A number out
    // of range hides them all.
    for (const auto& made : m_CachePanel)
        made.value->setActive(made.key == chosen);

    const List<Ref<Node>> blueprints{myInvitiationPanel_pre, RecommendPanel_pre,
                                     AcceptingInvitation_pre};
    if (chosen < 0 || chosen >= blueprints.size())
        return;
    // Content is made once, so it keeps its state when the player comes back to the tab.
    if (!m_CachePanel.has(chosen))
        m_CachePanel.set(chosen, Global::AddWidget(node(), blueprints[chosen]));
    UIManager::ChangeInternalLayer(m_CachePanel.at(chosen), 20, 0);

    // The sprites follow the same order as the blueprints, so index 1 is the recommendations in
    // both.
    markTabs({myCodeBtn_spr, recommendBtn_spr, acceptInvitationBtn_spr}, chosen);
}

void InvitationCodePanelData::SetCode(const Text& code)
{
    inviteCode_lbl->setText(code);
}

void InvitationCodePanelData::CopyCode()
{
    CopyFunction(inviteCode);
}

void InvitationCodePanelData::CopyFunction(const Text& value)
{
    CopyCodeFunction(value);
    GameSdkManager::_instance()->CommonUToS("copytexttosdk", value);
    Global::Alert("Copy_Success", true);
}

// clang-format off
void InvitationCodePanelData::CopyCodeFunction(const Text& value) { Device::setClipboard(value); }
void InvitationCodePanelData::Close() { UIManager::Close("invitationcodepanel"); }

void InvitationRoleItemData::LingquClick() {}
void RecommendItemData::ChatBtnClick() {}
// clang-format on

void RecommendItemData::SetName(const Text&, const Text& name)
{
    roleName_lbl->setText(StringHelper::GetShortName(name));
}

void RecommendItemData::SetLevel(int32_t level)
{
    roleLeve_lbl->setText("(" + Global::GetTotalLevelString(level, true) + ")");
}

void RecommendItemData::SetPower(int64_t power)
{
    pownNum_lbl->setText(Global::GetTip("R_power1") + std::to_string(power));
}
