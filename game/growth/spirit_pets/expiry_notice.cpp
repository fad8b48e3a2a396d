/*
 * Slides a notice in when the server tells that a spirit pet has expired, and shrinks it away on a
 * click or when the countdown ends. One further pet can wait meanwhile, and hidden() shows it once
 * the node is inactive again.
 */
#include "growth/spirit_pets/expiry_notice.h"

#include "config/json_db.h"
#include "core/global.h"
#include "engine/animation/tween.h"
#include "items/cells/item_cells.h"
#include "items/item_name.h"
#include "messages/spiritPet.h"
#include "settings/functions/system_open_util.h"
#include "tables/spirit_petDB.h"
#include "ui/kit/shaking.h"

#include <fmt/format.h>

static constexpr Vec3 shownAt{-470, 405, 0}, besideTheScreen{110, 405, 0};

void LCExpireTipData::onCreate()
{
    listen("S_C_ExpireWindow", &LCExpireTipData::expiryTold);
}

void LCExpireTipData::expiryTold(const Ref<Stream>& payload)
{
    if (payload)
        onExpired(Global::ProtoDeserialize<spiritPet::S_C_ExpireWindow>(payload));
}

void LCExpireTipData::onExpired(const Ref<spiritPet::S_C_ExpireWindow>& expired)
{
    waiting = expired->typeID;
    if (!mObj->active())
        showNext();
}

void LCExpireTipData::showNext()
{
    constexpr int32_t shownFor = 10;
    // Emptying the slot here ends the chain: when hidden() calls again and nothing new has come,
    // no pet is found.
    const auto pet = JsonDB::spirit_petDBDict.get(std::exchange(waiting, 0));
    if (!pet)
        return;
    lcID = pet->_id;
    const int32_t card = pet->_act_card_id._key;
    mName->setText(itemName(card));
    BGLabel->setText(Global::GetTip("LCE_T_D_11422"));
    showItem(item, card);
    timeLeft.start(shownFor, ButtonFont, {this, &LCExpireTipData::Close}, [](int32_t left) {
        return fmt::format("{}({})", Global::GetTip("F_look"), left);
    });
    mObj->setActive(true);
    // Close() has scaled the node down, so its size must be restored before it slides in.
    mObj->setLocalScale({1, 1, 1});
    Tweens::moveLocal(mObj, shownAt, 0.2f);
    shaking.start(shakeTwice(item));
}

void LCExpireTipData::Close()
{
    timeLeft.stop();
    shaking.stop();
    // A slide that is still under way must not go on while the node shrinks.
    Tweens::kill(mObj);
    Tweens::scale(mObj, {}, 0.1f)->onComplete({this, &LCExpireTipData::hidden});
}

void LCExpireTipData::hidden()
{
    mObj->setLocalPosition(besideTheScreen);
    mObj->setActive(false);
    showNext();
}

void LCExpireTipData::ClickShowLog()
{
    constexpr int32_t spiritPets = 1175;
    Close();
    // lcID still names the clicked pet, because the next notice replaces it only after the
    // shrinking has ended.
    SystemOpenUtil::OpenPanel(spiritPets, lcID);
}
