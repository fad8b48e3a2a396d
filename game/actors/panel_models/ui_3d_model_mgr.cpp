/*
 * Binds model slots to widgets and numbers them. Pool empties a slot that the widget already has
 * and binds it under a new number; UnPool takes it out of the map and returns the number for
 * reuse.
 */
#include "actors/panel_models/ui_3d_model_mgr.h"

#include "actors/panel_models/ui_3d_model.h"
#include "core/diagnostics/log.h"

int32_t GameOnlyIDObject::NewIndex()
{
    return m_objectStack.empty() ? Create() : Pop();
}

int32_t GameOnlyIDObject::Create()
{
    // The remainder prevents an overflow: after 2147483646 comes 0.
    return maxIndex = (maxIndex + 1) % INT32_MAX;
}

int32_t GameOnlyIDObject::Pop()
{
    const int32_t oldest = m_objectStack.front();
    m_objectStack.removeAt(0);
    return oldest;
}

void GameOnlyIDObject::Recycle(int32_t id)
{
    m_objectStack.add(id);
}

Ref<UI3DModelMgr> UI3DModelMgr::_instance;

Ref<UI3DModelMgr> UI3DModelMgr::instance()
{
    if (!_instance)
        _instance = make<UI3DModelMgr>();
    return _instance;
}

Ref<UI3DModel> UI3DModelMgr::Pool(const Ref<Node>& widget)
{
    if (!widget) {
        LoggerHelper::Debug("UI3DModel.Pool，go为空");
        return nullptr;
    }
    Ref<UI3DModel> model = widget->component<UI3DModel>();
    if (model)
        UnPool(model);
    else
        model = widget->add<UI3DModel>();
    model->Bind(UI3DModelID->NewIndex(), widget);
    modelDict.set(model->index, model);
    return model;
}

void UI3DModelMgr::UnPool(const Ref<UI3DModel>& model)
{
    if (!model)
        return LoggerHelper::Debug("UI3DModelMgr.UnPool，model为空");
    // Only a listed slot gives its number back, so a second call can't recycle it twice. UnBind
    // comes last because it clears the index.
    if (!modelDict.remove(model->index))
        return;
    UI3DModelID->Recycle(model->index);
    model->UnBind();
}
