#include "growth/systems/growth_look.h"

#include "actors/panel_models/ui_3d_model.h"
#include "config/json_db.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "growth/stages/player_system_def.h"
#include "growth/systems/growth_system_data.h"
#include "net/inter_client.h"
#include "protocol/records/character.h"
#include "settings/functions/system_open_util.h"
#include "tables/fashionsystemDB.h"
#include "world/scene/display_ground.h"

#include <algorithm>

namespace {

struct Stand {
    // The panel is the key in ui_model_settingDB. Scale, rotation and animation count only if that
    // table has no row for the model.
    int32_t system, panel;
    float scale;
    Vec3 rotation;
    int32_t animation;
    bool turns;  // whether the player can turn the model
    // The function of the system's fashions, and the fashion that it opens. 0 for a system without
    // fashions.
    int32_t fashions, fashion;
    bool wearsThem;
    int32_t gradesAhead;  // how many grades beyond the present one the player can preview
};

// clang-format off
constexpr int32_t all = 1000;
constexpr Stand stands[] = {
    {100, UI3DModelMgr::WingSystem,         1.0f, {0, 180, 0}, 4, true,  1224, 300001, true,  0},
    {200, UI3DModelMgr::MountSystem,        0.6f, {0, 90, 0},  4, true,  1224, 400001, true,  0},
    {300, UI3DModelMgr::FazhenSystem,       0.8f, {90, 0, 0},  0, false, 1223, 500000, true,  0},
    {400, UI3DModelMgr::FazhenSystem,       0.8f, {90, 0, 0},  0, true,  1223, 500000, true,  0},
    {401, UI3DModelMgr::TraceSystem,        1.0f, {330, 0, 0}, 0, false, 1223, 700000, true,  0},
    {407, UI3DModelMgr::JadeSystem,         0.6f, {0, 90, 0},  4, true,  0,    0,      false, all},
    {408, UI3DModelMgr::PifengSystem,       1.0f, {0, 180, 0}, 4, true,  0,    0,      false, all},
    {409, UI3DModelMgr::TrumpSystem,        0.6f, {0, 90, 0},  4, true,  0,    0,      false, all},
    {410, UI3DModelMgr::HunHuanSystemPanel, 1.0f, {90, 0, 0},  0, false, 1223, 500000, false, 1},
    {411, UI3DModelMgr::HuDunSystemPanel,   1.0f, {0, 180, 0}, 4, true,  0,    0,      false, 1},
};
// clang-format on

const Stand& standOf(int32_t system)
{
    const auto found = std::ranges::find(stands, system, &Stand::system);
    return found == std::end(stands) ? stands[0] : *found;
}

// Returns the last stage of the same system that has this model.
Ref<PlayerSystemDef> stageWith(int32_t model, const PlayerSystemDef& relative)
{
    constexpr int32_t stagesOfSystem = 100000;
    Ref<PlayerSystemDef> found;
    for (const auto& [id, stage, _] : DisplayGround::playerSystemDefDic)
        if (stage->avata == model && id / stagesOfSystem == relative.id / stagesOfSystem)
            found = stage;
    return found;
}

}

void GrowthLook::show(const PlayerSystemDef& stage, int32_t nDressFashion, bool isNews)
{
    // The button to the fashions is grey while the shown stage isn't reached yet.
    Global::SetGrey(UseButtonBG, stage.id != page().def->id);
    const bool isSame = stage.id == shownStage && nDressFashion == shownFashion;
    shownStage = stage.id;
    shownFashion = nDressFashion;
    if (isSame && !isNews)
        return;
    const Ref<fashionsystemDB> fashion = standOf(page().GetIntType()).wearsThem
                                             ? JsonDB::fashionsystemDBDict.get(nDressFashion)
                                             : nullptr;
    curModelId = fashion ? fashion->_avata : stage.avata;
    showWords(stage, fashion ? fashion->_name : stage.name);
    ShowModel(curModelId);
}

// The soul ring is shown with the hero. He may wear other clothes when the page opens again, so the
// model must be loaded anew.
void GrowthLook::onDisable()
{
    shownStage = shownFashion = 0;
    if (showsHero)
        shownModel = 0;
}

void GrowthLook::showWords(const PlayerSystemDef& stage, const Text& name)
{
    mLevel->setText(std::to_string(stage.grade) + Global::GetTip("p_10181"));
    mName->setText(name);
}

void GrowthLook::ShowModel(int32_t avata)
{
    if (avata == 0 || avata == shownModel)
        return;
    shownModel = avata;
    const Stand& stand = standOf(page().GetIntType());
    if (!ui3DModel) {
        ui3DModel = UI3DModelMgr::instance()->Pool(mModTran->node());
        ui3DModel->SetRotateStatus(stand.turns);
    }
    const auto model = modelOn(mModTran, stand.panel, avata);
    model->scale = stand.scale;
    model->modelRotate = stand.rotation;
    model->defaultAni = stand.animation;
    showsHero = stand.panel == UI3DModelMgr::HunHuanSystemPanel;
    if (!showsHero)
        return ui3DModel->LoadOtherModel(model);

    wearHeroClothes(*model);
    model->hunHuanId = avata;
    model->lWeaponID = Global::mInterClient->mMainCharacter->mWeapon;
    ui3DModel->LoadClothModel(model);
}

void GrowthLook::LeftClick()
{
    PreviewModel(-1);
}

void GrowthLook::RightClick()
{
    PreviewModel(1);
}

// Shows the model before or after the present one. The models of a system are numbered in a row.
void GrowthLook::PreviewModel(int32_t step)
{
    const Ref<PlayerSystemDef> present = page().def;
    const Ref<PlayerSystemDef> stage = present ? stageWith(shownModel + step, *present) : nullptr;
    if (!stage)
        return;
    if (step > 0 && stage->grade > present->grade + standOf(page().GetIntType()).gradesAhead)
        return Global::Alert("H_D_S_Tip_7", true);
    showWords(*stage, stage->name);
    ShowModel(stage->avata);
}

void GrowthLook::UseModClick()
{
    Global::OpenCloseSound();
    const Stand& stand = standOf(page().GetIntType());
    if (stand.fashions == 0)
        Global::Alert("J_S_D_11564", true);
    else if (!UseButtonBG->grey())
        SystemOpenUtil::OpenPanel(stand.fashions, stand.fashion);
}
