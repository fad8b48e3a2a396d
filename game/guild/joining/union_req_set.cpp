/*
 * Shows the guild's limits for joining, taken from the player's own character record, and sends
 * the edited ones to the server. The widgets hold the whole state: the tick is the node's active
 * flag, and an empty field stands for the limit shown as its default. Sure and Cancel both end by
 * closing the panel.
 */
#include "guild/joining/union_req_set.h"

#include "core/global.h"
#include "core/text/parse.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/character.h"
#include "social/player_card/player_widgets.h"
#include "ui/panels/ui_manager.h"
#include "world/map/current_map.h"
#include "world/map/own_guild.h"

void UnionReqSetData::onCreate()
{
    listen(InterMsg::InterProtocol::cNotifyGuildInfo, &UnionReqSetData::showRules);
    showSmallFrame("u_32", mBG, {this, &UnionReqSetData::Close}, 550, 380, true);
    mLevel->characterLimit = BQUtil::ParseInt(Global::GetGlobalConfig("Character_MaxLevel_Bit"), 4);
    mPower->characterLimit = BQUtil::ParseInt(Global::GetGlobalConfig("Character_MaxPower_Bit"), 9);
    showRules();
}

// Shows the present limits as the defaults of the fields. A default stays until the player types.
void UnionReqSetData::showRules()
{
    enum { AsksFirst, AdmitsUnasked };
    const Ref<InterMsg::InterCharacter> self = world::self();
    mLevel->setDefaultText(std::to_string(self ? self->mGuildLimitLevel : 0));
    mPower->setDefaultText(std::to_string(self ? self->mGuildLimitPower : 0));
    // Another value leaves the tick as it is, and so does a missing character, for which both
    // limits show 0.
    if (self && (self->mGuildSet == AsksFirst || self->mGuildSet == AdmitsUnasked))
        Gou->setActive(self->mGuildSet == AdmitsUnasked);
}

void UnionReqSetData::Gou_Click()
{
    Global::OpenCloseSound();
    Gou->setActive(!Gou->active());
}

// The server may have a limit that is too large for this request.
static int32_t limitIn(const Ref<TextInput>& input)
{
    constexpr int64_t most = std::numeric_limits<int32_t>::max();
    // An untouched field sends back the limit it shows, so a limit needn't be typed again to be
    // kept.
    const Text& text = input->value().empty() ? input->defaultText() : input->value();
    // Parsed in 64 bits so that clamping comes before narrowing: "3000000000" becomes 2147483647,
    // and "-5" becomes 0.
    return int32_t(std::clamp<int64_t>(BQUtil::ParseInt64(text), 0, most));
}

void UnionReqSetData::Sure_Click()
{
    Global::OpenCloseSound();
    // Without a guild name nothing is sent, yet the panel closes.
    if (const Text guild = OwnGuild::name(); !guild.empty())
        Global::mInterClient->ChangeGuildSet(guild, Gou->active(), limitIn(mLevel),
                                             limitIn(mPower));
    Close();
}

void UnionReqSetData::Cancel_Click()
{
    Global::OpenCloseSound();
    Close();
}

void UnionReqSetData::Close()
{
    UIManager::Close("unionreqsetting");
}
