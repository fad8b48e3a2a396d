/*
 * Puts a mount's 3D model on a stand and writes its name and grade beside it. onCreate has to run
 * first, because it fetches the pooled UI3DModel that ShowModel loads into. A subclass supplies
 * suitsOf, whose value goes to both suit panels.
 */
#include "growth/mounts/mount_figure.h"

#include "actors/panel_models/ui_3d_model.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "growth/mounts/mount_rules.h"
#include "main_screen/controller/pub_mount_show_param.h"
#include "messages/Mount.h"
#include "tables/MountAdvancedCfgDB.h"
#include "ui/panels/ui_manager.h"

void showMountModel(const Ref<UI3DModel>& stand, const Ref<Sprite>& centre, int32_t facadeId)
{
    const auto model = modelOn(centre, UI3DModelMgr::MountSystem, facadeId);
    model->scale = 0.6f;
    model->modelRotate = {0, 90, 0};
    model->defaultAni = 4;
    stand->LoadOtherModel(model);
}

void MountFigure::onCreate()
{
    ui3DModel = UI3DModelMgr::instance()->Pool(model_tf->node());
    ui3DModel->SetRotateStatus(true);
}

void MountFigure::takePlace(const PubMountShowParam& param)
{
    // Only position 0 resets the node's place and scale; with another one the node stays as it is.
    if (param.pos != 0)
        return;
    node()->setLocalPosition({});
    node()->setLocalScale({1, 1, 1});
}

void MountFigure::showWords(const Mount::S_C_MountData& mount)
{
    const Text given = mount.sMountName;
    const Ref<MountAdvancedCfgDB> grade = mountRules::gradeRow(mount.nGrade);
    // A given name comes first, then the name of the grade; without a grade row the label is
    // empty.
    name_lbl->setText(!given.empty() ? given : grade ? grade->_name : "");
    lv_lbl->setText(std::to_string(mount.nGrade) + Global::GetTip("MountSystem_Tip_27"));
}

void MountFigure::ShowModel(int32_t facadeId)
{
    // The id shown last is remembered, so a repeated call with it does not load the model again.
    if (facadeId == 0 || facadeId == showModelId)
        return;
    showModelId = facadeId;
    showMountModel(ui3DModel, model_tf, facadeId);
}

void MountFigure::QualityClick()
{
    showSuit("qualitysuitpanel");
}

void MountFigure::StarClick()
{
    showSuit("hardensuitpanel");
}

void MountFigure::showSuit(const Text& panel)
{
    constexpr int32_t modelDepth = 1000;
    Global::OpenCloseSound();
    UIManager::Open(panel, suitsOf(), modelDepth, hardenSuit_tf);
}
