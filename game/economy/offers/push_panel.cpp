/*
 * Tells the player about something lent to him or run out, once no guide is running. Init hides
 * the groups and starts a routine, which calls ShowPanel when the guide has ended. ShowPanel then
 * chooses by the type and subject of the message: a lent fashion or pet is handed to a separate
 * announcement, while the other cases turn on one group of this panel. The buttons close the panel
 * and either follow the link in the message or open a fixed function.
 */
#include "economy/offers/push_panel.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/ask_game.h"
#include "core/global.h"
#include "core/text/parse.h"
#include "engine/widgets/label.h"
#include "guides/guide_manager_logic.h"
#include "messages/PushPanelNamespace.h"
#include "protocol/records/character.h"
#include "settings/functions/function_id.h"
#include "settings/functions/system_open_util.h"
#include "settings/unlock/unlock_param.h"
#include "tables/function_showDB.h"
#include "world/map/current_map.h"

using LogicLibrary::GuideManagerLogic;

static constexpr int32_t ownFunction = 993, isLent = 1;

void PushModeData::Init(const Value& param)
{
    mPushParam = param.to<Ref<PushPanelNamespace::PushModel>>();
    // ShowPanel only turns on the group that fits, so the four must start hidden.
    for (const Ref<Node>& group : {VipObj, LostVipObj, LostSzObj, LostLcObj})
        group->setActive(false);
    waiting.start(showAfterGuide());
}

// While a guide runs, the panel is hidden and doesn't catch the player's taps.
Routine PushModeData::showAfterGuide()
{
    const auto showFrame = [this](bool isShown) {
        for (const Ref<Node>& part : {shield, close_btn})
            part->setActive(isShown);
    };
    showFrame(false);
    // The guide is checked again in each frame; if none is running, the loop is skipped and the
    // panel appears without this wait.
    while (ModelManager::Get<GuideManagerLogic>()->isGuiding)
        co_await nextFrame();
    showFrame(true);
    ShowPanel();
}

void PushModeData::ShowPanel()
{
    constexpr int32_t shownFor = 10;
    if (!mPushParam)
        return Close_Click();  // the server hasn't said what was lent or has run out
    const int32_t subject = mPushParam->nFunc;
    if (mPushParam->nType != isLent) {
        LostVipObj->setActive(subject == Vip);
        if (subject == Fashion)
            showLost("TY_SZ", 65002);
        else if (subject == SpiritPet)
            showLost("TY_LC", 35002);
        return;
    }
    if (subject == Fashion)
        return announce("TY_SZ");
    if (subject == SpiritPet)
        return announce("TY_LC");
    // The panel stays open only in this branch of the lent case, so it needs the countdown to
    // close itself after 10 seconds. The other two subjects have returned above.
    VipObj->setActive(subject == Vip);
    timeLeft.start(shownFor, VipDaojishi, {this, &PushModeData::Close_Click},
                   [](int32_t left) { return Global::GetTip("P_M_L_11016", left); });
}

void PushModeData::announce(const char* setting)
{
    constexpr float closesAfter = 10;
    const Ref<UnlockParam> unlocked = UnlockParam::BuildOneButtonParam(
        BQUtil::ParseInt(Global::GetGlobalConfig(setting)), Global::GetTip("P_M_L_11015"), {});
    unlocked->countdownTime = closesAfter;
    announceUnlocked(unlocked);
    // The news is now shown by the announcement, so this panel has no more to say and goes at
    // once.
    Close_Click();
}

void PushModeData::showLost(const char* setting, int32_t usualModel)
{
    const bool isFashion = mPushParam->nFunc == Fashion;
    (isFashion ? LostSzObj : LostLcObj)->setActive(true);
    const Ref<function_showDB> row =
        JsonDB::function_showDBDict.get(BQUtil::ParseInt(Global::GetGlobalConfig(setting)));
    // The setting names a row whose model is shown. Without such a row the caller's model stands
    // in: 65002 for a fashion, 35002 for a pet.
    const int32_t model = row ? int32_t(row->_modelID) : usualModel;
    const auto sculpt = modelOn(isFashion ? szModTran : lcModTran, UI3DModelMgr::VipExpSystem);
    // Job and gender are the player's own and must be set before the load below, because the
    // figure gets them through sculpt.
    sculpt->job = world::self()->mJob;
    sculpt->gender = world::self()->mGender;
    const Ref<UI3DModel> figure = UI3DModelMgr::instance()->Pool(sculpt->centerSprite->node());
    // A fashion is passed as clothes to wear, in clothID, but a pet is a model of its own, in
    // instanceID, and also needs its starting animation.
    if (isFashion) {
        sculpt->clothID = model;
        return figure->LoadClothModel(sculpt);
    }
    constexpr int32_t standing = 4;
    sculpt->instanceID = model;
    sculpt->defaultAni = standing;
    figure->LoadOtherModel(sculpt);
}

void PushModeData::GetBT_Click()
{
    Close_Click();
    HandleEvent();
}

void PushModeData::LostBT_Click()
{
    GetBT_Click();
}

// Follows the link that the server has sent with the news, such as "event:local_1108_panel".
void PushModeData::HandleEvent()
{
    // With an empty link the tap only closes the panel.
    if (const Text& link = mPushParam->btEvent; !link.empty())
        Game::runLink(link);
}

void PushModeData::Close_Click()
{
    SystemOpenUtil::ClosePanel(ownFunction);
}

void PushModeData::leaveFor(int32_t function)
{
    SystemOpenUtil::OpenPanel(function);
    Close_Click();
}

// clang-format off
void PushModeData::Show_VipPanle() { leaveFor(1220); }
void PushModeData::Show_SzPanel() { leaveFor(FunctionId::fashion); }
void PushModeData::Show_LcPanel() { leaveFor(1175); }
// clang-format on
