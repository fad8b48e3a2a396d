/*
 * Shows the effects of buffs on a figure and turns them with its body. An id passes from
 * buffLoadingList, while its template loads, to buffDic, once OnLoadBuffDone has hung a copy under
 * the figure's buffParent. RemoveBuff takes it out of both. Init must come first, since without a
 * player no effect is shown.
 */
#include "actors/overlay/player3d_buff_manager.h"

#include "actors/actor/player3d.h"
#include "actors/models/player3d_model_util.h"
#include "assets/net_load_data.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "tables/buff_msgDB.h"

void Player3DBuffManager::Init(const Ref<Player3D>& owner)
{
    player = owner;
}

void Player3DBuffManager::AddBuff(int32_t buffID)
{
    if (buffDic.has(buffID) || buffLoadingList.contains(buffID))
        return;
    const Ref<buff_msgDB> row = Global::Get_buff_msgDB(buffID);
    if (!row || row->_effect_blueprint.empty())
        return;
    // Listed before the load starts, since OnLoadBuffDone drops an id that isn't in the list.
    buffLoadingList.add(buffID);
    LoadBuff(row->_effect_blueprint, {this, &Player3DBuffManager::OnLoadBuffDone}, buffID);
}

void Player3DBuffManager::RemoveBuff(int32_t buffID)
{
    buffLoadingList.remove(buffID);
    destroy(buffDic.get(buffID));
    buffDic.remove(buffID);
}

// Loads the template of an effect. If that fails, the callback gets none.
void Player3DBuffManager::LoadBuff(const Text& name, const Callback<Value, Value>& callBack,
                                   const Value& param)
{
    Global::netload->LoadGameAsset(name, callBack, param, "buff3d", true, true,
                                   InterSource::StaticData::SourceLoderType::EFECT,
                                   [callBack, param] { callBack({}, param); });
}

// Shows the effect of a buff, unless the buff has ended while it was loading.
void Player3DBuffManager::OnLoadBuffDone(const Value& asset, const Value& param)
{
    const auto buffID = param.to<int32_t>();
    // The id leaves the list even if the load failed, so AddBuff can try again. If a buff is
    // removed and added again while loading, the first load to finish takes the id and the second
    // finds none.
    if (!buffLoadingList.remove(buffID) || !asset || !player)
        return;
    const Ref<Node> effect =
        Player3DModelUtil::hang(instantiate(asset.to<Ref<Node>>()), player->buffParent);
    if (const auto turning = effect->component<Player3DBuff>())
        turning->SetBodyModel(player->saveClothMode);
    buffDic.set(buffID, effect);
}

void Player3DBuff::SetBodyModel(const Ref<Node>& body)
{
    bodyModel = body;
}

void Player3DBuff::onFrame()
{
    if (bodyModel)
        TransformUtil::SetEulerAnglesY(node(), bodyModel->localEuler().y);
}
