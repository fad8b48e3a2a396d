/*
 * Draws the name, number and turning model of a wing's step, and rows that set an attribute's
 * present value beside its next one. Texts are set at each call, while a model is loaded when its
 * id changes.
 */
#include "growth/wings/wing_step.h"

#include "actors/panel_models/ui_3d_model.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "growth/wings/wing_panel_logic.h"
#include "tables/WingDB.h"
#include "ui/kit/attribute_lines.h"

void WingStep::show(const WingDB& row, int32_t systemUId)
{
    stepNum_lbl->setText(Global::GetTip("P&T_B_P_I&2", row._stepNum));
    wingName_lbl->setText(row._wing_name);
    // Pages call this with each server message, so a model that is already shown isn't loaded
    // again.
    if (row._modeid == 0 || row._modeid == modeId)
        return;
    if (!uI3DModel) {
        uI3DModel = UI3DModelMgr::instance()->Pool(mModTran_tf->node());
        uI3DModel->SetRotateStatus(true);
    }
    modeId = row._modeid;
    const auto model = modelOn(mModTran_tf, systemUId, modeId);
    model->scale = 0.6f;
    model->defaultAni = 4;
    uI3DModel->LoadOtherModel(model);
}

void WingAttrItemData::InitShowInfo(const Text& curAttr, const Text& nextAttr, const Text&,
                                    const Text&)
{
    // An empty next text repeats the present value. Both lists need an entry, since the first of
    // each is read below.
    const Attributes now(curAttr), next(nextAttr.empty() ? curAttr : nextAttr);
    if (now.entries.empty() || next.entries.empty())
        return;
    const int32_t code = now.entries[0].code;
    const float share = ModelManager::Get<WinPanelLogic>()->GetWingAddValue();
    const auto withShare = [=](const Attributes& attribute) {
        // A value of 200 with a share of 0.15 is shown as 230.
        return Global::GetAttributeNum(code, float(attribute.entries[0].value) * (1 + share));
    };
    attrName_lbl->setText(Global::GetAttributeName(code, 0) + ":");
    attrValueCur_lbl->setText(withShare(now));
    attrValueNext_lbl->setText(withShare(next));
}
