/*
 * Shows the guild's name, level and growth, and leads to the other guild panels. The content stays
 * hidden until the background picture has loaded or failed. Growth comes from two sources, the
 * guild's record and the donation message, and both end in showGrowth. A notice of a new level
 * only asks for the record anew, and the answer then updates the panel through GetmUnionInfo.
 */
#include "guild/hall/union_hall_panel.h"

#include "assets/cache/assets_manager.h"
#include "core/events/event_ids.h"
#include "core/global.h"
#include "core/text/string_helper.h"
#include "messages/GuildDonate.h"
#include "net/inter_client.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/social.h"
#include "settings/functions/open_feature.h"
#include "settings/functions/system_open_util.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/questions.h"
#include "ui/panels/ui_manager.h"
#include "ui/red_points/red_point_tips_data.h"
#include "world/map/own_guild.h"

using Hall = UnionHallPanelData;

void Hall::onCreate()
{
    // Scaled to nothing until showContent restores it, so the buttons don't appear before their
    // background.
    content_go->setLocalScale({});
    const auto ground = make<UITextureParam>(bg_tex->node());
    ground->texturePath = AssetsManager::data_CommonTexPath + "img_xianmengditu2";
    ground->texture = bg_tex;
    ground->loadDoneAction = {this, &Hall::showContent};
    // Without the picture too, since the button that closes the panel is part of the content.
    ground->loadFailedAction = {this, &Hall::showContent};
    // Both actions must be set before this call; a load that ended at once could otherwise leave
    // the content hidden.
    UITextureManager::Instance().LoadTexture(ground);
}

void Hall::showContent()
{
    content_go->setLocalScale({1, 1, 1});
}

void Hall::onStart()
{
    listen(LocalMsgType::FRESH_RED_POINT, &Hall::FRESH_RED_POINT);
    listen(InterMsg::InterProtocol::cResGetGuildInfo, &Hall::GetmUnionInfo);
    listen(InterMsg::InterProtocol::cNotifyGuildLevel, &Hall::askAnew);
    // This message brings the level and construction itself, so the bar moves without another
    // request for the record.
    listen(33, 0, &Hall::showDonation);
    askAnew();
}

void Hall::askAnew()
{
    OwnGuild::ask();
}

void Hall::GetmUnionInfo()
{
    name_lbl->setText(StringHelper::GetShortName(OwnGuild::name()));
    // Without a record, only the name is set, and the level and bar stay as they were.
    if (const Ref<InterMsg::InterGuild> guild = OwnGuild::record()) {
        showGrowth(guild->mLevel, guild->mGuildStruction);
        FRESH_RED_POINT();
    }
}

void Hall::showDonation(const Ref<GuildDonate::Msg_S2C_GuildDonateInfo>& donation)
{
    showGrowth(donation->nGuildLevel, donation->nGuildStruction);
}

void Hall::showGrowth(int32_t level, int32_t construction)
{
    // The text and the bar's share come from one call, so the two always agree.
    const auto [text, share] = OwnGuild::growth(level, construction);
    level_lbl->setText("Lv." + std::to_string(level));
    exp_lbl->setText(text);
    exp_spr->setFillAmount(share);
}

void Hall::FRESH_RED_POINT()
{
    gongxianRP_go->setActive(RedPointTipsData::HasRedPoint(1133));
    fuliRP_go->setActive(RedPointTipsData::HasRedPoint(1078));
    datingRP_go->setActive(RedPointTipsData::HasRedPoint(1077));  // somebody asks to join the guild
}

void Hall::LingdiClick()
{
    // If this check fails, the question isn't asked and nothing is sent.
    if (!OwnGuild::isAwayElseTold())
        return;
    ask(Global::GetTip("GOTOGUILDDOMAIN"), [] {
        // This and the request below run only once the player has agreed, so declining leaves the
        // panel open.
        UIManager::Close("unionhallpanel");
        Global::SendLuaMsg("enterguildmap", 100);
    });
}

void Hall::RizhiClick()
{
    // Equals UnionInfoLogClick in the log panel, which ticks its depot filter only for
    // UnionDepotPanel. The log therefore opens with all events.
    constexpr int32_t allEvents = 1;
    openFeaturePanel("unionevent", allEvents);
}

// clang-format off
void Hall::OnClickTeQuanBtn() { SystemOpenUtil::OpenPanel(10076); }
void Hall::GongxianClick() { SystemOpenUtil::OpenPanel(FunctionId::guildDonation); }
void Hall::CangkuClick() { SystemOpenUtil::OpenPanel(FunctionId::guildDepot); }
void Hall::FuliClick() { SystemOpenUtil::OpenPanel(1078); }
void Hall::DatingClick() { SystemOpenUtil::OpenPanel(FunctionId::guildInfo); }
void Hall::HuodongClick() { SystemOpenUtil::OpenPanel(1079); }
void Hall::CloseClick() { UIManager::Close("unionhallpanel"); }
// clang-format on
