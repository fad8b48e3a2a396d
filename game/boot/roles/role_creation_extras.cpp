/*
 * Holds the parts of the character logic that add to the scene: the skill preview, the gift, the
 * map and its effect, and the fade between jobs. Loaded assets arrive in callbacks, which put
 * copies of them under nodes of the panel.
 */
#include "assets/net_load_data.h"
#include "boot/roles/role_creation_logic.h"
#include "core/diagnostics/log.h"
#include "core/global.h"
#include "core/scene/transform_helpers.h"
#include "engine/widgets/list.h"
#include "engine/widgets/tweener.h"
#include "items/cells/pub_item_init_data.h"
#include "main_screen/controller/ui_msg_receive.h"
#include "world/map/display_map.h"

namespace LogicLibrary {

// Shows a preview of the chosen job's skill, or hides it if it is shown.
void mCharacterLogic::ShowSkillEffect()
{
    // The suffix is both the end of the asset's name and the key in skillDic. Job 100 has "106",
    // so "skill3d106" is loaded once, and later calls just switch the copy on or off.
    const Text suffix = chosenJob() ? chosenJob()->skillPreview : "skill3d";
    if (const Ref<Node> preview = skillDic.get(suffix))
        return SceneNodeExpand::BQSwitchActive(preview);
    Global::netload->LoadGameAsset("skill3d" + suffix, {this, &mCharacterLogic::onSkillPreview},
                                   suffix, "skill3d", true, true,
                                   InterSource::StaticData::SourceLoderType::BQASSET);
}

void mCharacterLogic::onSkillPreview(const Value& preview, const Value& suffix)
{
    // The panel may be gone when the asset arrives, or the load may have failed. A second click
    // before the first load ends brings the same preview twice; without the last check the extra
    // copy would stay in the scene with no entry to hide it by.
    if (!Data || !preview || skillDic.has(suffix.to<Text>()))
        return;
    const Ref<Node> copy = instantiate(preview.to<Ref<Node>>(), Data->RoleModeChange[0]->parent());
    // The reset has to come first, as it would undo the position.
    TransformExpand::BQReset(copy)->setLocalPosition({0, 0, 450});
    Global::SetLayer(copy, "MASKEFFECT");
    skillDic.set(suffix.to<Text>(), copy);
}

// Shows the gift for new characters.
void mCharacterLogic::LoadCreateRole()
{
    const Text gift = Global::GetGlobalConfig("Chuangjiao_login_Gift_Pack");
    for (const Vec2 item : Global::SplitItemConfig2(gift)) {
        const auto cell = make<ItemParam>();
        cell->mParent = Data->ItemGrid_grid->node();
        cell->mTypeID = int32_t(item.x);
        cell->mZipNum = std::max(int32_t(item.y), 0);
        cell->CanClick = false;
        Global::uiMsgReceive->CreatPubItem(cell);
    }
    Data->ItemGrid_grid->reposition();
}

void mCharacterLogic::Load3DMapModel(const Value& map)
{
    LoggerHelper::Debug("Load3DMapModel------------>> ok");
    if (!map)
        return LoggerHelper::Error("Map Error!!!\n" + DisplayMap::mMapName);
    TransformExpand::BQReset(instantiate(map.to<Ref<Node>>(), Data->m3DMapParent));
}

// The effect is optional: a missing one is passed over, while a missing map is logged as an error.
void mCharacterLogic::LoadMapEffectDone(const Value& effect)
{
    if (effect)
        TransformExpand::BQReset(instantiate(effect.to<Ref<Node>>(), Data->mapEffectParent));
}

void mCharacterLogic::PlaySwitchJobBlendAlpha()
{
    // Rewinding first lets the fade run in full at each switch.
    Data->tweenAlpha->toBeginning();
    Data->tweenAlpha->playForward();
}

void mCharacterLogic::SetCamera() {}
void mCharacterLogic::LoadChatPanel() {}
void mCharacterLogic::ClearMap() {}

}
