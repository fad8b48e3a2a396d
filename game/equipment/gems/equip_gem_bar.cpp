/*
 * Shows the gems of one worn position as four pictures, each with a frame for its quality. Init
 * looks up the item ids, empties the row and asks EquipUtil for each definition; the slot to fill
 * travels with the request and comes back to OnGetDesp as its parameter. The gems are read again
 * at the start, when a gem changes its position and when the target changes.
 */
#include "equipment/gems/equip_gem_bar.h"

#include "core/global.h"
#include "engine/widgets/widget.h"
#include "items/equip_util.h"
#include "protocol/inter_protocol.h"
#include "protocol/records/item.h"
#include "tables/itemdefDB.h"
#include "ui/assets/ui_texture_manager.h"
#include "ui/kit/common_picture.h"
#include "ui/panels/interface_root.h"

EquipGemBar::GetDespParam::GetDespParam(const Ref<TextureWidget>& texture,
                                        const Ref<Sprite>& spriteEffect)
    : texture(texture), spriteEffect(spriteEffect)
{
}

void EquipGemBar::onCreate()
{
    for (const Ref<GetDespParam>& slot : slots())
        slot->spriteEffect->setAtlas(InterfaceRoot::current()->Res_ItemEffect);
    listen(InterMsg::InterProtocol::cNotifyGemStonePosChange, &EquipGemBar::redraw);
}

void EquipGemBar::onStart()
{
    redraw();
}

void EquipGemBar::redraw()
{
    // theHero is the initial targetID, so on a bar for another player it means that nobody has
    // been named yet. Without this test the hero's own gems would appear there.
    if (isOtherPlayer && targetID == theHero)
        ClearData();
    else
        Init(position);
}

void EquipGemBar::SetTargetID(int32_t id)
{
    targetID = id;
    Init(position);
}

void EquipGemBar::Init(int32_t pos)
{
    const Ref<InterMsg::EquipGemInfo> gems = targetID == theHero
                                                 ? EquipUtil::GetEquipGemInfo(pos)
                                                 : EquipUtil::GetEquipGemInfo(pos, targetID);
    const int32_t types[] = {gems->mHoldItemId1, gems->mHoldItemId2, gems->mHoldItemId3,
                             gems->mHoldItemId4};
    // Must come before the requests: OnGetDesp only fills a slot, so clearing later could wipe a
    // picture that has already arrived.
    ClearData();
    for (size_t i = 0; i < std::size(types); ++i)
        EquipUtil::GetDesp(types[i], {this, &EquipGemBar::OnGetDesp}, slots()[i]);
}

void EquipGemBar::ClearData()
{
    for (const Ref<GetDespParam>& slot : slots()) {
        UITextureManager::Instance().ClearTexture(slot->texture);
        slot->spriteEffect->node()->setActive(false);
    }
}

void EquipGemBar::OnGetDesp(const Ref<InterMsg::InterItemDef>& itemDef, const Value& param)
{
    const auto slot = param.to<Ref<GetDespParam>>();
    if (!slot)
        return;
    showItemPicture(slot->texture, *itemDef->DB);
    SetItemEffect(slot->spriteEffect, itemDef->DB->_quality);
}

Text EquipGemBar::GetEffect(int32_t quality)
{
    constexpr const char* frames[] = {"Blue3", "Purple3", "Yellow3", "Orange3", "Red3"};
    // Quality 3 gives frames[2], "Yellow3". A quality outside the table gives an empty name, which
    // SetItemEffect takes as a sign to hide the frame.
    return isWithin(quality, 1, std::size(frames)) ? frames[quality - 1] : "";
}

void EquipGemBar::SetItemEffect(const Ref<Sprite>& sprite, int32_t quality)
{
    const Text frame = GetEffect(quality);
    sprite->node()->setActive(!frame.empty());
    sprite->setSpriteName(frame);
}

std::array<Ref<EquipGemBar::GetDespParam>, 4> EquipGemBar::slots() const
{
    // The pairs are made anew on each call, but they refer to the same widgets, so nothing is lost
    // between calls.
    return {
        make<GetDespParam>(texture1, spriteEffect1), make<GetDespParam>(texture2, spriteEffect2),
        make<GetDespParam>(texture3, spriteEffect3), make<GetDespParam>(texture4, spriteEffect4)};
}
