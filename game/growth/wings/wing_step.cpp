#include "growth/wings/wing_step.h"

#include "actors/panel_models/ui_3d_model.h"
#include "core/global.h"
#include "engine/widgets/label.h"
#include "tables/WingDB.h"
#include "ui/kit/attribute_lines.h"

void WingStep::show(const WingDB& row, int32_t systemUId)
{
    stepNum_lbl->setText(Global::GetTip("P&T_B_P_I&2", row._stepNum));
    wingName_lbl->setText(row._wing_name);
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

void WingAttrItemData::InitShowInfo(const AttributeLine& line, float share)
{
    const auto withShare = [&](int64_t value) {
        return Global::GetAttributeNum(line.code, float(value) * (1 + share));
    };
    attrName_lbl->setText(Global::GetAttributeName(line.code, 0) + ":");
    attrValueCur_lbl->setText(withShare(line.value));
    attrValueNext_lbl->setText(withShare(line.value + line.gain.value_or(0)));
}
