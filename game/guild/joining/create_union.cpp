/*
 * Lets the player found a guild. CreatUnionData only holds the widgets and passes on taps as named
 * events, while CreatUnionLogic fills the panel, checks the name and sends the request. Success is
 * not known when the request leaves: GuildStateChange waits for the server to report that the
 * player has joined, then closes this panel and opens the guild's hall. The typed name is kept in
 * WordsForHome on the way, and bind puts it back into the input when the panel opens again.
 */
#include "guild/joining/create_union.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "core/text/string_helper.h"
#include "guild/words_for_home.h"
#include "messages/guildpack.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item_def.h"
#include "settings/functions/system_open_util.h"
#include "social/player_card/player_widgets.h"
#include "ui/panels/ui_manager.h"
#include "world/map/display_map.h"

// clang-format off
void CreatUnionData::onCreate() { pairWith("CreatUnionLogic", "CreatUnion_Awake"); }
void CreatUnionData::Item_Click() { tellLogic("CreatUnion_Item_Click"); }
void CreatUnionData::Creat_Click() { tellLogic("CreatUnion_Creat_Click"); }
// clang-format on

namespace LogicLibrary {

static constexpr char foundingPanel[] = "unioncreatunion";

CreatUnionLogic::CreatUnionLogic() : ViewLogic("CreatUnion_Awake") {}

void CreatUnionLogic::bind()
{
    listenToView("CreatUnion_Item_Click", &CreatUnionLogic::Item_Click);
    listenToView("CreatUnion_Creat_Click", &CreatUnionLogic::Creat_Click);
    listen(97, 30, &CreatUnionLogic::ShowFreeCreations);
    listen(InterMsg::InterProtocol::cNotGuildStateChange, &CreatUnionLogic::GuildStateChange);
    Data->mInput->changed.add({this, &CreatUnionLogic::OnChange});
    showSmallFrame("u_27", Data->mBG, {this, &CreatUnionLogic::Close}, 620, 360);

    // Hidden until ShowFreeCreations learns how many free creations have been used.
    Data->TipLabel->node()->setActive(false);
    Data->mInput->setDefaultText(Global::GetTip("u_1"));
    Data->mInput->setValue(WordsForHome::take(foundingPanel));
    Data->mNum->setText(Global::GetGlobalConfig("CREATE_GUILD_COST"));
    Global::SendLuaMsg("guild", 130, nullptr);
}

void CreatUnionLogic::ShowFreeCreations(const Ref<guildpack::S_C_Get_Create_Guild_Info_Res>& used)
{
    const int32_t most = BQUtil::ParseInt(Global::GetGlobalConfig("GUILD_CREATE_FREE_NUM"));
    // With a limit of 3, a player who has used 2 still founds for free. At 3 used the tip
    // disappears and TopParent moves down by 20.
    const bool isFree = used->nFreeCreateNum < most;
    Data->TipLabel->node()->setActive(isFree);
    Data->TipLabel->setText(
        Global::GetTip("TIP_UNION_FREE_CREATE", most, used->nFreeCreateNum, most));
    Data->TopParent->setLocalPosition({0, isFree ? 0.f : -20.f});
}

void CreatUnionLogic::Item_Click()
{
    Global::ShowItemTips(InterMsg::InterItemDef::ITEM_DIAMOND_ID);
}

void CreatUnionLogic::OnChange()
{
    constexpr int32_t widest = 12;
    const Text typed = Data->mInput->value();
    // A text of exactly 12, as GetCharNum counts, is left alone; a longer one raises the alert and
    // is cut back.
    if (StringHelper::GetCharNum(typed) <= widest)
        return;
    Global::Alert("u_1", true);
    Data->mInput->setValue(StringHelper::SubCNstring(typed, widest));
}

void CreatUnionLogic::Creat_Click()
{
    constexpr int32_t admitsUnasked = 1, anyLevel = 0, anyPower = 0;
    Global::OpenCloseSound();
    const Text typed = Data->mInput->value();
    if (typed.empty())
        return Global::Alert("C_U_L_11069", true);
    // One of these characters is enough to clear the whole input, not just the character itself.
    if (typed.find_first_of("_#:?") != Text::npos) {
        Global::Alert("C_U_L_11070", true);
        return Data->mInput->setValue({});
    }
    // The slot is asked last, so that a tap without a client does not use it up.
    if (!Global::mInterClient || !founding.ask())
        return;
    WordsForHome::keep(foundingPanel, typed);
    // The guild's full name joins the game area to the typed text. Both calls below must get this
    // same name, since the second finds the guild by it.
    const Text name = Global::GetTip("C_U_L_11071", DisplayMap::mGameArea, typed);
    Global::mInterClient->CreateGuild(name, 0);
    // Sent straight after the founding, without waiting for its reply. The new guild starts out
    // open, with no demands on level or power.
    Global::mInterClient->ChangeGuildSet(name, admitsUnasked, anyLevel, anyPower);
}

void CreatUnionLogic::GuildStateChange(int32_t state)
{
    constexpr int32_t joined = 1;
    // Other changes, such as leaving a guild, don't concern this panel.
    if (state != joined)
        return;
    Close();
    SystemOpenUtil::OpenPanel(FunctionId::guildHall);
}

void CreatUnionLogic::Close()
{
    UIManager::Close(foundingPanel);
}

}
